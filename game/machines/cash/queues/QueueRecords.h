#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The queues stand over the reels of these numbers, counted from 1.
inline constexpr int FirstQueue = 2, Queues = 3;

// What siblings call the parts of their queues.
struct QueueWords {
    const char* table;  // the prizes
    const char* map;    // "Reel{0}OrbsMap", with the queue's number
    const char* won;    // the field that names the queues whose front prize is won
    const char* caller; // the symbol on the first reel that brings the prizes down
    const char* holder; // the symbol that each of them comes down to
};

// A reply of a machine with queues of prizes over its reels.
struct QueueSlotDataSTO : BaseSlotDataSTO {
    virtual QueueWords Words() const = 0;
    // For the next spin. Each lists the prizes' Index, from the front.
    virtual List<List<int>> Maps() const = 0;
    // Each by the index of its reel, "1,3,". These prizes stood in front while this spin was played.
    virtual const std::string& WonQueues() const = 0;
    bool HasWon(int queue) const { return WonQueues().find(std::to_string(queue - 1) + ",") != std::string::npos; }

    std::string RevealSymbolId;
    bool FGTriggered = false;

    FIELDS(QueueSlotDataSTO, BaseSlotDataSTO, RevealSymbolId, FGTriggered)
};

}
