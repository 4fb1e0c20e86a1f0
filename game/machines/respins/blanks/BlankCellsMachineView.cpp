#include "game/machines/respins/blanks/BlankCellsMachineView.h"

#include "engine/core/values/Random.h"
#include "game/machines/respins/RespinReport.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BlankCellsMachineView)

void BlankCellsMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    if (!ReportRespin(*this)) Base::RecordSpinResultAnalytics(featureGameType);
}

// The symbol that replaces a blank. If the reply names one, takes that, as the backend chooses them so that they form no win.
std::string BlankCellsMachineView::GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) {
    if (cell.DisplayedSymbolId() == RespinLogicController()->RespinSymbolId()) return cell.DisplayedSymbolId();
    const auto replacements = GameSettings().Get<SettingKind::Texts>(Title() + "ReplacementSymbolsIds");
    const std::string named = ActiveController()->SlotFace().At(cell.IndependentCol()).At(cell.IndependentRow());
    return replacements.Contains(named) ? named : Random::Shared().Pick(replacements);
}

}
