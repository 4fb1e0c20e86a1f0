#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsSettings.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsSlotDataSTO.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::LagoonSands {

// The cells that have turned count as wilds; the reels draw their strips and cover them later.
template <class Mode> class LagoonSandsLogic : public Mode {
public:
    using Mode::Mode;

protected:
    Ptr<const LagoonSandsSlotDataSTO> Record() const { return this->template Data<LagoonSandsSlotDataSTO>(); }

    // The state of the bet that the reply was played at.
    Ptr<LagoonSandsStateInfo> State() const {
        return PerBet::Find(this->template Newest<LagoonSandsSlotDataSTO>()->StateInfoMap.ProgressInfoList, Record()->BetMultiplier);
    }

    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn()) shown.Cells(Record()->TransformedWildMap, GameSettings().LagoonSandsWildSymbolId());
    }
};

// Its scatters are the bet's trigger symbol and the wild, also one that has bubbled up, and a reel counts once.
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

// Its last spin tells analytics how far the bet has come.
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
