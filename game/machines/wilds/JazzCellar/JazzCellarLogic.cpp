#include "game/machines/wilds/JazzCellar/JazzCellarLogic.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSettings.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::JazzCellar {

// Each column is named after the symbol of the strips that it splits.
struct JazzCellarSplitSymbolsWeightVO : BaseValueObject {
    int Index = 0;
    int JC_WR_X = 1, JC_S1_X = 1, JC_S2_X = 1, JC_S3_X = 1, JC_S4_X = 1, JC_S5_X = 1;
    int JC_AA_X = 1, JC_KK_X = 1, JC_QQ_X = 1, JC_JJ_X = 1, JC_TT_X = 1, JC_NN_X = 1;

    // Null for an id that has none.
    const int* Column(std::string_view symbolId) const {
        const Field* column = TypeOf<JazzCellarSplitSymbolsWeightVO>().fields().Find(symbolId);
        return column ? static_cast<const int*>(column->In(this)) : nullptr;
    }

    FIELDS(JazzCellarSplitSymbolsWeightVO, BaseValueObject, Index, JC_WR_X, JC_S1_X, JC_S2_X, JC_S3_X, JC_S4_X, JC_S5_X, JC_AA_X, JC_KK_X,
           JC_QQ_X, JC_JJ_X, JC_TT_X, JC_NN_X)
};
CONFIG_TABLE(JazzCellarSplitSymbolsWeights, JazzCellarSplitSymbolsWeightVO)

namespace {

bool Has(const Shown& shown, std::string_view part) { return Text::Contains(shown.Id(), part); }
std::string BonusSymbolOf(const JazzCellarSlotDataSTO& data) { return Format("JC_BN_{0}", std::max(data.BonusLevel, 1)); }

std::string GetSplitSymbol(const JazzCellarSlotDataSTO& data, const std::string& symbolId) {
    const auto row = data.SplitSymbolVoId.empty() ? nullptr : GameEngine::GetVO<JazzCellarSplitSymbolsWeightVO>(data.SplitSymbolVoId);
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
    else if (Has(shown, "_X")) shown.As(GetSplitSymbol(data, shown.Id()));
}

}
