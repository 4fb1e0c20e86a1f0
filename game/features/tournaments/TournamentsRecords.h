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
// The kinds of win that can count: of the base game, free games, jackpots, mystery jackpots and bought features.
ENUM(TournamentScoreSourceEnum, None, BaseGameWin, FreeGameWin, JPWin, MJPWin, HBSessionWin)
ENUM(TournamentScoreTypeEnum, None, Largest, Sum)
ENUM(TournamentLeagueTypeEnum, None, Tier, Team)

// The share of a prize pool for the rank of that index, from 0.
float ProgressiveMultiplier(int index, int numberOfWinners);

// A league of players with about as many coins.
struct TournamentTierTO {
    std::string Name;
    std::int64_t StartingBalance = 0;

    FIELDS(TournamentTierTO, void, Name, StartingBalance)
};

// A time in which the backend ranks the players by what they win.
struct TournamentTO {
    Backend::TournamentTypeEnum TournamentTypeEnum() const;
    TournamentLeagueTypeEnum TournamentTierEnum() const;
    // These two give the defaults of its type where it names nothing.
    List<TournamentScoreSourceEnum> TournamentScoreSourceEnums() const;
    Backend::TournamentScoreTypeEnum TournamentScoreTypeEnum() const;
    List<CasinoGamesEnum> CasinoGameEnumsList() const;

    // 0 for a rank that is not paid.
    std::int64_t PrizeOfRank(std::int64_t rank) const;
    float ProgressiveMultiplier(int index) const { return Backend::ProgressiveMultiplier(index, NumberOfWinners); }
    // The highest that starts below this balance; empty when none does.
    Ptr<TournamentTierTO> TierForBalance(std::int64_t balance) const;

    // The tournament's time by the client's clock.
    TimeWindow Time() const;
    DateTime GetStartDate() const { return Time().start; }
    DateTime GetEndDate() const { return Time().end; }
    bool HasStarted() const { return Time().HasStarted(); }
    bool HasEnded() const { return Time().HasEnded(); }
    bool IsActive() const { return Time().IsActive(); }
    // In milliseconds; -1 before the start.
    std::int64_t TimeSinceStarted() const;
    DateTime GetSignupEndDateTime() const;

    std::string Id, Title;
    std::int64_t StartEpochSecond = 0, TimeInMinutes = 0;
    List<std::int64_t> Prizes;
    std::string TournamentType;
    List<std::string> Sources;
    std::string ScoreType;
    std::int64_t DefaultPrize = 0; // of the paid ranks behind `Prizes`
    std::string CasinoGame;
    List<std::string> CasinoGameList; // empty: every machine
    int NumberOfWinners = 0;
    std::string LeagueType;
    List<Ptr<TournamentTierTO>> Tiers;
    double PoolPercent = 0;
    bool IsInvitational = false;
    Ptr<InvitationalConfig> InvitationalTournamentConfig;
    int NoOfSpins = 0; // of one battle
    bool IsEnrolled = false;

    FIELDS(TournamentTO, void, Id, Title, StartEpochSecond, TimeInMinutes, Prizes, TournamentType, Sources, ScoreType, DefaultPrize,
           CasinoGame, CasinoGameList, NumberOfWinners, LeagueType, Tiers, PoolPercent, IsInvitational, InvitationalTournamentConfig,
           NoOfSpins, IsEnrolled)
};

// One schedule, in the order of its starts.
struct TournamentsConfigTO {
    Ptr<TournamentTO> GetTournamentTo(std::string_view id) const {
        return Tournaments.Find([&](const Ptr<TournamentTO>& tournament) { return tournament && tournament->Id == id; });
    }

    List<Ptr<TournamentTO>> Tournaments;
    List<std::string> RemoveTournamentsIds;
    List<int> CIVTBetLevels; // those, from 1, that invitationals allow

    FIELDS(TournamentsConfigTO, void, Tournaments, RemoveTournamentsIds, CIVTBetLevels)
};

// The player's tier in one tournament, and what is to be won there.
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

// The reply for scheduled and for mini tournaments.
struct TournamentCheckForWinServiceResponse : BaseServiceResponse {
    std::string PlayerId, WonTournamentsIds;

    FIELDS(TournamentCheckForWinServiceResponse, BaseServiceResponse, PlayerId, WonTournamentsIds)
};

struct TournamentClaimServiceResponse : BaseServiceResponse {
    std::string InvitationalTournamentWins;
    Ptr<Backend::InboxTO> InboxTO;

    FIELDS(TournamentClaimServiceResponse, BaseServiceResponse, InvitationalTournamentWins, InboxTO)
};

// Part of the player's payload.
struct TournamentSchedules {
    Ptr<Backend::TournamentsConfigTO> TournamentsConfigTO, InvitationalTournamentsConfigTO, CompetitiveTournamentsConfig;
    std::string WonTournaments; // each as "id@rank@tier@reward,"

    FIELDS(TournamentSchedules, void, TournamentsConfigTO, InvitationalTournamentsConfigTO, CompetitiveTournamentsConfig, WonTournaments)
};

// Part of the player's payload: the schedules, and what the invitational adds.
struct TournamentsShare : TournamentSchedules {
    List<std::string> InvitationalTournamentsEnrolled;
    std::string InvitationalCode;       // his own, for good
    std::int64_t InvitationalSeats = 0; // that he has paid for, and that wait for a tournament with a price

    FIELDS(TournamentsShare, TournamentSchedules, InvitationalTournamentsEnrolled, InvitationalCode, InvitationalSeats)
};

// Part of the batch reply that brings the chips of a new invitational.
struct TournamentsBatchShare {
    std::int64_t BonusCIVTCurrency = 0;

    FIELDS(TournamentsBatchShare, void, BonusCIVTCurrency)
};

}
