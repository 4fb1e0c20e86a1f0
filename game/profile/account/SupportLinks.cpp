/*
 * Builds the support address from the settings and the player's data, and opens it for help or for
 * deleting the account.
 */
#include "game/profile/account/SupportLinks.h"

#include "engine/net/Url.h"
#include "engine/platform/Device.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::SupportLinks {

std::string GetHelpUrl(std::string_view queryType, bool useVIPStatus) {
    // The address from the settings must not have a query of its own, as this one starts with a
    // question mark.
    const std::string address = Format("{0}?PID={1}&PT={2}", SettingsConfigController::TryGetCustomerSupportURL(useVIPStatus),
                                       CorvaneEngine::PlayerId(), CorvaneEngine::PlayerStats()->TotalPayments());
    // The type is escaped because a character such as & would otherwise begin another parameter.
    return queryType.empty() ? address : address + "&QT=" + Url::Escape(queryType);
}

void OpenHelp() {
    AudioUtils::PlayButtonSound();
    Device::OpenAddress(GetHelpUrl());
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordHelpButtonClick();
}

bool CanDeleteAccount() {
    const auto& settings = GameSettings();
    // Every platform but Android follows the iOS setting.
    return GameEngine::IsAndroid() ? settings.EnableDeleteAccountAndroid() : settings.EnableDeleteAccountIOS();
}

// Passes false for the VIP status, where OpenHelp uses the default of true.
void OpenDeleteAccount() { Device::OpenAddress(GetHelpUrl(GameSettings().SupportQueryTypeRequestDeleteMyAccount(), false)); }

}
