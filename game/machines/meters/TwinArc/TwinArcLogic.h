#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/meters/TwinArc/TwinArcSettings.h"
#include "game/machines/meters/TwinArc/TwinArcSlotDataSTO.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane::TwinArc {

// The logic of the base game. Pots that the leprechaun has stolen count as wilds in it, although the reels still draw them as pots.
class TwinArcBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    void OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO) override {
        BaseGameLogicController::OnSpinResultReceived(spinData, presetReelSetVO);
        if (const int wilds = Rules::CellText::Read(Data<TwinArcSlotDataSTO>()->WildsLocations).Count(); wilds > 0)
            wildsCollectionStr += ToText(wilds) + "&";
    }

    // Tells analytics how many wilds the leprechaun has brought in one spin after another: "3&2&". Spins without any are left out.
    std::string ExtraAnalyticsParam() const override {
        return Data<TwinArcSlotDataSTO>()->WildsLocations.empty() ? BaseGameLogicController::ExtraAnalyticsParam() : wildsCollectionStr;
    }
    void ClearWildsCollection() { wildsCollectionStr.clear(); }

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn() && !shown.IsForScatters())
            shown.Cells(Data<TwinArcSlotDataSTO>()->WildsLocations, GameSettings().TwinArcWildSymbolId());
    }

private:
    std::string wildsCollectionStr;
};

// In a free spin, all placeholders ("surprises") count as the symbol that they become once the reels have stopped.
class TwinArcFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn() && !shown.IsForScatters())
            shown.Symbol(GameSettings().TwinArcRevealSymbolId(), Data<TwinArcSlotDataSTO>()->RevealSymbolId);
    }
};

}
