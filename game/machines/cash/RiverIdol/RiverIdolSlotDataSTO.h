#pragma once
#include "game/machines/cash/queues/QueueRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct RiverIdolSlotDataSTO : QueueSlotDataSTO {
    QueueWords Words() const override { return {"RVI_T1", "RVI_T2"}; }
    PrizeQueueMaps Maps() const override { return {Reel2JewelsMap, Reel3JewelsMap, Reel4JewelsMap}; }
    void SetMaps(const PrizeQueueMaps& maps) override {
        Reel2JewelsMap = maps[0];
        Reel3JewelsMap = maps[1];
        Reel4JewelsMap = maps[2];
    }
    const std::string& WonQueues() const override { return WonJewels; }
    void SetWonQueues(const std::string& queues) override { WonJewels = queues; }

    List<int> Reel2JewelsMap, Reel3JewelsMap, Reel4JewelsMap;
    std::string WonJewels;

    FIELDS(RiverIdolSlotDataSTO, QueueSlotDataSTO, Reel2JewelsMap, Reel3JewelsMap, Reel4JewelsMap, WonJewels)
};

}
