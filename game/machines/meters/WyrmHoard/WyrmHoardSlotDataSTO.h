#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// Which jackpot's guard a weapon strikes.
struct WyrmHoardDamageSymbolsVO : BaseValueObject {
    int Index = 0;
    std::string AffectedJPIndex;

    FIELDS(WyrmHoardDamageSymbolsVO, BaseValueObject, Index, AffectedJPIndex)
};

}

namespace Com::Velquor::Corvane::Backend {

struct WyrmHoardVineStateInfo {
    std::string Location; // "2@1"
    bool IsLocked = false;

    FIELDS(WyrmHoardVineStateInfo, void, Location, IsLocked)
};

// The vines at one bet. Cells that it doesn't list have none.
struct WyrmHoardVineStateEntry {
    static constexpr int DefaultNumberOfLockSymbols = 4; // on each overgrown reel

    std::int64_t BetMultiplier = 0;
    List<WyrmHoardVineStateInfo> WHVineInfoList;

    FIELDS(WyrmHoardVineStateEntry, void, BetMultiplier, WHVineInfoList)
};

struct WyrmHoardVineStateMap {
    List<Ptr<WyrmHoardVineStateEntry>> WHVineState;

    FIELDS(WyrmHoardVineStateMap, void, WHVineState)
};

// Which vines stand and which this spin has burned, and in the free game what is left of the jackpots' guards.
struct WyrmHoardSlotDataSTO : BaseSlotDataSTO {
    WyrmHoardVineStateMap VineStateMap;
    std::string UnlockedVineLocs;
    List<int> JPHitPoints;
    std::string JPWon;
    bool IsDamage = false;
    std::string CurrentSpinJPInfo;

    FIELDS(WyrmHoardSlotDataSTO, BaseSlotDataSTO, VineStateMap, UnlockedVineLocs, JPHitPoints, JPWon, IsDamage, CurrentSpinJPInfo)
};

}
