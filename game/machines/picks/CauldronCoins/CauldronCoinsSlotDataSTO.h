#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct CauldronCoinsSlotDataSTO : BaseSlotDataSTO {
    static constexpr const char* CashpotSymbolId = "CAC_JP";
    static constexpr const char* StarSymbolId = "CAC_BN";
    static constexpr int FewestCashpotSymbols = 5, Stars = 3;

    // How many stars the player has collected toward more free spins, from 0 to 2. The third star wins them.
    int NumOfStars = 0;

    FIELDS(CauldronCoinsSlotDataSTO, BaseSlotDataSTO, NumOfStars)
};

}
