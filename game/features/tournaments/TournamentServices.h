#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Corvane {

// Stands for both the first and the last row in a request, if the backend is to choose which rows of the leaderboard it sends.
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
