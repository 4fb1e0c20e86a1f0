#include "game/machines/respins/blanks/BlankCellsMachineView.h"

#include "engine/core/values/Random.h"
#include "game/machines/respins/RespinReport.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BlankCellsMachineView)

void BlankCellsMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    if (!ReportRespin(*this)) Base::RecordSpinResultAnalytics(featureGameType);
}

// A backend that has drawn the replacements, so that they line up to no win, names them in its face.
std::string BlankCellsMachineView::GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) {
    if (cell.DisplayedSymbolId() == RespinLogicController()->RespinSymbolId()) return cell.DisplayedSymbolId();
    const auto replacements = GameSettings().Get<SettingKind::Texts>(Title() + "ReplacementSymbolsIds");
    const std::string named = ActiveController()->SlotFace().At(cell.IndependentCol()).At(cell.IndependentRow());
    return replacements.Contains(named) ? named : Random::Shared().Pick(replacements);
}

}
