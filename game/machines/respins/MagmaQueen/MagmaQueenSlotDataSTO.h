#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct MagmaQueenSlotDataSTO : BaseRespinSlotDataSTO {
    std::int64_t JackpotValue(JackpotTypeEnum kind) const override {
        return kind == JackpotTypeEnum::Platinum ? PlatinumJPValue : BaseRespinSlotDataSTO::JackpotValue(kind);
    }

    bool IsRespinTriggered = false;
    bool IsBonusAwarded = false; // at the end of the respins, for a full grid
    bool IsCORAwarded = false;   // cash on reels: the cashpots of this ordinary spin are paid
    std::int64_t PlatinumJPValue = 0;
    int WildMultiplier = 0; // of the free games, after this spin
    bool IsMultiplierIncrement = false;
    bool IsHyperBonusL2 = false;

    FIELDS(MagmaQueenSlotDataSTO, BaseRespinSlotDataSTO, IsRespinTriggered, IsBonusAwarded, IsCORAwarded, PlatinumJPValue, WildMultiplier,
           IsMultiplierIncrement, IsHyperBonusL2)
};

}
