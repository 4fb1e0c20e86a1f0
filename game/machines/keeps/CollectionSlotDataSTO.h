#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"
#include "game/machines/kit/walking/WalkingWildRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The record of machines on which the player collects symbols for a bonus game, and on which wilds walk down the reels.
struct CollectionSlotDataSTO : PlayOrKeepSlotDataSTO {
    int NumberOfCollection = 0, TargetCollection = 0, BonusCollectionCount = 0;
    int FreeGameExtraSpinSymbolCount = 0;
    WalkingWildStates WalkingWildStateMap;
    std::string StuckWilds; // where wilds stay in the free game: "reel@row," for each

    Collection Collected() const override { return {NumberOfCollection, TargetCollection, BonusCollectionCount}; }
    void SetCollected(const Collection& now) override {
        NumberOfCollection = now.count;
        TargetCollection = now.target;
        BonusCollectionCount = now.bonusCount;
    }

    FIELDS(CollectionSlotDataSTO, PlayOrKeepSlotDataSTO, NumberOfCollection, TargetCollection, BonusCollectionCount,
           FreeGameExtraSpinSymbolCount, WalkingWildStateMap, StuckWilds)

protected:
    static CollectWords WordsWith(const char* extraSpinSymbol) {
        return {"CollectionSymbolId", "BonusCollectionSymbolId", extraSpinSymbol, "e="};
    }
};

}
