#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct LotusNightsSlotDataSTO : PlayOrKeepSlotDataSTO {
    int NumberOfLotus = 0, TargetLotus = 0, BonusLotusCount = 0;
    // The moons in the free game's meter.
    int FreeGameExtraSpinSymbolCount = 0;

    Collection Collected() override { return {NumberOfLotus, TargetLotus, BonusLotusCount}; }
    CollectWords Words() const override { return {"LotusSymbolId", "BonusLotusSymbolId", "LN_ES", "l="}; }

    FIELDS(LotusNightsSlotDataSTO, PlayOrKeepSlotDataSTO, NumberOfLotus, TargetLotus, BonusLotusCount, FreeGameExtraSpinSymbolCount)
};

}
