#include "game/slots/respins/BaseRespinSlotDataSTO.h"

#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane::Backend {

JackpotTypeEnum BaseRespinSymbolInfo::JackpotEnum() const { return MiscUtils::TryParseEnum(JackpotType, JackpotTypeEnum::None); }

Ptr<BaseRespinSymbolInfo> BaseRespinSlotDataSTO::GetRespinSymbolInfo(int col, int row) const {
    return RespinSymbolsInfo.Find([&](const auto& info) { return info && info->Col == col && info->Row == row; });
}

Ptr<BaseRespinSymbolInfo> BaseRespinSlotDataSTO::GetRespinSymbolInfoByIndex(int col, int symbolIndex) const {
    return RespinSymbolsInfo.Find([&](const auto& info) { return info && info->Col == col && info->SymbolIndex == symbolIndex; });
}

std::int64_t BaseRespinSlotDataSTO::JackpotValue(JackpotTypeEnum kind) const {
    switch (kind) {
    case JackpotTypeEnum::Bronze: return BronzeJpValue;
    case JackpotTypeEnum::Silver: return SilverJpValue;
    case JackpotTypeEnum::Gold: return GoldJpValue;
    default: return 0;
    }
}

}
