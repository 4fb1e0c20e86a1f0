/*
 * Reports load times, response times, frame rate and errors. The load times are throttled:
 * TakeTurn compares a time stored on the device with the present and lets an event through only
 * when it is due. The other methods send on each call. A load-time method must call TakeTurn once
 * per report, as a successful call uses up the turn.
 */
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/analytics/AnalyticsUtils.h"
#include "game/analytics/AnalyticsEvent.h"
#include "game/analytics/CasinoGameLoadSourceExtensions.h"

namespace Com::Velquor::Corvane {

namespace {

// Counts elapsed hours, not calendar days: with the default of 24, a report 23.5 hours ago is not
// yet due again, and one 24 hours ago is.
bool HasLoadTimeLoggingIntervalPassed(DateTime last) {
    return (ServerTime::Now() - last).TotalHours() >= Settings::IntOr("LoadTimeLoggingIntervalHours", 24);
}

// Counts from midnight of the day of the last report, not from the report itself. After one at
// 23:50 the next is due ten minutes later; after one at 00:10 it takes almost a full day.
bool HasDayEnded(DateTime last) { return last.Date().ToUniversalTime().AddDays(1) <= ServerTime::UtcNow(); }

// A missing or unreadable time falls back to the earliest date, which makes the first report due
// at once.
DateTime GetLastLoadTime(std::string_view key) {
    return DateTimeExtensions::SafeParse(GameEngine::LocalPlayerDataManager()->GetString(key), DateTime::MinValue());
}

// Whether it is time to report a load time to the analytics again. The device stores under `key` when it was last reported. If it is time,
// stores the present time there.
bool TakeTurn(const std::string& key, bool (*isDue)(DateTime last) = HasLoadTimeLoggingIntervalPassed) {
    // Leaves the stored time alone when it isn't due; otherwise frequent loads would keep pushing
    // the next report back.
    if (!isDue(GetLastLoadTime(key))) return false;
    // Stored before the caller sends its event, so an event that fails to go out still uses up the
    // turn. The text must stay readable for SafeParse in GetLastLoadTime.
    GameEngine::LocalPlayerDataManager()->SetString(key, ServerTime::Now().ToString());
    return true;
}

}

void CorvaneAnalyticsManager::RecordGameInitTime(std::string_view /*name*/, std::int64_t totalLoadTime, std::int64_t playerDataLoadTime,
                                                 std::int64_t manifestSyncTime, std::int64_t iapInitTime, std::int64_t assetsLoadTime,
                                                 bool isNewUser) {
    const bool isDaily = Settings::FlagOr("RecordLobbyLoadTimeEachUTCDay", false);
    // Any further condition that could hold the event back belongs above this line, or it would
    // use up the turn without a report.
    if (!TakeTurn(GameInitTimeKey, isDaily ? HasDayEnded : HasLoadTimeLoggingIntervalPassed)) return;
    Event("game_init_time")
        .With("total_load_time", totalLoadTime)
        .With("player_Data_Load_Time", playerDataLoadTime)
        .With("manfiest_Sync_Time", manifestSyncTime)
        .With("iap_Init_Time", iapInitTime)
        .With("assets_Load_Time", assetsLoadTime)
        .With("is_new_user", isNewUser)
        .Send();
}

void CorvaneAnalyticsManager::RecordPlayerHomeLoadTime(std::string_view /*name*/, std::int64_t totalLoadTime, std::int64_t totalInitTime,
                                                       std::int64_t uiInitTime) {
    if (!TakeTurn(LobbyLastLogTimeKey)) return;
    Event("player_home_load_time")
        .With("total_load_time", totalLoadTime)
        .With("player_home_init_time", totalInitTime)
        .With("ui_init_time", uiInitTime)
        .Send();
}

void CorvaneAnalyticsManager::RecordCasinoGameLoadTime(std::string_view /*name*/, CasinoGamesEnum casinoGame, std::int64_t totalLoadTime,
                                                       std::int64_t assetsLoadTime, std::int64_t serverResponseTime, bool isAssetsCached,
                                                       CasinoGameLoadSource source) {
    // Each game has its own stored time, so loading one doesn't silence the others. The key
    // contains the enumerator's name; renaming it starts that game's interval afresh.
    if (!TakeTurn(GameLastLogTimeKey + std::string(NameOf(casinoGame)))) return;
    // Stays empty for an unknown source, so the event then has no source field instead of a
    // meaningless value.
    AnalyticsData origin;
    if (source != CasinoGameLoadSource::None) origin.Set("source", CasinoGameLoadSourceExtensions::GetAnalyticsName(source));
    Event("casino_game_load_time")
        .WithGame(casinoGame)
        .With("total_load_time", totalLoadTime)
        .With("assets_Load_Time", assetsLoadTime)
        .With("server_response_time", serverResponseTime)
        .With("is_assets_cached", isAssetsCached)
        .With(origin)
        .Send();
}

// Not throttled: each call makes an event, so its volume follows the number of calls.
void CorvaneAnalyticsManager::LogServiceMethodResponseTime(const std::string& serviceMethod, std::int64_t responseMs,
                                                           std::int64_t processedMs) {
    Event("service_method_time")
        .With("service_method", serviceMethod)
        .With("server_response_time", responseMs)
        .With("server_method_process_time", processedMs)
        .Send();
}

void CorvaneAnalyticsManager::LogLobbyFPS() {
    Event("lobby_fps").With(AnalyticsNames::ME_GameFps, AnalyticsUtils::FramesPerSecond()).Send();
}

void CorvaneAnalyticsManager::RecordTransitionError(std::string_view moduleName) {
    Event("transition_error").With("current_module_name", moduleName).Send();
}

void CorvaneAnalyticsManager::LogServiceErrorEvent(int resultCode, const std::string& responseName, std::int64_t httpResponseCode) {
    Event(AnalyticsNames::AE_ServerResponseError)
        .With("server_response_result", resultCode)
        .With("server_response_name", responseName)
        .With("http_response_code", httpResponseCode)
        .Send();
}

// The batch text is passed on as given, without shortening it here.
void CorvaneAnalyticsManager::LogBatchError(const std::string& batcherUrl, const std::string& batchParam, std::int64_t httpResponseCode) {
    Event("batch_error").With("batch_url", batcherUrl).With("batch", batchParam).With("http_response_code", httpResponseCode).Send();
}

void CorvaneAnalyticsManager::LogBundleLoadError(const std::string& bundleUrl, const std::string& error, std::int64_t httpResponseCode) {
    Event("bundle_load_error").With("bundle_url", bundleUrl).With("error", error).With("http_response_code", httpResponseCode).Send();
}

}
