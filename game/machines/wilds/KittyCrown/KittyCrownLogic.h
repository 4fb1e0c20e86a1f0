#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/KittyCrown/KittyCrownSettings.h"
#include "game/machines/wilds/KittyCrown/KittyCrownSlotDataSTO.h"

namespace Com::Velquor::Corvane::KittyCrown {

// Tells analytics in which cells wilds stick during respins.
class KittyCrownBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<KittyCrownSlotDataSTO>();
        if (!data->IsLastRespin && Run().left < 1) return {};
        return Format(GameSettings().KittyCrownStickyLocsAnalyticsParam(),
                      data->IsLastRespin ? data->LastSpinStickyLocs : data->KCState.WildStickyLocations);
    }
};

// Tells analytics in which cells wilds stick in the free game.
class KittyCrownFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    // Every spin of the free game uses up a free spin. The base function would take some for respins, as `Run` reports a respin whenever
    // wilds stick.
    bool CountsAsFreeSpin() const override { return true; }

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<KittyCrownSlotDataSTO>();
        const std::string& cells = data->NumberOfFreeSpins != 0 ? data->KCState.WildStickyLocations : data->LastSpinStickyLocs;
        const std::string sticky = Format(GameSettings().KittyCrownStickyLocsAnalyticsParam(), cells.empty() ? "N/A" : cells);
        const std::string bought =
            data->HyperBonusMultiplier < 2 ? "" : Format(GameSettings().KittyCrownHyperBonusAnalyticsParam(), data->HyperBonusMultiplier);
        return sticky + (sticky.empty() || bought.empty() ? "" : "; ") + bought;
    }
};

}
