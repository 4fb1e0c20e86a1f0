/*
 * Stores SandOpal's collected chests in fields of its own, while shared code reads and writes them
 * through the general `Collection`.
 */
#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct SandOpalSlotDataSTO : PlayOrKeepSlotDataSTO {
    int NumberOfTreasureChests = 0, TargetTreasureChest = 0, BonusTreasureChestCount = 0;

    /* The order must be that of `Collection`, as three ints can be swapped unnoticed: 12 chests of
       20, with 3 in the bonus game, are {12, 20, 3}. */
    Collection Collected() const override { return {NumberOfTreasureChests, TargetTreasureChest, BonusTreasureChestCount}; }
    void SetCollected(const Collection& now) override {
        NumberOfTreasureChests = now.count;
        TargetTreasureChest = now.target;
        BonusTreasureChestCount = now.bonusCount;
    }
    CollectWords Words() const override { return {"TreasureChestSymbolId", "TreasureChestBonusGameSymbolId", "SO_ES", "t="}; }

    FIELDS(SandOpalSlotDataSTO, PlayOrKeepSlotDataSTO, NumberOfTreasureChests, TargetTreasureChest, BonusTreasureChestCount)
};

}
