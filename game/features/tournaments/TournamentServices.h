#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Corvane {

// A client that sends this as the first and as the last row asks for the rows that a leaderboard usually shows.
inline constexpr int DefaultLeaderboardRange = -1;

// Fetches a leaderboard. The arguments are the tournament's id, and the first and last row wanted.
inline constexpr BackendService<TournamentLeaderboardServiceResponse, std::string, int, int> TournamentLeaderBoardService{
    "tournamentsService", "getTournamentLeaderBoard"};
inline constexpr BackendService<TournamentCheckForWinServiceResponse, std::string> TournamentCheckForWinService{"tournamentsService",
                                                                                                                "checkForPlayerWin"};
// Claims a prize. The arguments are the tournament's id, and the player's rank and tier.
inline constexpr BackendService<TournamentClaimServiceResponse, std::string, std::int64_t, std::optional<std::string>>
    TournamentClaimRewardService{"tournamentsService", "claimTournamentReward"};

}
