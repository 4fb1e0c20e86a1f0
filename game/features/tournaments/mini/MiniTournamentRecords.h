#pragma once
#include "engine/core/Color.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/CasinoGamesEnum.h"
#include "game/features/tournaments/LeaderboardRecords.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(MiniTournamentTypeEnum, None, Solo, Team)

// A short competition at certain machines and bets, which is repeated in cycles.
struct MiniTournamentTO {
    Backend::MiniTournamentTypeEnum MiniTournamentTypeEnum() const;
    List<CasinoGamesEnum> CasinoGamesEnums() const;
    // The id of one run of this mini tournament, and of the standings in it. `start` and `end` are in Unix seconds.
    std::string DetailsId(std::int64_t start, std::int64_t end) const;

    std::string Id;
    std::int64_t StartEpochSecond = 0;
    int TimeInMinutes = 0;
    List<std::int64_t> Prizes; // how many percent of the pool each rank wins
    std::string MiniTournamentType;
    List<std::string> CasinoGames;
    int PercentageOfWinners = 0, PoolPercentage = 0;
    List<std::string> Teams;
    // The bet levels that count in the tournament, and those that the lobby offers for it. 1 is the machine's lowest bet.
    List<std::int64_t> BetLevels, LauncherBetLevels;
    std::int64_t TargetScore = 0; // a team that reaches this score wins at once; 0 if the best team at the end wins

    FIELDS(MiniTournamentTO, void, Id, StartEpochSecond, TimeInMinutes, Prizes, MiniTournamentType, CasinoGames, PercentageOfWinners,
           PoolPercentage, Teams, BetLevels, LauncherBetLevels, TargetScore)
};

struct MiniTournamentsConfigTO {
    List<Ptr<MiniTournamentTO>> Tournaments;
    List<std::string> RemoveTournamentsIds;
    int MinGapInMinutes = 0; // the time between two runs of a mini tournament

    FIELDS(MiniTournamentsConfigTO, void, Tournaments, RemoveTournamentsIds, MinGapInMinutes)
};

struct LeaderboardTeamTO {
    Velquor::Color Color() const;

    std::string TeamName;
    std::int64_t Rank = 0; // counts from 0
    std::int64_t Score = 0;

    FIELDS(LeaderboardTeamTO, void, TeamName, Rank, Score)
};

struct TeamRewardsTO {
    Ptr<LeaderboardTeamTO> TopTeam;
    List<std::int64_t> Top3Rewards;
    std::int64_t MyRewardAmount = 0; // his share of the prize, if his team wins
    std::int64_t MyScore = 0;        // what he has added to his team's score

    FIELDS(TeamRewardsTO, void, TopTeam, Top3Rewards, MyRewardAmount, MyScore)
};

// The standings of one cycle, which is a single run of a mini tournament. `MiniTournamentTO->Id` is the cycle's id.
struct MiniTournamentDetailsTO {
    std::string Id() const { return MiniTournamentTO ? MiniTournamentTO->Id : ""; }
    // Whether these are the standings of the mini tournament `configId`, in any of its runs.
    bool IsOf(std::string_view configId) const { return Id() == configId || Id().starts_with(std::string(configId) + "@"); }
    Backend::MiniTournamentTypeEnum MiniTournamentTypeEnum() const;
    // `rank` counts from 1.
    std::int64_t RewardAmountForRank(std::int64_t rank, std::int64_t pool) const;
    bool Ranked() const { return !MyTeam.empty() || MyEntity; }

    // The player's team. Null if he has none yet.
    Ptr<LeaderboardTeamTO> MyTeamTO() const;
    std::int64_t TargetScore() const { return MiniTournamentTO ? MiniTournamentTO->TargetScore : 0; }
    std::int64_t TopTeamScore() const;
    bool IsAtTargetScore() const { return TargetScore() != 0 && TopTeamScore() >= TargetScore(); }
    std::int64_t MyCurrentWinnings() const;
    // The rank of the player or his team, counted from 1. 0 if he hasn't scored yet.
    std::int64_t MyPlace() const { return MyTeamTO() ? MyTeamTO()->Rank + 1 : MyEntity ? MyEntity->Rank : 0; }

    Ptr<Backend::MiniTournamentTO> MiniTournamentTO;
    std::int64_t PoolSize = 0;
    bool IsRunning = false;
    std::int64_t NumberOfPlayers = 0, NumberOfWinners = 0;
    LeaderboardPlayers TopThreePlayers;
    std::int64_t MyRank = 0;
    std::string PlayerId;
    // Rows of the leaderboard: the player's own, the one above it, and the last one that wins a prize.
    Ptr<LeaderboardPlayerTO> MyEntity, PrevEntity, LowestRankedWinner;
    List<Ptr<LeaderboardTeamTO>> LeaderBoardTeamTOList; // the best team first
    Ptr<TeamRewardsTO> TeamRewards;
    std::string MyTeam;

    FIELDS(MiniTournamentDetailsTO, void, MiniTournamentTO, PoolSize, IsRunning, NumberOfPlayers, NumberOfWinners, TopThreePlayers, MyRank,
           PlayerId, MyEntity, PrevEntity, LowestRankedWinner, LeaderBoardTeamTOList, TeamRewards, MyTeam)
};

// The reply to a request for standings, and to a claim of a prize.
struct MiniTournamentLeaderboardServiceResponse : BaseServiceResponse {
    Ptr<Backend::MiniTournamentDetailsTO> MiniTournamentDetailsTO;

    FIELDS(MiniTournamentLeaderboardServiceResponse, BaseServiceResponse, MiniTournamentDetailsTO)
};

// The data of the message that the backend sends over the game's socket when the player has won.
struct MiniTournamentSTOData {
    std::string mini_tournament_result; // all prizes that he can claim, each as "id#rank#reward,"
    std::string playerId;

    FIELDS(MiniTournamentSTOData, void, mini_tournament_result, playerId)
};

// The mini tournaments in the player's data, which the client fetches at its start and after each visit to a machine.
struct MiniTournamentsSlice {
    Ptr<Backend::MiniTournamentsConfigTO> MiniTournamentsConfigTO;
    std::string WonMiniTournaments; // the prizes that he can claim, each as "id#rank#reward,"

    FIELDS(MiniTournamentsSlice, void, MiniTournamentsConfigTO, WonMiniTournaments)
};

// What the reply to a spin says about the mini tournament at the machine.
struct MiniTournamentsSlotsSlice {
    Ptr<MiniTournamentDetailsTO> ActiveMiniTournamentDetailsTO;

    FIELDS(MiniTournamentsSlotsSlice, void, ActiveMiniTournamentDetailsTO)
};

}
