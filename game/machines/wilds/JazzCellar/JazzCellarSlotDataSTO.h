#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The three meters of one bet. Every paid spin raises them all, and a full one adds a free spin to its level.
struct JazzCellarStateEntry {
    static constexpr int INIT_NUM_OF_FREE_SPINS = 7, MAX_NUM_OF_SPINS = 25, Levels = 3;
    static constexpr int MeterSizes[Levels] = {15, 33, 50};

    std::int64_t BetMultiplier = 0;
    int X1NumOfFreeSpins = INIT_NUM_OF_FREE_SPINS, X2NumOfFreeSpins = INIT_NUM_OF_FREE_SPINS, X3NumOfFreeSpins = INIT_NUM_OF_FREE_SPINS;
    int X1Progress = 0, X2Progress = 0, X3Progress = 0;

    // By meter, from 0.
    int& Spins(int meter) { return meter == 0 ? X1NumOfFreeSpins : meter == 1 ? X2NumOfFreeSpins : X3NumOfFreeSpins; }
    int& Progress(int meter) { return meter == 0 ? X1Progress : meter == 1 ? X2Progress : X3Progress; }

    // False for a meter that has its most spins already.
    bool CountSpin(int meter) {
        if (Spins(meter) >= MAX_NUM_OF_SPINS) return false;
        if (Progress(meter) < MeterSizes[meter] - 1) ++Progress(meter);
        else Progress(meter) = 0, ++Spins(meter);
        return true;
    }

    FIELDS(JazzCellarStateEntry, void, BetMultiplier, X1NumOfFreeSpins, X2NumOfFreeSpins, X3NumOfFreeSpins, X1Progress, X2Progress,
           X3Progress)
};

struct JazzCellarStateMap {
    List<Ptr<JazzCellarStateEntry>> JCState;

    FIELDS(JazzCellarStateMap, void, JCState)
};

struct JazzCellarSlotDataSTO : BaseSlotDataSTO {
    int HyperBonusMultiplier = 0, WildMultiplier = 0;
    // The row that says into how many each symbol splits; without one, none splits.
    std::string SplitSymbolVoId;
    // Of the won or running free game, from 1; else 0.
    int BonusLevel = 0;
    Ptr<JazzCellarStateEntry> MeterStateBeforeSpin;
    JazzCellarStateMap StateMap;
    std::string CheatJazzCellarVariableSymbol;

    FIELDS(JazzCellarSlotDataSTO, BaseSlotDataSTO, HyperBonusMultiplier, WildMultiplier, SplitSymbolVoId, BonusLevel, MeterStateBeforeSpin,
           StateMap, CheatJazzCellarVariableSymbol)
};

}
