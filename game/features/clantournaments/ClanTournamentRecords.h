#pragma once
#include "engine/core/values/Saturate.h"
#include "framework/core/time/TimeWindow.h"
#include "game/features/clans/ClansRecords.h"
#include "game/features/tournaments/LeaderboardRecords.h"

namespace Com::Velquor::Corvane::Backend {

// A time in which the backend ranks the clans by what their members win.
struct ClanTournamentInfoTO {
    static constexpr std::int64_t GraceMs = 15'000;

    // The tournament's time by the client's clock. It ends a little after the backend's end.
    TimeWindow Time() const;

    std::string TournamentId; // empty: there is none
    std::string UniqueTournamentId;
    std::int64_t PoolSize = 0;
    List<std::int64_t> Prizes;
    std::int64_t DefaultPrize = 0; // of the paid ranks behind `Prizes`
    int NumberOfWinners = 0;
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0; // Unix milliseconds

    FIELDS(ClanTournamentInfoTO, void, TournamentId, UniqueTournamentId, PoolSize, Prizes, DefaultPrize, NumberOfWinners, StartTimeStamp,
           EndTimeStamp)
};

// A clan's row of a leaderboard.
struct ClanLeaderBoardEntityWithRank : ClanBasicInfoTO, ILeaderboardTileDataTO {
    std::string DataId() const override { return ClanId; }
    std::string TileTitle() const override { return ClanName; }
    std::int64_t TileRank() const override { return Rank; }
    std::int64_t TileScore() const override { return Saturate::ToLong(Score); }
    std::string ProfileImageUrl() const override { return {}; }
    bool IsDisplayingMyData() const override;
    const ClanBasicInfoTO* ClanBasicInfoTo() const override { return this; }

    double Score = 0;
    std::int64_t Rank = 0; // from 1

    FIELDS(ClanLeaderBoardEntityWithRank, ClanBasicInfoTO, Score, Rank)
};

using LeaderboardClans = List<Ptr<ClanLeaderBoardEntityWithRank>>;

// What every board of clans has.
struct BaseClanBoardResponse : BaseServiceResponse {
    Ptr<ClanBasicInfoTO> MyClan;
    LeaderboardClans TopTen, MyPage;
    std::int64_t MyClanRank = 0;

    FIELDS(BaseClanBoardResponse, BaseServiceResponse, MyClan, TopTen, MyPage, MyClanRank)
};

struct ClanTournamentLeaderBoardServiceResponse : BaseClanBoardResponse {
    std::string tournamentId;
    LeaderboardClans Range;
    Ptr<ClanTournamentInfoTO> CurrentTournamentInfo, UpcomingTournamentInfo; // with the previous board, the first is the one that has ended

    FIELDS(ClanTournamentLeaderBoardServiceResponse, BaseClanBoardResponse, tournamentId, Range, CurrentTournamentInfo,
           UpcomingTournamentInfo)
};

// Part of the reply to a spin.
struct ClanTournamentSpinShare {
    Ptr<ClanTournamentInfoTO> ActiveClanTournamentInfoTO;

    FIELDS(ClanTournamentSpinShare, void, ActiveClanTournamentInfoTO)
};

}
