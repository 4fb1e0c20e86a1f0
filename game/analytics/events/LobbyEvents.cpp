#include "framework/core/GameEngine.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/analytics/AnalyticsUtils.h"
#include "game/analytics/AnalyticsEvent.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr const char* LastDailyLoginKey = "Last_Daily_Login_Bonus";

}

void CorvaneAnalyticsManager::RecordSettingsViewClosed(float sfxVolume, float musicVolume, float ambienceVolume) {
    Event("settings_view_closed").With("sfx_vol", sfxVolume).With("music_vol", musicVolume).With("ambience_vol", ambienceVolume).Send();
}

void CorvaneAnalyticsManager::RecordHelpButtonClick() { RecordCustomEvent("help_button_click_event", nullptr); }

bool CorvaneAnalyticsManager::IsMenuTileReported(std::string_view id) {
    return AnalyticsUtils::NamesInSetting("EnableMenuTileAnalyticsOn").Contains(std::string(id));
}

void CorvaneAnalyticsManager::RecordMenuTileViewed(std::string_view id, OptionalText context) {
    Event("menu_tile_viewed").With("menu_tile_type", id).With("menu_tile_context", context).SendAndLog();
}

void CorvaneAnalyticsManager::RecordMenuTileClicked(std::string_view id, OptionalText context) {
    Event("menu_tile_clicked").With("menu_tile_type", id).With("menu_tile_context", context).SendAndLog();
}

void CorvaneAnalyticsManager::RecordOpenLeaderboard() { Event("open_leaderboard").Send(); }

void CorvaneAnalyticsManager::RecordOpenTournaments(OptionalText tournamentType) {
    Event("open_tournaments").With("tournament_type", tournamentType).Send();
}

void CorvaneAnalyticsManager::RecordOpenEvent(std::string_view eventName) { Event(eventName).Send(); }

void CorvaneAnalyticsManager::RecordOpenHighRoller(bool isHighRoller) {
    RecordOpenEvent(isHighRoller ? "open_high_roller_room" : "close_high_roller_room");
}

void CorvaneAnalyticsManager::RecordWhatsNewDisplayed(std::string_view id, std::string_view action, double assetLoadTime, bool isCached) {
    Event("in_game_popup_shown")
        .With("popup_id", id)
        .With("button_clicked", action)
        .With("assets_Load_Time", assetLoadTime)
        .With("is_assets_cached", isCached)
        .SendAndLog();
}

void CorvaneAnalyticsManager::RecordWelcomeFUE() { Event("close_welcome_popup").Send(); }

void CorvaneAnalyticsManager::RecordDailyLoginEvent(std::string_view source) {
    Event("daily_login_event").With("source", source).SendAndLog();
}

bool CorvaneAnalyticsManager::RecordDailyLoginOncePerDay(std::string_view source) {
    const auto storage = GameEngine::LocalPlayerDataManager();
    if (DateTimeExtensions::SafeParse(storage->GetString(LastDailyLoginKey), {}).AddDays(1) >= ServerTime::Now()) return false;
    RecordDailyLoginEvent(source.empty() ? "organic" : source);
    storage->SetString(LastDailyLoginKey, ServerTime::Today().ToString());
    return true;
}

void CorvaneAnalyticsManager::RecordTermsSeen(std::string_view latestVersion) {
    Event("terms_of_service_agreement_seen").With("terms_version", latestVersion).With("client_version", GameEngine::GameVersion()).Send();
}

void CorvaneAnalyticsManager::RecordTermsClicked(bool accepted, std::string_view latestVersion, float pageScroll) {
    Event("terms_of_service_agreement")
        .With("terms_version", latestVersion)
        .With("button_clicked", accepted ? "agree" : "cancel")
        .With("page_scroll", ToText(pageScroll, "F2"))
        .With("client_version", GameEngine::GameVersion())
        .Send();
}

void CorvaneAnalyticsManager::RecordRateUsDisplayed(std::string_view variant) {
    Event("rate_us_popup_shown").With("popup_variant", variant).Send();
}

void CorvaneAnalyticsManager::RecordRateUsClicked(std::string_view variant) {
    Event("rate_us_popup_click_rate").With("popup_variant", variant).Send();
}

void CorvaneAnalyticsManager::RecordRateUsDismissed(std::string_view variant) {
    Event("rate_us_popup_click_later").With("popup_variant", variant).Send();
}

void CorvaneAnalyticsManager::RecordRateUsFailed(std::string_view variant) {
    Event("rate_us_popup_failed").With("popup_variant", variant).Send();
}

}
