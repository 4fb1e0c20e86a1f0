#pragma once
#include "framework/core/time/TimeWindow.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/CasinoGamesEnum.h"
#include "game/features/inbox/InboxRecords.h"
#include "game/features/invitational/InvitationalRecords.h"
#include "game/features/tournaments/LeaderboardRecords.h"
#include "game/features/tournaments/TournamentDataSourceEnum.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(TournamentTypeEnum, None, Single, Competitive, GameSpecific, GameListSpecific, BlackJack, LargestWinInRegularSpin,
     LargestWinInHBSession)
// The kinds of wins that can count: in the base game, in free games, jackpots, mystery jackpots, and wins of bought features.
ENUM(TournamentScoreSourceEnum, None, BaseGameWin, FreeGameWin, JPWin, MJPWin, HBSessionWin)
ENUM(TournamentScoreTypeEnum, None, Largest, Sum)
ENUM(TournamentLeagueTypeEnum, None, Tier, Team)

// The share of the prize pool that a rank wins. `index` is the rank, counted from 0.
float ProgressiveMultiplier(int index, int numberOfWinners);

// Players with similar amounts of coins are in the same tier, and compete only with each other.
struct TournamentTierTO {
    std::string Name;
    std::int64_t StartingBalance = 0;

    FIELDS(TournamentTierTO, void, Name, StartingBalance)
};

// A tournament: for some time, the backend ranks players by what they win.
struct TournamentTO {
    Backend::TournamentTypeEnum TournamentTypeEnum() const;
    TournamentLeagueTypeEnum TournamentTierEnum() const;
    // Which kinds of wins count, and whether their sum or the largest does. If the record doesn't say so, both follow from the tournament's
    // type.
    List<TournamentScoreSourceEnum> TournamentScoreSourceEnums() const;
    Backend::TournamentScoreTypeEnum TournamentScoreTypeEnum() const;
    List<CasinoGamesEnum> CasinoGameEnumsList() const;

    // The prize of that rank; 0 if it wins nothing.
    std::int64_t PrizeOfRank(std::int64_t rank) const;
    float ProgressiveMultiplier(int index) const { return Backend::ProgressiveMultiplier(index, NumberOfWinners); }
    // The highest tier whose `StartingBalance` is below the balance. Null if there is none.
    Ptr<TournamentTierTO> TierForBalance(std::int64_t balance) const;

    // When the tournament runs, by the client's clock.
    TimeWindow Time() const;
    DateTime GetStartDate() const { return Time().start; }
    DateTime GetEndDate() const { return Time().end; }
    bool HasStarted() const { return Time().HasStarted(); }
    bool HasEnded() const { return Time().HasEnded(); }
    bool IsActive() const { return Time().IsActive(); }
    DateTime GetSignupEndDateTime() const;

    std::string Id, Title;
    std::int64_t StartEpochSecond = 0, TimeInMinutes = 0;
    List<std::int64_t> Prizes;
    std::string TournamentType;
    List<std::string> Sources;
    std::string ScoreType;
    std::int64_t DefaultPrize = 0; // for ranks that win but aren't in `Prizes`
    std::string CasinoGame;
    List<std::string> CasinoGameList; // empty if all machines count
    int NumberOfWinners = 0;
    std::string LeagueType;
    List<Ptr<TournamentTierTO>> Tiers;
    double PoolPercent = 0;
    bool IsInvitational = false;
    Ptr<InvitationalConfig> InvitationalTournamentConfig;
    int NoOfSpins = 0; // the number of spins in a battle
    bool IsEnrolled = false;

    FIELDS(TournamentTO, void, Id, Title, StartEpochSecond, TimeInMinutes, Prizes, TournamentType, Sources, ScoreType, DefaultPrize,
           CasinoGame, CasinoGameList, NumberOfWinners, LeagueType, Tiers, PoolPercent, IsInvitational, InvitationalTournamentConfig,
           NoOfSpins, IsEnrolled)
};

// A schedule of tournaments, sorted by their starts.
struct TournamentsConfigTO {
    List<Ptr<TournamentTO>> Tournaments;
    List<std::string> RemoveTournamentsIds;
    List<int> CIVTBetLevels; // the bets that machines offer in invitational tournaments: 1 is the lowest; empty for all

    FIELDS(TournamentsConfigTO, void, Tournaments, RemoveTournamentsIds, CIVTBetLevels)
};

// The player's tier in a tournament, and the prizes of that tier.
struct UserTournamentDetailsTO {
    std::string TierName;
    std::int64_t PoolSize = 0;
    List<std::int64_t> Prizes;
    std::int64_t DefaultPrize = 0;

    FIELDS(UserTournamentDetailsTO, void, TierName, PoolSize, Prizes, DefaultPrize)
};

struct TournamentLeaderboardServiceResponse : BaseServiceResponse {
    std::string TournamentId, PlayerId;
    LeaderboardPlayers TopTen, MyPage, Range;
    std::int64_t MyRank = 0;
    Ptr<UserTournamentDetailsTO> TournamentDetails;

    FIELDS(TournamentLeaderboardServiceResponse, BaseServiceResponse, TournamentId, PlayerId, TopTen, MyPage, Range, MyRank,
           TournamentDetails)
};

// The prizes that the player can claim now, of scheduled or of mini tournaments.
struct TournamentCheckForWinServiceResponse : BaseServiceResponse {
    std::string PlayerId, WonTournamentsIds;

    FIELDS(TournamentCheckForWinServiceResponse, BaseServiceResponse, PlayerId, WonTournamentsIds)
};

struct TournamentClaimServiceResponse : BaseServiceResponse {
    std::string InvitationalTournamentWins;
    Ptr<Backend::InboxTO> InboxTO;

    FIELDS(TournamentClaimServiceResponse, BaseServiceResponse, InvitationalTournamentWins, InboxTO)
};

// The tournaments in the player's data, which the client fetches at its start and after each visit to a machine.
struct TournamentSchedules {
    Ptr<Backend::TournamentsConfigTO> TournamentsConfigTO, InvitationalTournamentsConfigTO, CompetitiveTournamentsConfig;
    std::string WonTournaments; // the prizes that he can claim, each as "id@rank@tier@reward,"

    FIELDS(TournamentSchedules, void, TournamentsConfigTO, InvitationalTournamentsConfigTO, CompetitiveTournamentsConfig, WonTournaments)
};

// `TournamentSchedules`, with the code and the paid entries that let the player into invitational tournaments.
struct TournamentsSlice : TournamentSchedules {
    List<std::string> InvitationalTournamentsEnrolled;
    std::string InvitationalCode;       // the code with which he and his friends can enter invitational tournaments; it never changes
    std::int64_t InvitationalSeats = 0; // how many entries he has paid for that nobody has used yet

    FIELDS(TournamentsSlice, TournamentSchedules, InvitationalTournamentsEnrolled, InvitationalCode, InvitationalSeats)
};

// The chips that the player has got for an invitational tournament that has just started. The backend adds this to its next reply, whatever
// the request was.
struct TournamentsBatchSlice {
    std::int64_t BonusCIVTCurrency = 0;

    FIELDS(TournamentsBatchSlice, void, BonusCIVTCurrency)
};

}
