#pragma once
#include "engine/core/values/Saturate.h"
#include "framework/core/time/TimeWindow.h"
#include "game/features/clans/ClansRecords.h"
#include "game/features/tournaments/LeaderboardRecords.h"

namespace Com::Velquor::Corvane::Backend {

// A clan tournament: the backend ranks the clans by the coins that their members win between its start and its end.
struct ClanTournamentInfoTO {
    static constexpr std::int64_t GraceMs = 15'000;

    // When the tournament starts and ends for the client. It ends `GraceMs` later than for the backend, which has surely settled it by
    // then.
    TimeWindow Time() const;

    std::string TournamentId; // empty if there is no tournament
    std::string UniqueTournamentId;
    std::int64_t PoolSize = 0;
    List<std::int64_t> Prizes;
    std::int64_t DefaultPrize = 0; // the prize of each winning rank that `Prizes` doesn't list
    int NumberOfWinners = 0;
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0; // Unix milliseconds

    FIELDS(ClanTournamentInfoTO, void, TournamentId, UniqueTournamentId, PoolSize, Prizes, DefaultPrize, NumberOfWinners, StartTimeStamp,
           EndTimeStamp)
};

struct ClanLeaderBoardEntityWithRank : ClanBasicInfoTO, ILeaderboardTileDataTO {
    std::string DataId() const override { return ClanId; }
    std::string TileTitle() const override { return ClanName; }
    std::int64_t TileRank() const override { return Rank; }
    std::int64_t TileScore() const override { return Saturate::ToLong(Score); }
    std::string ProfileImageUrl() const override { return {}; }
    bool IsDisplayingMyData() const override;
    const ClanBasicInfoTO* ClanBasicInfoTo() const override { return this; }

    double Score = 0;
    std::int64_t Rank = 0; // counted from 1

    FIELDS(ClanLeaderBoardEntityWithRank, ClanBasicInfoTO, Score, Rank)
};

using LeaderboardClans = List<Ptr<ClanLeaderBoardEntityWithRank>>;

struct BaseClanBoardResponse : BaseServiceResponse {
    Ptr<ClanBasicInfoTO> MyClan;
    LeaderboardClans TopTen, MyPage;
    std::int64_t MyClanRank = 0;

    FIELDS(BaseClanBoardResponse, BaseServiceResponse, MyClan, TopTen, MyPage, MyClanRank)
};

struct ClanTournamentLeaderBoardServiceResponse : BaseClanBoardResponse {
    std::string tournamentId;
    LeaderboardClans Range;
    // In the leaderboard of the previous tournament, `CurrentTournamentInfo` is the one that has ended.
    Ptr<ClanTournamentInfoTO> CurrentTournamentInfo, UpcomingTournamentInfo;

    FIELDS(ClanTournamentLeaderBoardServiceResponse, BaseClanBoardResponse, tournamentId, Range, CurrentTournamentInfo,
           UpcomingTournamentInfo)
};

// What the reply to a spin says about clan tournaments.
struct ClanTournamentSpinSlice {
    Ptr<ClanTournamentInfoTO> ActiveClanTournamentInfoTO;

    FIELDS(ClanTournamentSpinSlice, void, ActiveClanTournamentInfoTO)
};

}
