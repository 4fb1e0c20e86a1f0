#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct MagmaQueenSlotDataSTO : BaseRespinSlotDataSTO {
    std::int64_t JackpotValue(JackpotTypeEnum kind) const override {
        return kind == JackpotTypeEnum::Platinum ? PlatinumJPValue : BaseRespinSlotDataSTO::JackpotValue(kind);
    }

    bool IsRespinTriggered = false;
    bool IsBonusAwarded = false; // whether the respins have ended with a full grid, which pays a bonus
    bool IsCORAwarded = false;   // whether special prizes have landed ("cash on reels") and are paid at once, without respins
    std::int64_t PlatinumJPValue = 0;
    int WildMultiplier = 0; // the wilds' multiplier in the free games, after this spin
    bool IsMultiplierIncrement = false;
    bool IsHyperBonusL2 = false;

    FIELDS(MagmaQueenSlotDataSTO, BaseRespinSlotDataSTO, IsRespinTriggered, IsBonusAwarded, IsCORAwarded, PlatinumJPValue, WildMultiplier,
           IsMultiplierIncrement, IsHyperBonusL2)
};

}
