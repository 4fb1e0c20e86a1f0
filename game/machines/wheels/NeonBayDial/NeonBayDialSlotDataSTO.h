#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"
#include "game/casino/services/BaseSlotDataSTO.h"

#include <array>

namespace Com::Velquor::Corvane {

struct NeonBayDialWedgesInfoVO : BaseValueObject {
    int Index = 0;
    // Whether the wedge wins coins: `Value` times the bet. If not, it wins free spins, and `Value` is the multiplier of their wilds: 1, 2
    // or 3.
    bool IsMultiplier = false;
    int Value = 0;
    float Rotation = 0;

    FIELDS(NeonBayDialWedgesInfoVO, BaseValueObject, Index, IsMultiplier, Value, Rotation)
};

}

namespace Com::Velquor::Corvane::Backend {

// The wheel can win three kinds of free spins, called levels, whose wilds multiply by 1, 2 or 3. This says for one bet how many spins of
// each kind it would win now. The numbers grow each time the wheel turns.
struct NeonBayDialStateEntry {
    static constexpr int Levels = 3, INIT_NUM_OF_FREE_SPINS = 5, MAX_NUM_OF_SPINS = 15;

    // The number of free spins whose wilds multiply by `level`, which is 1, 2 or 3.
    int& Spins(int level) { return *std::array{&X1NumOfSpins, &X2NumOfSpins, &X3NumOfSpins}.at(level - 1); }

    std::int64_t BetMultiplier = 0;
    int X1NumOfSpins = INIT_NUM_OF_FREE_SPINS, X2NumOfSpins = INIT_NUM_OF_FREE_SPINS, X3NumOfSpins = INIT_NUM_OF_FREE_SPINS;

    FIELDS(NeonBayDialStateEntry, void, BetMultiplier, X1NumOfSpins, X2NumOfSpins, X3NumOfSpins)
};

struct NeonBayDialStateMap {
    List<Ptr<NeonBayDialStateEntry>> NBDState;

    FIELDS(NeonBayDialStateMap, void, NBDState)
};

struct NeonBayDialSlotDataSTO : BaseSlotDataSTO {
    // The level of the free game, from 1 to 3. Its wilds multiply by the same number. 0 if there is no free game.
    int WildMultiplier = 0;
    // The id of the wild that replaces each placeholder on the strips.
    std::string WildMultiplierSymbolId;
    std::string WheelWedgeVoId;
    int WheelMultiplier = 0;
    NeonBayDialStateMap StateMap;
    std::string StickyWilds, StickyWildMultipliers;

    FIELDS(NeonBayDialSlotDataSTO, BaseSlotDataSTO, WildMultiplier, WildMultiplierSymbolId, WheelWedgeVoId, WheelMultiplier, StateMap,
           StickyWilds, StickyWildMultipliers)
};

}
