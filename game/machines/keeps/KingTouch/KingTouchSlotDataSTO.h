#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct KingTouchSlotDataSTO : PlayOrKeepSlotDataSTO {
    static constexpr int HandsInMeter = 3;

    int NumberOfAcc = 0, TargetAcc = 0, BonusAcCount = 0;
    // In the free game, golden hands ("EFS"), a kind of symbol, fill a meter. This is how many are in it now, and how many were collected
    // in all.
    int FreeGameExtraSpinSymbolCount = 0, CollectedEFS = 0;
    // The symbols that golden hands have turned to gold. They are wild until the free game ends.
    List<std::string> CollectedSymbols;

    Collection Collected() const override { return {NumberOfAcc, TargetAcc, BonusAcCount}; }
    void SetCollected(const Collection& now) override {
        NumberOfAcc = now.count;
        TargetAcc = now.target;
        BonusAcCount = now.bonusCount;
    }
    CollectWords Words() const override { return {"AccSymbolId", "BonusAccSymbolId", "KT_ES", "Acc="}; }

    FIELDS(KingTouchSlotDataSTO, PlayOrKeepSlotDataSTO, NumberOfAcc, TargetAcc, BonusAcCount, FreeGameExtraSpinSymbolCount, CollectedEFS,
           CollectedSymbols)
};

}
