#include "game/machines/respins/blanks/BlankCellsMachineView.h"

#include "engine/core/values/Random.h"
#include "game/machines/respins/RespinReport.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BlankCellsMachineView)

void BlankCellsMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    if (!ReportRespin(*this)) Base::RecordSpinResultAnalytics(featureGameType);
}

// The symbol that takes the place of a blank when the reels return: the one that the reply names for the cell, or else a random one. The
// backend has chosen the named symbols so that no new win appears.
std::string BlankCellsMachineView::GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) {
    if (cell.DisplayedSymbolId() == RespinLogicController()->RespinSymbolId()) return cell.DisplayedSymbolId();
    const auto replacements = GameSettings().Get<SettingKind::Texts>(Title() + "ReplacementSymbolsIds");
    const std::string named = ActiveController()->SlotFace().At(cell.IndependentCol()).At(cell.IndependentRow());
    return replacements.Contains(named) ? named : Random::Shared().Pick(replacements);
}

}
