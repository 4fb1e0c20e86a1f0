#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct LotusNightsSlotDataSTO : PlayOrKeepSlotDataSTO {
    int NumberOfLotus = 0, TargetLotus = 0, BonusLotusCount = 0;
    // How many moons lie on the free game's meter now. When the meter is full, it gives more free spins and starts again.
    int FreeGameExtraSpinSymbolCount = 0;

    Collection Collected() const override { return {NumberOfLotus, TargetLotus, BonusLotusCount}; }
    void SetCollected(const Collection& now) override {
        NumberOfLotus = now.count;
        TargetLotus = now.target;
        BonusLotusCount = now.bonusCount;
    }
    CollectWords Words() const override { return {"LotusSymbolId", "BonusLotusSymbolId", "LN_ES", "l="}; }

    FIELDS(LotusNightsSlotDataSTO, PlayOrKeepSlotDataSTO, NumberOfLotus, TargetLotus, BonusLotusCount, FreeGameExtraSpinSymbolCount)
};

}
