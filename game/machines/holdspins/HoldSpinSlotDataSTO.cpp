#include "game/machines/holdspins/HoldSpinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

Ptr<HoldSpinSymbolInfo> HoldSpinSlotDataSTO::FindInfo(int col, int row) const {
    return SymbolsInfo().Find([&](const auto& info) { return info && info->Col == col && info->Row == row && HasValue(*info); });
}

Ptr<HoldSpinSymbolInfo> HoldSpinSlotDataSTO::FindInfoOnStrip(int col, int symbolIndex) const {
    return SymbolsInfo().Find(
        [&](const auto& info) { return info && info->Col == col && info->SymbolIndex == symbolIndex && HasValue(*info); });
}

List<Rules::Cell> HoldSpinSlotDataSTO::HeldCells() const {
    List<Rules::Cell> cells;
    for (const std::string& ofKind : HeldByKind()) cells.AddRange(Rules::CellText::Read(ofKind));
    return cells;
}

std::int64_t HoldSpinSlotDataSTO::JackpotValue(JackpotTypeEnum kind) const {
    switch (kind) {
    case JackpotTypeEnum::Bronze: return BronzeJPValue;
    case JackpotTypeEnum::Silver: return SilverJPValue;
    case JackpotTypeEnum::Gold: return GoldJPValue;
    default: return 0;
    }
}

}
