#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Corvane {

// As start and end, asks for the default rows of a board.
inline constexpr int DefaultLeaderboardRange = -1;

// Tournament, start, end.
inline constexpr BackendService<TournamentLeaderboardServiceResponse, std::string, int, int> TournamentLeaderBoardService{
    "tournamentsService", "getTournamentLeaderBoard"};
inline constexpr BackendService<TournamentCheckForWinServiceResponse, std::string> TournamentCheckForWinService{"tournamentsService",
                                                                                                                "checkForPlayerWin"};
// Tournament, rank, tier.
inline constexpr BackendService<TournamentClaimServiceResponse, std::string, std::int64_t, std::optional<std::string>>
    TournamentClaimRewardService{"tournamentsService", "claimTournamentReward"};

}
