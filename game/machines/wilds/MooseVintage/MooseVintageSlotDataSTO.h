#pragma once
#include "game/machines/kit/collect/TransferRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The prize for a wild on every reel. `TotalAdditionalPay` already contains it.
struct MooseVintageWildMatchInfo {
    int RewardID = 0;
    std::int64_t RewardAmount = 0;

    FIELDS(MooseVintageWildMatchInfo, void, RewardID, RewardAmount)
};

struct MooseVintageSlotDataSTO : TransferSlotDataSTO {
    int NumberOfMooseSymbols = 0; // how many moose the free game has collected, including those that have won it
    List<Ptr<MooseVintageWildMatchInfo>> WildMatchInfo;

    FIELDS(MooseVintageSlotDataSTO, TransferSlotDataSTO, NumberOfMooseSymbols, WildMatchInfo)
};

}
