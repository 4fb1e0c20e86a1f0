#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// One of the free games from which the player chooses. Its number (`mode`) is its position in the table.
struct WyrmOrbMaxFreeGameModesVO : BaseValueObject {
    int Index = 0;
    int NumberOfSpins = 0;
    std::string WildSymbol;
    int MultiplierVal1 = 0, MultiplierVal2 = 0, MultiplierVal3 = 0;

    FIELDS(WyrmOrbMaxFreeGameModesVO, BaseValueObject, Index, NumberOfSpins, WildSymbol, MultiplierVal1, MultiplierVal2, MultiplierVal3)
};

}
