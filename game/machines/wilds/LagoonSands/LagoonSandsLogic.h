#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsSettings.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsSlotDataSTO.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::LagoonSands {

// A wild that lands turns all cells above it wild. They count as wilds at once, but the reels show their own symbols until the wild has
// risen.
template <class Mode> class LagoonSandsLogic : public Mode {
public:
    using Mode::Mode;

protected:
    Ptr<const LagoonSandsSlotDataSTO> Record() const { return this->template Data<LagoonSandsSlotDataSTO>(); }

    // At the bet of the last spin: which fruits have already won a free game, and which one can win the next.
    Ptr<LagoonSandsStateInfo> State() const {
        return PerBet::Find(this->template Newest<LagoonSandsSlotDataSTO>()->StateInfoMap.ProgressInfoList, Record()->BetMultiplier);
    }

    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn()) shown.Cells(Record()->TransformedWildMap, GameSettings().LagoonSandsWildSymbolId());
    }
};

// The logic of the base game. At each bet, one of the fruits wins the free game (`CurrentTriggerSymbol`). Wilds stand in for it, so both
// are scatters. A reel counts as one scatter at most.
class LagoonSandsBaseGameLogicController : public LagoonSandsLogic<BaseGameLogicController> {
public:
    using LagoonSandsLogic::LagoonSandsLogic;

    bool IsScatterSymbol(const Ptr<SlotSymbolVO>& symbolVO) const override {
        const std::string& id = symbolVO->Id;
        return id == GameSettings().LagoonSandsWildSymbolId() || id == GameSettings().LagoonSandsWildStickySymbolId() ||
               (Record() && id == State()->CurrentTriggerSymbol);
    }

    int NumberOfScattersInLastSpin(int reelIndex) const override {
        return std::min(LagoonSandsLogic::NumberOfScattersInLastSpin(reelIndex), 1);
    }

    std::string ExtraAnalyticsParam() const override {
        if (Record()->NumberOfFreeSpins < 1) return {};
        return Format(GameSettings().LagoonSandsBGAnalyticsExtraParamStr(), State()->CurrentTriggerSymbol);
    }
};

// After the last free spin, tells analytics which trigger symbols have already won a free game at this bet.
class LagoonSandsFreeGameLogicController : public LagoonSandsLogic<BaseFreeGameLogicController> {
public:
    using LagoonSandsLogic::LagoonSandsLogic;

    std::string ExtraAnalyticsParam() const override {
        if (Record()->NumberOfFreeSpins != 0) return {};
        const List<std::string> marked = State()->Marked();
        return Format(GameSettings().LagoonSandsFGAnalyticsExtraParamStr(), marked.IsEmpty() ? "All" : Text::Join(marked, ","),
                      State()->CurrentTriggerSymbol);
    }
};

}
