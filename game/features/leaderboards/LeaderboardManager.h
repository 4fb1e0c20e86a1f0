#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/features/leaderboards/SeasonRecords.h"
#include "game/features/tournaments/board/LeaderboardListView.h"

namespace Com::Velquor::Corvane {

// Sent when the backend's reply with a leaderboard has come, of players or of clans.
class LeaderboardManagerEvent : public BaseGameEvent {
public:
    static constexpr const char *OnLeaderboardServiceSuccess = "LeaderboardManagerEvent.OnLeaderboardServiceSuccess",
                                *OnClanLeaderboardServiceSuccess = "LeaderboardManagerEvent.OnClanLeaderboardServiceSuccess";

    template <class Reply> LeaderboardManagerEvent(std::string_view eventType, const Reply& reply, std::int64_t rank)
        : BaseGameEvent(eventType), Rank(rank), LastSeasonWinners(RowsOf(reply.LastSeasonsWinners)), TopTenList(RowsOf(reply.TopTen)),
          LocalList(RowsOf(reply.MyPage)) {}

    std::int64_t Rank; // the rank of the player, or of his clan
    LeaderboardRows LastSeasonWinners, TopTenList, LocalList;
};

// Asks the backend for the season's leaderboards, of players or of clans.
class LeaderboardManager : public Object, public virtual IGameService {
public:
    static constexpr std::int64_t GraceMs = 60'000;

    // These functions fetch a leaderboard, show the spinner meanwhile, and send the reply as a `LeaderboardManagerEvent`.
    void InvokeLeaderboardService(LeaderboardType type);
    void InvokeClanLeaderboardService(std::string_view type);

    // The time until `SeasonEnd()`. Negative if the season is over, or if no leaderboard of players has been loaded yet.
    std::int64_t RemainingTimeMs() const;
    // The end of the season for the client. It is `GraceMs` after the backend's, so that the backend has begun the next season before the
    // client asks for it.
    DateTime SeasonEnd() const;

    void Destroy() override {}

    LeaderboardType CurrentLeaderboardType = LeaderboardType::Battle; // the board that was requested last

private:
    Routine LoadingPlayers(LeaderboardType type);
    Routine LoadingClans(std::string type);

    std::int64_t currentEndTimeMs = 0;
};

LeaderboardManager& Leaderboards();

}
