#pragma once
#include "engine/core/Color.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/CasinoGamesEnum.h"
#include "game/features/tournaments/LeaderboardRecords.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(MiniTournamentTypeEnum, None, Solo, Team)

// A short competition at some machines and bets, which comes again and again.
struct MiniTournamentTO {
    Backend::MiniTournamentTypeEnum MiniTournamentTypeEnum() const;
    List<CasinoGamesEnum> CasinoGamesEnums() const;
    // The id of one cycle's standings, with its times in Unix seconds.
    std::string DetailsId(std::int64_t start, std::int64_t end) const;

    std::string Id;
    std::int64_t StartEpochSecond = 0;
    int TimeInMinutes = 0;
    List<std::int64_t> Prizes; // percent of the pool
    std::string MiniTournamentType;
    List<std::string> CasinoGames;
    int PercentageOfWinners = 0, PoolPercentage = 0;
    List<std::string> Teams;
    List<std::int64_t> BetLevels, LauncherBetLevels; // from 1
    std::int64_t TargetScore = 0;                    // the first team to reach it wins; with 0, the best at the end

    FIELDS(MiniTournamentTO, void, Id, StartEpochSecond, TimeInMinutes, Prizes, MiniTournamentType, CasinoGames, PercentageOfWinners,
           PoolPercentage, Teams, BetLevels, LauncherBetLevels, TargetScore)
};

struct MiniTournamentsConfigTO {
    List<Ptr<MiniTournamentTO>> Tournaments;
    List<std::string> RemoveTournamentsIds;
    int MinGapInMinutes = 0; // between two cycles

    FIELDS(MiniTournamentsConfigTO, void, Tournaments, RemoveTournamentsIds, MinGapInMinutes)
};

struct LeaderboardTeamTO {
    Velquor::Color Color() const;

    std::string TeamName;
    std::int64_t Rank = 0; // 0 leads
    std::int64_t Score = 0;

    FIELDS(LeaderboardTeamTO, void, TeamName, Rank, Score)
};

struct TeamRewardsTO {
    Ptr<LeaderboardTeamTO> TopTeam;
    List<std::int64_t> Top3Rewards;
    std::int64_t MyRewardAmount = 0; // his share, should his team win
    std::int64_t MyScore = 0;        // what he has added to his team's

    FIELDS(TeamRewardsTO, void, TopTeam, Top3Rewards, MyRewardAmount, MyScore)
};

// The standings of one cycle. The id of its configuration is that of the cycle.
struct MiniTournamentDetailsTO {
    std::string Id() const { return MiniTournamentTO ? MiniTournamentTO->Id : ""; }
    // Whether it is a cycle of that tournament.
    bool IsOf(std::string_view configId) const { return Id() == configId || Id().starts_with(std::string(configId) + "@"); }
    Backend::MiniTournamentTypeEnum MiniTournamentTypeEnum() const;
    // Ranks count from 1.
    std::int64_t RewardAmountForRank(std::int64_t rank, std::int64_t pool) const;
    bool Ranked() const { return !MyTeam.empty() || MyEntity; }

    // Empty until the player has a team.
    Ptr<LeaderboardTeamTO> MyTeamTO() const;
    std::int64_t TargetScore() const { return MiniTournamentTO ? MiniTournamentTO->TargetScore : 0; }
    std::int64_t TopTeamScore() const;
    bool IsAtTargetScore() const { return TargetScore() != 0 && TopTeamScore() >= TargetScore(); }
    std::int64_t MyCurrentWinnings() const;
    // The player's or his team's place, from 1; 0 until he has scored.
    std::int64_t MyPlace() const { return MyTeamTO() ? MyTeamTO()->Rank + 1 : MyEntity ? MyEntity->Rank : 0; }

    Ptr<Backend::MiniTournamentTO> MiniTournamentTO;
    std::int64_t PoolSize = 0;
    bool IsRunning = false;
    std::int64_t NumberOfPlayers = 0, NumberOfWinners = 0;
    LeaderboardPlayers TopThreePlayers;
    std::int64_t MyRank = 0;
    std::string PlayerId;
    Ptr<LeaderboardPlayerTO> MyEntity, PrevEntity, LowestRankedWinner; // his row, the one above it, and the last that wins
    List<Ptr<LeaderboardTeamTO>> LeaderBoardTeamTOList;                // the leader first
    Ptr<TeamRewardsTO> TeamRewards;
    std::string MyTeam;

    FIELDS(MiniTournamentDetailsTO, void, MiniTournamentTO, PoolSize, IsRunning, NumberOfPlayers, NumberOfWinners, TopThreePlayers, MyRank,
           PlayerId, MyEntity, PrevEntity, LowestRankedWinner, LeaderBoardTeamTOList, TeamRewards, MyTeam)
};

// The reply to the request for standings, and to a claim.
struct MiniTournamentLeaderboardServiceResponse : BaseServiceResponse {
    Ptr<Backend::MiniTournamentDetailsTO> MiniTournamentDetailsTO;

    FIELDS(MiniTournamentLeaderboardServiceResponse, BaseServiceResponse, MiniTournamentDetailsTO)
};

// What the socket tells a winner.
struct MiniTournamentSTOData {
    std::string mini_tournament_result; // his whole won list
    std::string playerId;

    FIELDS(MiniTournamentSTOData, void, mini_tournament_result, playerId)
};

// Part of the player's payload.
struct MiniTournamentsShare {
    Ptr<Backend::MiniTournamentsConfigTO> MiniTournamentsConfigTO;
    std::string WonMiniTournaments; // each as "id#rank#reward,"

    FIELDS(MiniTournamentsShare, void, MiniTournamentsConfigTO, WonMiniTournaments)
};

// Part of the reply to a spin.
struct MiniTournamentsSlotsShare {
    Ptr<MiniTournamentDetailsTO> ActiveMiniTournamentDetailsTO;

    FIELDS(MiniTournamentsSlotsShare, void, ActiveMiniTournamentDetailsTO)
};

}
