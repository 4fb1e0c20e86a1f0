#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/features/leaderboards/SeasonRecords.h"
#include "game/features/tournaments/board/LeaderboardListView.h"

namespace Com::Velquor::Corvane {

// A season's board has come, of players or of clans.
class LeaderboardManagerEvent : public BaseGameEvent {
public:
    static constexpr const char *OnLeaderboardServiceSuccess = "LeaderboardManagerEvent.OnLeaderboardServiceSuccess",
                                *OnClanLeaderboardServiceSuccess = "LeaderboardManagerEvent.OnClanLeaderboardServiceSuccess";

    template <class Reply> LeaderboardManagerEvent(std::string_view eventType, const Reply& reply, std::int64_t rank)
        : BaseGameEvent(eventType), Rank(rank), LastSeasonWinners(RowsOf(reply.LastSeasonsWinners)), TopTenList(RowsOf(reply.TopTen)),
          LocalList(RowsOf(reply.MyPage)) {}

    std::int64_t Rank; // the player's, or his clan's
    LeaderboardRows LastSeasonWinners, TopTenList, LocalList;
};

// Asks for the boards of the season, one at a time, and knows when it ends. Only a board of players tells that.
class LeaderboardManager : public Object, public virtual IGameService {
public:
    static constexpr std::int64_t GraceMs = 60'000;

    // The spinner turns meanwhile. The board comes as a LeaderboardManagerEvent.
    void InvokeLeaderboardService(LeaderboardType type);
    void InvokeClanLeaderboardService(std::string_view type);

    // Negative once the season and a minute more are over, and before the first board.
    std::int64_t RemainingTimeMs() const;
    std::string RemainingTimeString() const;
    // The season's end and a minute more.
    DateTime SeasonEnd() const;

    void Destroy() override {}

    LeaderboardType CurrentLeaderboardType = LeaderboardType::Battle; // the one that was asked for last

private:
    Routine LoadingPlayers(LeaderboardType type);
    Routine LoadingClans(std::string type);

    std::int64_t currentEndTimeMs = 0;
};

LeaderboardManager& Leaderboards();

}
