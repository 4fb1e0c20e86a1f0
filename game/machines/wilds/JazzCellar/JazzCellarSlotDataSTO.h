#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// Into how many parts each symbol is split in a spin; each part counts as a symbol. The columns are named after the symbols' ids on the
// strips.
struct JazzCellarSplitSymbolsWeightVO : BaseValueObject {
    int Index = 0;
    int JC_WR_X = 1, JC_S1_X = 1, JC_S2_X = 1, JC_S3_X = 1, JC_S4_X = 1, JC_S5_X = 1;
    int JC_AA_X = 1, JC_KK_X = 1, JC_QQ_X = 1, JC_JJ_X = 1, JC_TT_X = 1, JC_NN_X = 1;

    // Into how many parts the symbol with this id is split. Null if there is no column for it.
    const int* Column(std::string_view symbolId) const {
        const Field* column = TypeOf<JazzCellarSplitSymbolsWeightVO>().fields().Find(symbolId);
        return column ? static_cast<const int*>(column->In(this)) : nullptr;
    }

    FIELDS(JazzCellarSplitSymbolsWeightVO, BaseValueObject, Index, JC_WR_X, JC_S1_X, JC_S2_X, JC_S3_X, JC_S4_X, JC_S5_X, JC_AA_X, JC_KK_X,
           JC_QQ_X, JC_JJ_X, JC_TT_X, JC_NN_X)
};

}

namespace Com::Velquor::Corvane::Backend {

// What the player has collected at one bet. The free game has three levels, each with its own meter, and each paid spin moves all meters by
// one step. A full meter starts again, and the next free game of its level gets one more spin, up to 25.
struct JazzCellarStateEntry {
    static constexpr int INIT_NUM_OF_FREE_SPINS = 7, MAX_NUM_OF_SPINS = 25, Levels = 3;
    static constexpr int MeterSizes[Levels] = {15, 33, 50};

    std::int64_t BetMultiplier = 0;
    int X1NumOfFreeSpins = INIT_NUM_OF_FREE_SPINS, X2NumOfFreeSpins = INIT_NUM_OF_FREE_SPINS, X3NumOfFreeSpins = INIT_NUM_OF_FREE_SPINS;
    int X1Progress = 0, X2Progress = 0, X3Progress = 0;

    // The number of free spins at a level, from 0 to 2, and how many steps its meter has made towards another free spin.
    int& Spins(int meter) { return meter == 0 ? X1NumOfFreeSpins : meter == 1 ? X2NumOfFreeSpins : X3NumOfFreeSpins; }
    int& Progress(int meter) { return meter == 0 ? X1Progress : meter == 1 ? X2Progress : X3Progress; }

    // Counts a paid spin in the meter. Returns false if the meter's free game already has `MAX_NUM_OF_SPINS`.
    bool CountSpin(int meter) {
        if (Spins(meter) >= MAX_NUM_OF_SPINS) return false;
        if (Progress(meter) < MeterSizes[meter] - 1) {
            ++Progress(meter);
        } else {
            Progress(meter) = 0;
            ++Spins(meter);
        }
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
    // Says into how many parts each symbol is split in this spin; each part counts as a symbol. This is the id of a row of
    // JazzCellarSplitSymbolsWeightVO, or empty if no symbol is split.
    std::string SplitSymbolVoId;
    // The level of the free game that was won or is being played, from 1 to 3. 0 if there is none.
    int BonusLevel = 0;
    Ptr<JazzCellarStateEntry> MeterStateBeforeSpin;
    JazzCellarStateMap StateMap;
    std::string CheatJazzCellarVariableSymbol;

    FIELDS(JazzCellarSlotDataSTO, BaseSlotDataSTO, HyperBonusMultiplier, WildMultiplier, SplitSymbolVoId, BonusLevel, MeterStateBeforeSpin,
           StateMap, CheatJazzCellarVariableSymbol)
};

}
