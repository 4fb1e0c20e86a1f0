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

    std::string RevealSymbolId; // the symbol behind all curtains of this spin; empty if there are no curtains

    FIELDS(SilkThroneSlotDataSTO, BaseRespinSlotDataSTO, RevealSymbolId)
};

}
