#pragma once
#include "game/machines/cash/queues/QueueRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct RiverIdolSlotDataSTO : QueueSlotDataSTO {
    static constexpr QueueWords OwnWords{"RiverIdolJewelMatrix", "Reel{0}JewelsMap", "WonJewels", "RVI_T1", "RVI_T2"};

    QueueWords Words() const override { return OwnWords; }
    List<List<int>> Maps() const override { return {Reel2JewelsMap, Reel3JewelsMap, Reel4JewelsMap}; }
    const std::string& WonQueues() const override { return WonJewels; }

    List<int> Reel2JewelsMap, Reel3JewelsMap, Reel4JewelsMap;
    std::string WonJewels;

    FIELDS(RiverIdolSlotDataSTO, QueueSlotDataSTO, Reel2JewelsMap, Reel3JewelsMap, Reel4JewelsMap, WonJewels)
};

}
