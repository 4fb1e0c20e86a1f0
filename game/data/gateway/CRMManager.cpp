/*
 * Builds the addresses of support pages and opens them, with the player's id and either an
 * optional error code or a purchase's details in the query.
 */
#include "game/data/gateway/CRMManager.h"

#include "engine/net/Url.h"
#include "engine/platform/Device.h"
#include "framework/services/gateway/IGateway.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

void CRMManager::ContactSupportWithOptionalErrorCode(std::string_view errorCode) {
    const std::string address = SettingsConfigController::TryGetCustomerSupportURL() + "?PID=" + GetPlayerIdForCustomerSupport();
    // The query has already begun with PID, so the code follows after an ampersand.
    Device::OpenAddress(errorCode.empty() ? address : Format("{0}&errorCode={1}", address, errorCode));
}

void CRMManager::ContactSupportForPurchaseError(std::string_view transactionId) {
    // Escaping keeps an id such as `a&b` in one parameter, as `a%26b`.
    Device::OpenAddress(Format("{0}?T=PF&PID={1}&TID={2}&PT={3}", GameSettings().CRMGateway(), Url::Escape(CorvaneEngine::PlayerId()),
                               Url::Escape(transactionId), CorvaneEngine::PlayerStats()->TotalPayments()));
}

std::string CRMManager::GetPlayerIdForCustomerSupport() {
    // Until the gateway exists and knows the player, the id comes from other sources. If they have
    // none either, the result is `NA`, so PID is never empty.
    std::string playerId = GameEngine::Gateway() ? GameEngine::Gateway()->PlayerId() : "";
    if (playerId.empty()) playerId = PlayerStateManager::TryToGetPlayerIdFromAvailableSources();
    return playerId.empty() ? "NA" : Url::Escape(playerId);
}

}
