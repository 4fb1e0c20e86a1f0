#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"
#include "game/casino/services/BaseSlotDataSTO.h"

#include <array>

namespace Com::Velquor::Corvane {

struct NeonBayDialWedgesInfoVO : BaseValueObject {
    int Index = 0;
    // Whether `Value` multiplies the bet. Otherwise the wedge wins free spins, and `Value` is their level.
    bool IsMultiplier = false;
    int Value = 0;
    float Rotation = 0;

    FIELDS(NeonBayDialWedgesInfoVO, BaseValueObject, Index, IsMultiplier, Value, Rotation)
};

}

namespace Com::Velquor::Corvane::Backend {

// The free spins that each level's wedges win at one bet.
struct NeonBayDialStateEntry {
    static constexpr int Levels = 3, INIT_NUM_OF_FREE_SPINS = 5, MAX_NUM_OF_SPINS = 15;

    // Levels count from 1.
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
    // The level of the free game; 0 without one.
    int WildMultiplier = 0;
    // What the strips' multiplier wilds show in this spin.
    std::string WildMultiplierSymbolId;
    std::string WheelWedgeVoId;
    int WheelMultiplier = 0;
    NeonBayDialStateMap StateMap;
    std::string StickyWilds, StickyWildMultipliers;

    FIELDS(NeonBayDialSlotDataSTO, BaseSlotDataSTO, WildMultiplier, WildMultiplierSymbolId, WheelWedgeVoId, WheelMultiplier, StateMap,
           StickyWilds, StickyWildMultipliers)
};

}
