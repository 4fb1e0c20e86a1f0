#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/sockets/MessageRecords.h"
#include "game/data/player/PlayerServiceResponse.h"

// What the backend sends about jackpot pools.
namespace Com::Velquor::Corvane {

struct SlotsProgressivesDataVO;

// A tag of jackpot pools. The server sends the amounts of all pools with the same tag together.
struct SlotsProgressivesTagVO : BaseValueObject {
    // The number on a pool's meter starts a little below the real amount, and counts up to it. This is the difference at the start, as a
    // fraction of the real amount. If it is 0, the difference is ProgressivesTweenBufferAmount coins.
    float TickerBufferPercent = 0;

    FIELDS(SlotsProgressivesTagVO, BaseValueObject, TickerBufferPercent)
};

namespace Backend {

struct ProgressivesMessageProgressiveDataEntry {
    std::string JackpotType;
    std::int64_t Amount = 0; // without the seed, the coins with which the pool starts

    FIELDS(ProgressivesMessageProgressiveDataEntry, void, JackpotType, Amount)
};

struct ProgressivesMessagePoolValuesEntry {
    std::string PoolTag;
    List<ProgressivesMessageProgressiveDataEntry> Values;

    FIELDS(ProgressivesMessagePoolValuesEntry, void, PoolTag, Values)
};

struct ProgressivesMessageWinEntry {
    std::string PID, WonVoId, Callsign;
    std::int64_t Amount = 0;
    std::string GameId, mysteryProgressiveConfigId, FBId, ProfileImage;

    FIELDS(ProgressivesMessageWinEntry, void, PID, WonVoId, Callsign, Amount, GameId, mysteryProgressiveConfigId, FBId, ProfileImage)
};

// A message with the amounts of all shared pools, or about the win of one.
struct ProgressivesMessageSTO : BaseNodeJSIncomingMessageSTO {
    bool IsSameMessage(const BaseNodeJSIncomingMessageSTO* other) const override {
        const auto* message = dynamic_cast<const ProgressivesMessageSTO*>(other);
        return message && Base::IsSameMessage(other) && message->Winner == Winner;
    }

    List<ProgressivesMessagePoolValuesEntry> Values;
    Ptr<ProgressivesMessageWinEntry> Winner;

    FIELDS(ProgressivesMessageSTO, BaseNodeJSIncomingMessageSTO, Values, Winner)
};

// The values of MysteryProgressiveType, which say when a mystery jackpot is sure to be won.
namespace MysteryPromise {
inline constexpr std::string_view None = "RNG", ByAmount = "MustHitByAmount", ByTime = "MustHitByTime";
}

// One run of a mystery jackpot, from its start until it is won.
struct MysteryProgressiveConfigTO {
    bool IsGlobal() const { return GameIds.IsEmpty(); }
    Ptr<SlotsProgressivesDataVO> ProgressiveVO() const;
    // When the jackpot starts. If StartTimestampStr can't be parsed, that is a time long ago.
    DateTime StartDateTime() const;
    bool HasStarted() const;
    TimeSpan EndIn() const;
    // The promise that players read, such as "Must hit by 2,000,000". Empty for a jackpot without a limit; no value if its type is unknown.
    std::optional<std::string> ConditionText() const;

    std::string Id, ProgressiveId;
    List<std::string> GameIds;
    std::int64_t MinimumHitByAmount = 0, MustHitByAmount = 0, MinimumHitByTime = 0, MustHitByTime = 0;
    std::string StartTimestampStr, MustHitByTimeTimestampStr;

private:
    mutable std::optional<DateTime> start, end;

    FIELDS(MysteryProgressiveConfigTO, void, Id, ProgressiveId, GameIds, MinimumHitByAmount, MustHitByAmount, MinimumHitByTime,
           MustHitByTime, StartTimestampStr, MustHitByTimeTimestampStr)
};

using MysteryConfigs = List<Ptr<MysteryProgressiveConfigTO>>;

// The mystery jackpots, by the part of the game in which they can be won.
struct CurrentMysteryProgressiveTO {
    std::optional<MysteryConfigs> Lobby, HighRoller, Battle;

    FIELDS(CurrentMysteryProgressiveTO, void, Lobby, HighRoller, Battle)
};

// The player's own pools: the ids of their rows, and the amounts in the same order.
struct ProgressivesDataTO {
    std::optional<List<std::string>> LocalProgressivesMapKeys;
    List<std::int64_t> LocalProgressivesMapVals;

    FIELDS(ProgressivesDataTO, void, LocalProgressivesMapKeys, LocalProgressivesMapVals)
};

// What a reply tells about jackpots. Members that are missing haven't changed.
struct ProgressivesSlice {
    Ptr<Backend::ProgressivesDataTO> ProgressivesDataTO;
    Ptr<CurrentMysteryProgressiveTO> CurrentMysteryProgressivesTO, NextMysteryProgressivesTO;

    FIELDS(ProgressivesSlice, void, ProgressivesDataTO, CurrentMysteryProgressivesTO, NextMysteryProgressivesTO)
};

struct GetPlayerProgressivesDataServiceResponse : BaseServiceResponse {
    Ptr<PlayerStatsTO> PlayerTO;
    Ptr<Backend::ProgressivesDataTO> ProgressivesDataTO;

    FIELDS(GetPlayerProgressivesDataServiceResponse, BaseServiceResponse, PlayerTO, ProgressivesDataTO)
};

}

}
