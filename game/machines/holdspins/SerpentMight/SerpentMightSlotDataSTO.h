#pragma once
#include "game/machines/holdspins/HoldSpinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SerpentMightSlotDataSTO : HoldSpinSlotDataSTO {
    const List<Ptr<HoldSpinSymbolInfo>>& SymbolsInfo() const override { return OrbsValues; }
    List<std::string> HeldByKind() const override { return {StuckBlueOrbs, StuckGoldOrbs}; }
    int NumberOfHeld() const override { return NumberOfOrbs; }

    std::string InnerSymbolId;
    std::int64_t RewardMultiplier = 0; // multiplies the wins of a free spin
    int NumberOfOrbs = 0;
    std::string StuckGoldOrbs, StuckBlueOrbs; // the cells of held orbs: "0@1,3@2,"
    List<Ptr<HoldSpinSymbolInfo>> OrbsValues;

    FIELDS(SerpentMightSlotDataSTO, HoldSpinSlotDataSTO, InnerSymbolId, RewardMultiplier, NumberOfOrbs, StuckGoldOrbs, StuckBlueOrbs,
           OrbsValues)
};

}
