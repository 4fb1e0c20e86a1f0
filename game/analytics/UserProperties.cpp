// What the analytics services are told about the player and the device. This is built for every event, so it only uses values in memory.
#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/analytics/AnalyticsUtils.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/bundles/IAssetBundleCacheManager.h"
#include "game/CorvaneEngine.h"
#include "game/IWhereabouts.h"
#include "game/analytics/CorvaneAnalyticsDataConstants.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/puzzle/PuzzleContract.h"

namespace Com::Velquor::Corvane {

namespace {

using AnalyticsUtils::NotAvailable;

std::string Today() { return DateTime::Now().ToString(DateTimeExtensions::AnalyticsDateFormat); }

AnalyticsValue AbsentIfEmpty(std::string text) { return text.empty() ? AnalyticsValue() : std::move(text); }

std::string JoinABTests(std::string ABTestTO::*field) {
    const auto player = CorvaneEngine::PlayerStats();
    if (!player || player->IsNewPlayer()) return NotAvailable;
    return Text::Join(player->ABTests().Select([&](const Ptr<ABTestTO>& test) { return test ? (*test).*field : ""; }), ",");
}

std::int64_t TotalCacheSize() {
    const auto* assets = GameEngine::FindService<IAssetsManager>();
    const auto caches = assets ? assets->AssetBundleCacheManager() : nullptr;
    return caches ? caches->TotalCacheOccupied() : 0;
}

void AddPlayer(AnalyticsData& data, const PlayerStatsStateController& player) {
    const PlayerStatsTO& stats = *player.PlayerStatsTO();
    const auto vip = player.VIPStatusTO();
    data.Set("user_id", stats.PlayerId);
    data.Set(AnalyticsNames::AT_Email, AbsentIfEmpty(stats.EmailAddress));
    data.Set("level", stats.Level);
    data.Set("coin_balance", stats.RegularCurrency);
    data.Set("gem_balance", stats.PremiumCurrency);
    data.Set("lifetime_gem_balance", stats.LifeTimePremiumCurrency >= 1 ? stats.LifeTimePremiumCurrency : stats.PremiumCurrency);
    data.Set(AnalyticsNames::ME_TotalPayments, stats.TotalPayments);
    data.Set("player_total_battles", stats.BattlesPlayed);
    data.Set("player_total_shields", stats.Shields);
    data.Set("abtest_tags", CorvaneAnalyticsManager::GetABTestTags());
    data.Set("abtest_values", CorvaneAnalyticsManager::GetABTestVariants());
    data.Set("start_date", player.CreateDate());
    data.Set("fb_profile", stats.FacebookId > 0 ? "1" : "0");
    data.Set("apple_profile", stats.AppleId.empty() ? "0" : "1");
    data.Set("vip_level", std::int64_t{player.VipLevel()});
    data.Set("vip_days_left", std::int64_t{vip ? (DateTime::FromUnixMilliseconds(vip->EndTime) - ServerTime::UtcNow()).Days() : 0});
    data.Set("current_vip_points", vip ? vip->CurrentVIPPoint : 0);
    const auto* clans = GameEngine::FindService<IClans>();
    data.Set("clan_id", AbsentIfEmpty(clans ? clans->ClanId() : ""));
    data.Set("clan_name", AbsentIfEmpty(clans ? clans->ClanName() : ""));
    data.Set("invited_guest", !stats.InvitationalNumber.empty());
    data.Set("total_cache_size", TotalCacheSize());
    const auto storage = GameEngine::LocalPlayerDataManager();
    if (std::string favorites; storage && storage->GetString("GLV_Favorite_Tiles", favorites))
        data.Set("favorite_games", Text::Replace(favorites, "Slots", ""));
    data.Set("last_seen", Today());
    auto* puzzle = GameEngine::FindService<IPuzzle>();
    if (const auto points = puzzle ? puzzle->EarnedPoints() : std::nullopt) data.Set("total_puzzle_points", *points);
}

void AddUnknownPlayer(AnalyticsData& data) {
    data.Set("user_id", NotAvailable);
    for (const char* key : {"level", "coin_balance", "gem_balance", AnalyticsNames::ME_TotalPayments, "player_total_shields"})
        data.Set(key, -1);
    data.Set("abtest_tags", NotAvailable);
    data.Set("abtest_values", NotAvailable);
    data.Set("last_seen", Today());
}

void AddSession(AnalyticsData& data, const std::string& advertisingId) {
    const auto* modules = GameEngine::FindService<IWhereabouts>();
    const auto storage = GameEngine::LocalPlayerDataManager();
    data.Set("current_module_name", modules ? modules->CurrentModuleName() : NotAvailable);
    data.Set("game_name", modules ? NameOf(modules->CurrentCasinoGameEnum()) : NotAvailable);
    data.Set("versionSessionCount", storage ? storage->GetVersionNumberOfSessions() : -1);
    data.Set("internetReachability", NameOf(GameEngine::InternetReachability()));
    data.Set("idfa", advertisingId);
    data.Set("graphicsQuality", GameEngine::IsSdPerformance() ? "SD" : "HD");
    data.Set("isLowEndDevice", GameEngine::IsPossiblyLowEndDevice());
}

}

std::string CorvaneAnalyticsManager::GetABTestTags() { return JoinABTests(&ABTestTO::TestTag); }
std::string CorvaneAnalyticsManager::GetABTestVariants() { return JoinABTests(&ABTestTO::Variant); }

AnalyticsData CorvaneAnalyticsManager::EventsCommonData() const {
    AnalyticsData data;
    try {
        if (const auto player = CorvaneEngine::PlayerStats(); player && !player->IsNewPlayer()) AddPlayer(data, *player);
        else AddUnknownPlayer(data);
        AddSession(data, advertisingId);
    } catch (const std::exception& error) {
        GameEngine::LogError(error);
    }
    return data;
}

AnalyticsData CorvaneAnalyticsManager::EventsEssentialData() const {
    const std::string id = CorvaneEngine::PlayerId();
    return {{"user_id", id.empty() ? NotAvailable : id}, {"last_seen", Today()}};
}

}
