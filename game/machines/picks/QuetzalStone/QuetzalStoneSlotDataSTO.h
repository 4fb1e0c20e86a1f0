#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct QuetzalStoneSlotDataSTO : BaseSlotDataSTO {
    // Empty when the wheel does not turn.
    std::string WheelWedgeVoId;
    // The wedge starts the jackpot pick.
    bool IsFeatureGameStarted = false;
    // The cells of the extra wilds: "2@1,3@0,".
    std::string WildIndices;
    // The tiers in the order of the picks; the last is won.
    List<std::string> JackpotWinsArray;
    std::int64_t CreditPrize = 0;

    FIELDS(QuetzalStoneSlotDataSTO, BaseSlotDataSTO, WheelWedgeVoId, IsFeatureGameStarted, WildIndices, JackpotWinsArray, CreditPrize)
};

}
