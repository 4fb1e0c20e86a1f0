#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

ENUM(QueuePrizeEnum, None, FreeGame, Platinum, Gold, Silver, Credit)

// A prize that can wait in one of the queues over the reels. A spin can win the front prize of a queue. The value depends on the reel
// below. Only the backend uses the weights.
struct QueuePrizeVO : BaseValueObject {
    QueuePrizeEnum PrizeTypeEnum() const {
        return PrizeType.empty() ? QueuePrizeEnum::None : MiscUtils::TryParseEnum<QueuePrizeEnum>(PrizeType);
    }
    // What the prize is worth in the queue over reel `queue`. Only the reels 2, 3 and 4 have queues.
    std::int64_t Value(int queue) const { return std::array{Reel2Value, Reel3Value, Reel4Value}.at(queue - 2); }
    int Weight(int queue, bool isBaseGame) const {
        return isBaseGame ? std::array{Reel2BGWeight, Reel3BGWeight, Reel4BGWeight}.at(queue - 2)
                          : std::array{Reel2FGWeight, Reel3FGWeight, Reel4FGWeight}.at(queue - 2);
    }

    int Index = 0;
    std::string PrizeType;
    std::int64_t Reel2Value = 0, Reel3Value = 0, Reel4Value = 0;
    int Reel2BGWeight = 0, Reel3BGWeight = 0, Reel4BGWeight = 0;
    int Reel2FGWeight = 0, Reel3FGWeight = 0, Reel4FGWeight = 0;

    FIELDS(QueuePrizeVO, BaseValueObject, Index, PrizeType, Reel2Value, Reel3Value, Reel4Value, Reel2BGWeight, Reel3BGWeight, Reel4BGWeight,
           Reel2FGWeight, Reel3FGWeight, Reel4FGWeight)
};

// The prizes in each queue, from the front. A prize is given as the `Index` of its `QueuePrizeVO`.
using PrizeQueueMaps = List<List<int>>;

// Reads from a setting which prizes each queue has. There is an "&" between the queues: "1,4,2,10&…".
inline PrizeQueueMaps ReadQueues(std::string_view text) {
    return Text::Split(text, '&').Select([](const std::string& queue) {
        return Text::Split(queue, ',').Select([](const std::string& index) { return Parse::Int(index).value(); });
    });
}

}

namespace Com::Velquor::Corvane::Backend {

// The number of the first queue, and how many there are. A queue has the number of its reel, counted from 1.
inline constexpr int FirstQueue = 2, Queues = 3;

// Prizes wait in queues over some reels, and these two symbols win them. Each machine has symbols of its own for this.
struct QueueWords {
    const char* caller; // must lie on the first reel, or no prize is won
    const char* holder; // wins the first prize of the queue over the reel on which it lands
};

// The prizes that wait in the queues over the reels for the next spin at one bet.
struct QueuesOfBet {
    std::int64_t BetMultiplier = 0;
    PrizeQueueMaps Queues;

    FIELDS(QueuesOfBet, void, BetMultiplier, Queues)
};

// A reply of a machine with queues of prizes over its reels.
struct QueueSlotDataSTO : BaseSlotDataSTO {
    virtual QueueWords Words() const = 0;
    // The prizes that wait in the queues after this spin, for the next one at the same bet.
    virtual PrizeQueueMaps Maps() const = 0;
    virtual void SetMaps(const PrizeQueueMaps& maps) = 0;
    // The queues whose front prize this spin has won. Each stands over a reel and is named here by the reel's index, from 0: "1,3," means
    // the queues 2 and 4.
    virtual const std::string& WonQueues() const = 0;
    virtual void SetWonQueues(const std::string& queues) = 0;
    bool HasWon(int queue) const { return WonQueues().find(std::to_string(queue - 1) + ",") != std::string::npos; }

    std::string RevealSymbolId;
    bool FGTriggered = false;
    List<Ptr<QueuesOfBet>> QueuesByBet; // the prizes that wait in the queues, for every bet that has been played

    FIELDS(QueueSlotDataSTO, BaseSlotDataSTO, RevealSymbolId, FGTriggered, QueuesByBet)
};

}
