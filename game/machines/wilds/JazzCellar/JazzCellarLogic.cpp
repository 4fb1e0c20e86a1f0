#include "game/machines/wilds/JazzCellar/JazzCellarLogic.h"

#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/RowNamed.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSettings.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::JazzCellar {

CONFIG_TABLE(JazzCellarSplitSymbolsWeights, JazzCellarSplitSymbolsWeightVO)

namespace {

bool Has(const Shown& shown, std::string_view part) { return Text::Contains(shown.Id(), part); }
std::string BonusSymbolOf(const JazzCellarSlotDataSTO& data) { return Format("JC_BN_{0}", std::max(data.BonusLevel, 1)); }

std::string GetSplitSymbol(const JazzCellarSlotDataSTO& data, const std::string& symbolId) {
    const auto row = RowNamed<JazzCellarSplitSymbolsWeightVO>(data.SplitSymbolVoId);
    const int* column = row ? row->Column(symbolId) : nullptr;
    const int split = !column ? 1 : Text::Contains(symbolId, "WR") ? data.BonusLevel : *column;
    return Text::Replace(symbolId, "_X", Format("_{0}", split));
}

}

Ptr<JazzCellarStateEntry> JazzCellarBaseGameLogicController::CurrentFSState() const {
    const auto data = Data<JazzCellarSlotDataSTO>();
    return PerBet::Find(data ? data->StateMap.JCState : List<Ptr<JazzCellarStateEntry>>(), *this);
}

std::string JazzCellarBaseGameLogicController::ExtraAnalyticsParam() const {
    const auto data = Data<JazzCellarSlotDataSTO>();
    if (!data || data->NumberOfFreeSpins < 1) return BaseGameLogicController::ExtraAnalyticsParam();
    return Format(GameSettings().JazzCellarExtraAnalyticsBasePrefix(), data->BonusLevel, data->NumberOfFreeSpins);
}

void JazzCellarBaseGameLogicController::Replace(Shown& shown) const {
    const JazzCellarSlotDataSTO& data = *Data<JazzCellarSlotDataSTO>();
    if (shown.IsSwap()) return;
    if (Has(shown, "BN_X") || (shown.IsDrawn() && Has(shown, "EFS"))) shown.As(BonusSymbolOf(data));
    else if (Has(shown, "_X") && !Has(shown, "WR")) shown.As(GetSplitSymbol(data, shown.Id()));
}

std::string JazzCellarFreeGameLogicController::ExtraAnalyticsParam() const {
    const auto data = Data<JazzCellarSlotDataSTO>();
    if (!data || data->CurrentSpin != 1) return BaseFreeGameLogicController::ExtraAnalyticsParam();
    return Format(GameSettings().JazzCellarExtraAnalyticsFreePrefix(), data->BonusLevel);
}

void JazzCellarFreeGameLogicController::Replace(Shown& shown) const {
    const JazzCellarSlotDataSTO& data = *Data<JazzCellarSlotDataSTO>();
    if (shown.IsSwap()) return;
    if (shown.IsDrawn() && (Has(shown, "BN_X") || Has(shown, "EFS"))) shown.As(BonusSymbolOf(data));
    else if (!Has(shown, "_X")) return;
    // Until the first free spin, the latest reply is still that of the base game. It doesn't say how symbols are split in the free game, so
    // all except the wilds count once.
    else if (data.CurrentSpin == 0 && !Has(shown, "WR")) shown.As(Text::Replace(shown.Id(), "_X", "_1"));
    else shown.As(GetSplitSymbol(data, shown.Id()));
}

}
