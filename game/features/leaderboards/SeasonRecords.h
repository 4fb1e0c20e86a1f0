/*
 * Defines the kinds of leaderboard and the replies that bring them from the backend to the client.
 * Both replies carry last season's winners and the dates of the current season beside the board
 * itself.
 */
#pragma once
#include "game/features/clantournaments/ClanTournamentRecords.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(LeaderboardType, Battle, Winnings, Clans)

// The backend's name for a leaderboard of players.
constexpr const char* LeaderboardTypeString(LeaderboardType type) {
    // Clans has no name here, as its board is fetched through a service of its own.
    return type == LeaderboardType::Battle ? "battle" : type == LeaderboardType::Winnings ? "winnings" : "";
}

struct LeaderBoardSeasonInfoTO {
    std::int64_t SeasonNo = 0;
    std::int64_t StartTime = 0, EndTime = 0; // Unix milliseconds

    FIELDS(LeaderBoardSeasonInfoTO, void, SeasonNo, StartTime, EndTime)
};

struct LeaderboardServiceResponse : BaseServiceResponse {
    std::string PlayerId;
    LeaderboardPlayers TopTen, MyPage;
    std::int64_t MyRank = 0;
    LeaderboardPlayers LastSeasonsWinners;
    // May be null; the client then keeps the season's end that it knows.
    Ptr<LeaderBoardSeasonInfoTO> LeaderBoardSeason;

    FIELDS(LeaderboardServiceResponse, BaseServiceResponse, PlayerId, TopTen, MyPage, MyRank, LastSeasonsWinners, LeaderBoardSeason)
};

// The top ten, the clan's page and its rank are inherited. `LeaderboardManagerEvent` reads the
// lists by the same names in both replies.
struct ClanLeaderboardServiceResponse : BaseClanBoardResponse {
    LeaderboardClans LastSeasonsWinners;
    Ptr<LeaderBoardSeasonInfoTO> LeaderBoardSeason;

    FIELDS(ClanLeaderboardServiceResponse, BaseClanBoardResponse, LastSeasonsWinners, LeaderBoardSeason)
};

}
