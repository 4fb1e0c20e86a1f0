#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

struct ClanBasicInfoTO;

// A row of any leaderboard, for a player or a clan.
class ILeaderboardTileDataTO {
public:
    virtual ~ILeaderboardTileDataTO() = default;

    virtual std::string DataId() const = 0;
    virtual std::string TileTitle() const = 0;
    virtual std::int64_t TileRank() const = 0;
    virtual std::int64_t TileScore() const = 0;
    virtual std::string ProfileImageUrl() const = 0;
    virtual bool IsDisplayingMyData() const = 0;
    // The clan that the row is for. Null in a player's row.
    virtual const ClanBasicInfoTO* ClanBasicInfoTo() const { return nullptr; }
};

struct LeaderboardPlayerTO : ILeaderboardTileDataTO {
    std::string DataId() const override { return PlayerId; }
    std::string TileTitle() const override { return CallSign; }
    std::int64_t TileRank() const override { return Rank; }
    std::int64_t TileScore() const override { return Score; }
    std::string ProfileImageUrl() const override;
    bool IsDisplayingMyData() const override;

    std::string PlayerId, CallSign, ImgUrl;
    std::int64_t Rank = 0; // counts from 1
    std::int64_t Score = 0, FacebookId = 0;

    FIELDS(LeaderboardPlayerTO, void, PlayerId, CallSign, ImgUrl, Rank, Score, FacebookId)
};

using LeaderboardPlayers = List<Ptr<LeaderboardPlayerTO>>;

}
