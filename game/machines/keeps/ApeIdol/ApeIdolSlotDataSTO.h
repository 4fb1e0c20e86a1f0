#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct ApeIdolSlotDataSTO : PlayOrKeepSlotDataSTO {
    int NumberOfKois = 0, TargetKoi = 0, BonusKoiCount = 0;

    Collection Collected() const override { return {NumberOfKois, TargetKoi, BonusKoiCount}; }
    void SetCollected(const Collection& now) override {
        NumberOfKois = now.count;
        TargetKoi = now.target;
        BonusKoiCount = now.bonusCount;
    }
    CollectWords Words() const override { return {"KoiSymbolId", "KoiSymbolId", "AI_ES", "k="}; }

    FIELDS(ApeIdolSlotDataSTO, PlayOrKeepSlotDataSTO, NumberOfKois, TargetKoi, BonusKoiCount)
};

}
