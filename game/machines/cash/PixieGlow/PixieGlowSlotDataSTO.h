#pragma once
#include "game/machines/cash/queues/QueueRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct PixieGlowSlotDataSTO : QueueSlotDataSTO {
    static constexpr QueueWords OwnWords{"PixieGlowOrbsMatrix", "Reel{0}OrbsMap", "WonOrbs", "PG_T1", "PG_T2"};

    QueueWords Words() const override { return OwnWords; }
    List<List<int>> Maps() const override { return {Reel2OrbsMap, Reel3OrbsMap, Reel4OrbsMap}; }
    const std::string& WonQueues() const override { return WonOrbs; }
    // The queue whose front orb the dragon brings; 0 for none.
    int InstantQueue() const { return InstantOrb < 1 ? 0 : InstantOrb == 2 || InstantOrb == 3 ? InstantOrb + 1 : FirstQueue; }

    int InstantOrb = 0; // the index of its queue's reel
    List<int> Reel2OrbsMap, Reel3OrbsMap, Reel4OrbsMap;
    std::string WonOrbs;
    std::string AddedWildsPositions; // the cells of the wilds that the dragon breathes onto the reels, "1@0,3@1"
    int HyperBonusMultiplier = 0;    // of the line wins in a bought free game

    FIELDS(PixieGlowSlotDataSTO, QueueSlotDataSTO, InstantOrb, Reel2OrbsMap, Reel3OrbsMap, Reel4OrbsMap, WonOrbs, AddedWildsPositions,
           HyperBonusMultiplier)
};

}
