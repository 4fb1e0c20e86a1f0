/*
 * Fetches leaderboards from the backend and passes the replies on as events, so that views need
 * not know who asked. A request first records which board it is for and then starts a routine that
 * waits for the reply. A reply with a board of players also brings the season's end, from which
 * the remaining time is computed.
 */
#include "game/features/leaderboards/LeaderboardManager.h"

#include "framework/core/GameEngine.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr BackendService<LeaderboardServiceResponse, std::string> LeaderboardService{"leaderBoardService", "getGlobalLeaderBoard"};
constexpr BackendService<ClanLeaderboardServiceResponse, std::string> ClanLeaderBoardService{"clanLeaderBoardService",
                                                                                             "getClanLeaderBoard"};
constexpr CallOptions BoardCall{.caller = "LeaderboardManager.OnLeaderboardServiceFail"};

const StartUpStep startUp(StartUp::Leaderboards, RegisterNew<LeaderboardManager>);

}

LeaderboardManager& Leaderboards() { return *GameEngine::GetService<LeaderboardManager>(); }

void LeaderboardManager::InvokeLeaderboardService(LeaderboardType type) {
    CurrentLeaderboardType = type;
    Start(LoadingPlayers(type));
}

void LeaderboardManager::InvokeClanLeaderboardService(std::string_view type) {
    CurrentLeaderboardType = LeaderboardType::Clans;
    Start(LoadingClans(std::string(type)));
}

Routine LeaderboardManager::LoadingPlayers(LeaderboardType type) {
    auto board = LeaderboardService(LeaderboardTypeString(type), BoardCall);
    co_await board;
    // After a failed request no event is sent, and the last known season's end stays.
    if (!board) co_return;
    // Stored before the event goes out, because `SeasonTimer` reads `SeasonEnd()` while handling
    // it.
    if (board->LeaderBoardSeason) currentEndTimeMs = board->LeaderBoardSeason->EndTime;
    GameEngine::Dispatch<LeaderboardManagerEvent>(LeaderboardManagerEvent::OnLeaderboardServiceSuccess, *board.Reply(), board->MyRank);
}

// Takes the string by value, as the routine goes on after its caller has returned and a view could
// then point to freed text.
Routine LeaderboardManager::LoadingClans(std::string type) {
    auto board = ClanLeaderBoardService(type, BoardCall);
    co_await board;
    if (!board) co_return;
    GameEngine::Dispatch<LeaderboardManagerEvent>(LeaderboardManagerEvent::OnClanLeaderboardServiceSuccess, *board.Reply(),
                                                  board->MyClanRank);
}

std::int64_t LeaderboardManager::RemainingTimeMs() const {
    // Thirty seconds after the backend's end, 30,000 ms are left. The sum saturates, so an extreme
    // end time from the backend can't overflow it.
    return Saturate::Add(currentEndTimeMs, GraceMs - ServerTime::UtcNow().UnixMilliseconds());
}

DateTime LeaderboardManager::SeasonEnd() const { return DateTimeExtensions::FromUnixMsToUtcDate(Saturate::Add(currentEndTimeMs, GraceMs)); }

}
