#include "game/settings/SettingsConfigController.h"
#include "framework/core/config/ConfigTable.h"
#include "game/settings/SettingsCatalogue.h"
#include <stdexcept>

namespace Com::Velquor::Corvane {

LASTING_CONFIG_TABLE(Settings, SettingVO, SettingsConfigController)

const SettingsConfigController& GameSettings() { return *GameEngine::GetConfigController<SettingsConfigController>(); }

std::string_view SettingsReader::KeyOf(std::string_view name) { return SettingsCatalogue::KeyOf(name); }

Dictionary<std::string, Ptr<Object>>& SettingsReader::Caches() const { return table->caches; }

const std::string& SettingsReader::TextAt(std::string_view key) const {
    const Ptr<SettingVO> row = table->GetVO(key);
    if (!row) throw std::out_of_range(Format("The setting [{0}] is missing.", key));
    return row->Value;
}

bool SettingsReader::Has(std::string_view name) const { return static_cast<bool>(table->GetVO(KeyOf(name))); }

Ptr<SettingVO> SettingsConfigController::GetSettingsSuffixVO(std::string_view id, std::string_view suffixId) const {
    const std::string key = Format("{0}_{1}", id, TextAt(suffixId));
    if (const Ptr<SettingVO> row = GetVO(key)) return row;
    GameEngine::LogWarning("Found Settings VO suffix {0} but failed to find {1}. Attempting {2} as a fallback.", suffixId, key, id);
    return GetVO(id);
}

std::string SettingsConfigController::TryGetCustomerSupportURL(bool useVIPStatus) {
    const auto settings = GameEngine::GetConfigController<SettingsConfigController>;
    if (const auto* player = GameEngine::FindService<ISettingsPlayer>()) {
        if (player->HasInvitationalNumber()) return settings()->InvitationalUserCustomerSupportURL();
        if (useVIPStatus && !player->VIPSupportURL().empty()) return player->VIPSupportURL();
    }
    return GameEngine::HasService<IGameConfigManager>() ? settings()->CustomerSupportURL() : CUSTOMER_SUPPORT_URL;
}

TimeSpan SettingsConfigController::GiftingTimeSpanInterval() const {
    if (giftingInterval == TimeSpan()) giftingInterval = TimeSpan::FromHours(GiftingHourInterval());
    return giftingInterval;
}

void SettingsConfigController::CacheBetLevelsList() const {
    BetLevelUnlockLevelsList();
    HighRollerBetLevelUnlockLevelsList();
}

bool SettingsConfigController::IsBetLevelUnlocked(int playerLevel, int betLevelIndex, std::int64_t& unlocksAtLevel) const {
    unlocksAtLevel = 0;
    const auto* player = GameEngine::FindService<ISettingsPlayer>();
    if (player && player->IsInvitational()) return true;
    const bool isHighRoller = player && player->IsHighRoller();
    if ((isHighRoller ? HighRollerBetLevelUnlockLevels() : BetLevelUnlockLevels()).empty()) return true;

    CacheBetLevelsList();
    const List<std::int64_t>& levels = isHighRoller ? HighRollerBetLevelUnlockLevelsList() : BetLevelUnlockLevelsList();
    if (betLevelIndex >= levels.Count()) return false;
    if (playerLevel >= levels[betLevelIndex]) return true;
    unlocksAtLevel = levels[betLevelIndex];
    return false;
}

const List<std::int64_t>& SettingsConfigController::BlackjackMinBetsList(bool isCIVT) const {
    return Get<SettingKind::Longs::CachedUnlessEmpty>(isCIVT ? "BlackjackCIVTMinBetsStr" : "BlackjackMinBetsStr");
}

bool SettingsConfigController::IsBlackjackBetLevelUnlocked(int playerLevel, int betLevelIndex, std::int64_t& unlocksAtLevel) const {
    unlocksAtLevel = Get<SettingKind::Longs::CachedUnlessEmpty>("BlackjackBetLevelUnlockLevels")[betLevelIndex];
    return playerLevel >= unlocksAtLevel;
}

}
