#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveLogic.h"

#include "engine/core/text/Text.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSettings.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

MACHINE(MooseMaxTrove, MooseMaxTroveBaseGameLogicController, MooseMaxTroveFreeGameLogicController)

namespace {

void DrawEagle(Shown& shown, const MooseMaxTroveSlotDataSTO& data) {
    const auto& eagle = data.EagleScatterTransferSymbolInfo;
    if (eagle && shown.IsDrawn() && shown.IsOnStrip(eagle->Col, eagle->ResultIndex))
        shown.Symbol(GameSettings().MooseMaxTroveScatterStatueSymbolId(), GameSettings().MooseMaxTroveScatterEagleSymbolId());
}

}

void MooseMaxTroveBaseGameLogicController::SetCurrentEHSSymbolLocations(std::string_view locations) {
    if (locations.empty()) return;
    const List<std::string> parts = Text::Split(locations, ';', Text::Empties::Drop);
    currentMooseLocations = Text::Trim(parts.At(0));
    currentWildLocations = Text::Trim(parts.At(1));
}

MooseMaxTroveBaseGameLogicController::Extras MooseMaxTroveBaseGameLogicController::CurrentExtras() const {
    if (AdditionalBetIndex() == ExtraMoose) return {currentMooseLocations, GameSettings().MooseMaxTroveMooseSymbolId()};
    if (AdditionalBetIndex() == ExtraWild) return {currentWildLocations, GameSettings().MooseMaxTroveWildSymbolId()};
    return {};
}

// Some side bets lay extra moose or wilds over the reels. These count in place of the symbols behind them, which the reels still draw.
void MooseMaxTroveBaseGameLogicController::Replace(Shown& shown) const {
    if (shown.IsDrawn()) return DrawEagle(shown, *Data<MooseMaxTroveSlotDataSTO>());
    const Extras extras = CurrentExtras();
    shown.Cells(extras.cells, extras.symbolId);
}

std::string MooseMaxTroveBaseGameLogicController::ExtraAnalyticsParam() const {
    static const List<std::string> EHS_MODES = {"", "EXTRA_MOOSE", "WINNING_SPIN", "EXTRA_WILD"};
    if (AdditionalBetIndex() <= PlainSpin) return {};
    return Format(GameSettings().MooseMaxTroveEHSAnalyticsExtraParam(), EHS_MODES.At(CurrentSpinData()->AdditionalBetIndex));
}

void MooseMaxTroveFreeGameLogicController::Replace(Shown& shown) const { DrawEagle(shown, *Data<MooseMaxTroveSlotDataSTO>()); }

std::string MooseMaxTroveFreeGameLogicController::ExtraAnalyticsParam() const {
    const auto data = Data<MooseMaxTroveSlotDataSTO>();
    const std::string rows = Format(GameSettings().MooseMaxTroveUNRAnalyticsExtraParam(), data->OpenRows());
    if (data->HyperBonusMultiplier < 2) return rows;
    return rows + ", " + Format(GameSettings().MooseMaxTroveHBMAnalyticsExtraParam(), data->HyperBonusMultiplier);
}

}
