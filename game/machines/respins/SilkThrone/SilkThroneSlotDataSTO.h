#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SilkThroneSlotDataSTO : BaseRespinSlotDataSTO {
    std::int64_t JackpotValue(JackpotTypeEnum kind) const override {
        switch (kind) {
        case JackpotTypeEnum::Mini: return BronzeJpValue;
        case JackpotTypeEnum::Minor: return SilverJpValue;
        case JackpotTypeEnum::Major: return GoldJpValue;
        default: return 0;
        }
    }

    // In the free game, some symbols land behind curtains. This is the symbol that appears when the curtains open; empty if there are none.
    std::string RevealSymbolId;

    FIELDS(SilkThroneSlotDataSTO, BaseRespinSlotDataSTO, RevealSymbolId)
};

}
