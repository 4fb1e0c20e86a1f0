#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// Dragons guard the jackpots, and weapon symbols hit them. Each row is a weapon, and names the jackpot whose dragon it hits.
struct WyrmHoardDamageSymbolsVO : BaseValueObject {
    int Index = 0;
    std::string AffectedJPIndex;

    FIELDS(WyrmHoardDamageSymbolsVO, BaseValueObject, Index, AffectedJPIndex)
};

}

namespace Com::Velquor::Corvane::Backend {

struct WyrmHoardVineStateInfo {
    std::string Location; // the reel and row of a cell that vines can cover: "2@1"
    bool IsLocked = false;

    FIELDS(WyrmHoardVineStateInfo, void, Location, IsLocked)
};

// The cells that vines cover at one bet. Cells that aren't listed are free.
struct WyrmHoardVineStateEntry {
    static constexpr int DefaultNumberOfLockSymbols = 4; // at a new bet, vines cover this many cells of each reel that they lock

    std::int64_t BetMultiplier = 0;
    List<WyrmHoardVineStateInfo> WHVineInfoList;

    FIELDS(WyrmHoardVineStateEntry, void, BetMultiplier, WHVineInfoList)
};

struct WyrmHoardVineStateMap {
    List<Ptr<WyrmHoardVineStateEntry>> WHVineState;

    FIELDS(WyrmHoardVineStateMap, void, WHVineState)
};

// The cells that vines still cover at each bet, and those that this spin has burned free (`UnlockedVineLocs`). In the free game also the
// hit points left to the dragons that guard the jackpots (`JPHitPoints`).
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
