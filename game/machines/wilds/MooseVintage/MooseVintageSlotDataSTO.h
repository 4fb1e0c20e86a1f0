#pragma once
#include "game/machines/kit/collect/TransferRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The prize for a wild on every reel; it is part of TotalAdditionalPay.
struct MooseVintageWildMatchInfo {
    int RewardID = 0;
    std::int64_t RewardAmount = 0;

    FIELDS(MooseVintageWildMatchInfo, void, RewardID, RewardAmount)
};

struct MooseVintageSlotDataSTO : TransferSlotDataSTO {
    int NumberOfMooseSymbols = 0; // of this free game, with those that started it
    List<Ptr<MooseVintageWildMatchInfo>> WildMatchInfo;

    FIELDS(MooseVintageSlotDataSTO, TransferSlotDataSTO, NumberOfMooseSymbols, WildMatchInfo)
};

}
