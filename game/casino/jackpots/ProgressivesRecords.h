#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/sockets/MessageRecords.h"
#include "game/data/player/PlayerServiceResponse.h"

// What the backend tells of jackpot pools. Functions that look up rows or the time exist only in the client.
namespace Com::Velquor::Corvane {

struct SlotsProgressivesDataVO;

// The pools that are reported together.
struct SlotsProgressivesTagVO : BaseValueObject {
    // How far below its pool a meter starts, as a fraction of it. At 0 the setting ProgressivesTweenBufferAmount says it in coins.
    float TickerBufferPercent = 0;

    FIELDS(SlotsProgressivesTagVO, BaseValueObject, TickerBufferPercent)
};

namespace Backend {

struct ProgressivesMessageProgressiveDataEntry {
    std::string JackpotType;
    std::int64_t Amount = 0; // without the seed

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

// The amounts of all shared pools, or the win of one.
struct ProgressivesMessageSTO : BaseNodeJSIncomingMessageSTO {
    bool IsSameMessage(const BaseNodeJSIncomingMessageSTO* other) const override {
        const auto* message = dynamic_cast<const ProgressivesMessageSTO*>(other);
        return message && Base::IsSameMessage(other) && message->Winner == Winner;
    }

    List<ProgressivesMessagePoolValuesEntry> Values;
    Ptr<ProgressivesMessageWinEntry> Winner;

    FIELDS(ProgressivesMessageSTO, BaseNodeJSIncomingMessageSTO, Values, Winner)
};

// What a mystery jackpot promises: its row's MysteryProgressiveType.
namespace MysteryPromise {
inline constexpr std::string_view None = "RNG", ByAmount = "MustHitByAmount", ByTime = "MustHitByTime";
}

// One run of a mystery jackpot, from its start until somebody wins it.
struct MysteryProgressiveConfigTO {
    bool IsGlobal() const { return GameIds.IsEmpty(); }
    Ptr<SlotsProgressivesDataVO> ProgressiveVO() const;
    // A time that cannot be read is long past.
    DateTime StartDateTime() const;
    bool HasStarted() const;
    TimeSpan EndIn() const;
    // "Must hit by 2,000,000". Empty when it promises nothing; none when its kind is unknown.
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

// The mystery jackpots of each room.
struct CurrentMysteryProgressiveTO {
    std::optional<MysteryConfigs> Lobby, HighRoller, Battle;

    FIELDS(CurrentMysteryProgressiveTO, void, Lobby, HighRoller, Battle)
};

// The player's own pools: row ids, and their values in the same order.
struct ProgressivesDataTO {
    std::optional<List<std::string>> LocalProgressivesMapKeys;
    List<std::int64_t> LocalProgressivesMapVals;

    FIELDS(ProgressivesDataTO, void, LocalProgressivesMapKeys, LocalProgressivesMapVals)
};

// Part of the player's payload and of the reply to a spin. What one leaves out is as it was.
struct ProgressivesShare {
    Ptr<Backend::ProgressivesDataTO> ProgressivesDataTO;
    Ptr<CurrentMysteryProgressiveTO> CurrentMysteryProgressivesTO, NextMysteryProgressivesTO;

    FIELDS(ProgressivesShare, void, ProgressivesDataTO, CurrentMysteryProgressivesTO, NextMysteryProgressivesTO)
};

struct GetPlayerProgressivesDataServiceResponse : BaseServiceResponse {
    Ptr<PlayerStatsTO> PlayerTO;
    Ptr<Backend::ProgressivesDataTO> ProgressivesDataTO;

    FIELDS(GetPlayerProgressivesDataServiceResponse, BaseServiceResponse, PlayerTO, ProgressivesDataTO)
};

}

}
