#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxLogic.h"

#include "framework/core/config/ConfigTable.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxSettings.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(WyrmOrbMaxFreeGameModes, WyrmOrbMaxFreeGameModesVO)

}

namespace Com::Velquor::Corvane::WyrmOrbMax {

MACHINE(WyrmOrbMax, WyrmOrbMaxBaseGameLogicController, WyrmOrbMaxFreeGameLogicController)

std::string WyrmOrbMaxBaseGameLogicController::ExtraAnalyticsParam() const {
    const auto data = Data<WyrmOrbMaxSlotDataSTO>();
    if (!data || !data->IsRespin || data->TotalAdditionalPay < 1) return BaseRespinBaseGameLogicController::ExtraAnalyticsParam();
    std::string text;
    for (const Cell stop : Rules::CellText::Read(data->RespinStops)) {
        const auto info = data->GetRespinSymbolInfo(stop.col, stop.row);
        text += Format("{0}@{1}&{2};", stop.col, stop.row, info ? info->Value : 0);
    }
    return text;
}

Ptr<WyrmOrbMaxFreeGameModesVO> WyrmOrbMaxFreeGameLogicController::ModeRow(int mode) {
    return GameSettings().WyrmOrbMaxFreeGameModesVoList().At(mode);
}

int WyrmOrbMaxFreeGameLogicController::SpinsOfMode(int mode) const {
    const auto row = ModeRow(mode);
    return row ? row->NumberOfSpins : 0;
}

std::string WyrmOrbMaxFreeGameLogicController::CurrentWildSymbolId() const {
    const auto row = ModeRow(FreeGameModeIndex);
    return row ? row->WildSymbol : "";
}

void WyrmOrbMaxFreeGameLogicController::Replace(Shown& shown) const {
    if (!shown.IsSwap()) shown.Symbol(ModeWildPlaceholder, CurrentWildSymbolId());
}

}
