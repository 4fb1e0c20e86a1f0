#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/cash/queues/QueueRecords.h"

namespace Com::Velquor::Corvane {

// In some spins, a little dragon adds wilds to the middle reels. Each row is one choice of how many each reel gets. Only the backend uses
// these rows.
struct PixieGlowAddedWildsWeightVO : BaseValueObject {
    int Reel2 = 0, Reel3 = 0, Reel4 = 0;

    FIELDS(PixieGlowAddedWildsWeightVO, BaseValueObject, Reel2, Reel3, Reel4)
};

}

namespace Com::Velquor::Corvane::Backend {

struct PixieGlowSlotDataSTO : QueueSlotDataSTO {
    QueueWords Words() const override { return {"PG_T1", "PG_T2"}; }
    PrizeQueueMaps Maps() const override { return {Reel2OrbsMap, Reel3OrbsMap, Reel4OrbsMap}; }
    void SetMaps(const PrizeQueueMaps& maps) override {
        Reel2OrbsMap = maps[0];
        Reel3OrbsMap = maps[1];
        Reel4OrbsMap = maps[2];
    }
    const std::string& WonQueues() const override { return WonOrbs; }
    void SetWonQueues(const std::string& queues) override { WonOrbs = queues; }
    // The number of the queue whose first prize a little dragon brings the player. 0 if it brings none.
    int InstantQueue() const { return InstantOrb < 1 ? 0 : InstantOrb == 2 || InstantOrb == 3 ? InstantOrb + 1 : FirstQueue; }

    // The index of the reel from whose queue a little dragon brings the player the first prize: 1, 2 or 3, as only the middle reels have
    // queues. 0 if it brings none.
    int InstantOrb = 0;
    List<int> Reel2OrbsMap, Reel3OrbsMap, Reel4OrbsMap;
    std::string WonOrbs;
    std::string AddedWildsPositions; // the cells to which a little dragon adds wilds, "1@0,3@1"
    int HyperBonusMultiplier = 0;    // multiplies the line wins of a bought free game

    FIELDS(PixieGlowSlotDataSTO, QueueSlotDataSTO, InstantOrb, Reel2OrbsMap, Reel3OrbsMap, Reel4OrbsMap, WonOrbs, AddedWildsPositions,
           HyperBonusMultiplier)
};

}
