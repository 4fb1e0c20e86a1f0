#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct ApeIdolSlotDataSTO : PlayOrKeepSlotDataSTO {
    int NumberOfKois = 0, TargetKoi = 0, BonusKoiCount = 0;

    Collection Collected() override { return {NumberOfKois, TargetKoi, BonusKoiCount}; }
    CollectWords Words() const override { return {"KoiSymbolId", "KoiSymbolId", "AI_ES", "k="}; }

    FIELDS(ApeIdolSlotDataSTO, PlayOrKeepSlotDataSTO, NumberOfKois, TargetKoi, BonusKoiCount)
};

}
