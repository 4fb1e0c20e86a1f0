#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/RowNamed.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailHelper.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailSettings.h"

namespace Com::Velquor::Corvane::ChimeraTrail {

std::string ChimeraTrailHelper::GetSplitSymbol(const ChimeraTrailSlotDataSTO& data, const std::string& symbolId, int level) {
    const auto row = RowNamed<ChimeraTrailSplitSymbolsWeightVO>(data.SplitSymbolVoId);
    int number = 1;
    if (const std::optional<int> column = row ? row->Column(symbolId) : std::nullopt) {
        // A wild counts as often as the level of the free game says, and once if there is no free game.
        number = Text::Contains(symbolId, "WR") ? std::max(level, 1) : *column;
        if (const List<std::string> cheat = Text::Split(data.CheatChimeraTrailVariableSymbol, '&');
            cheat.Count() > 1 && Text::Contains(symbolId, cheat[0]))
            number = Parse::Int(cheat[1]).value_or(number);
    }
    return Text::Replace(symbolId, "_X", Format("_{0}", number));
}

// Replaces each symbol that can count several times by the one that shows its number, such as "CHT_AA_2". In the spin that wins a free
// game, wilds already show the number that they have in it, but still count once.
template <class Mode> class SplitLogic : public Mode {
public:
    using Mode::Mode;

protected:
    Ptr<const ChimeraTrailSlotDataSTO> Record() const { return this->template Data<ChimeraTrailSlotDataSTO>(); }

    void Replace(Shown& shown) const override {
        if (shown.IsSwap() || !Text::Contains(shown.Id(), "_X")) return;
        const bool hasLevel = shown.IsDrawn() || std::is_same_v<Mode, BaseFreeGameLogicController>;
        shown.As(ChimeraTrailHelper::GetSplitSymbol(*Record(), shown.Id(), hasLevel ? Record()->FreeSpinsLevel : 1));
    }
};

class ChimeraTrailBaseGameLogicController : public SplitLogic<BaseGameLogicController> {
public:
    using SplitLogic::SplitLogic;

    std::string ExtraAnalyticsParam() const override {
        if (!Record() || Record()->TotalAdditionalPay == 0 || Record()->WheelWedgeVoId.empty()) return {};
        const auto wedge = GameEngine::GetVO<ChimeraTrailWedgesInfoVO>(Record()->WheelWedgeVoId);
        return wedge ? Format("{0}X", wedge->Credits) : "";
    }
};

class ChimeraTrailFreeGameLogicController : public SplitLogic<BaseFreeGameLogicController> {
public:
    using SplitLogic::SplitLogic;

    std::string ExtraAnalyticsParam() const override {
        return GameSettings().ChimeraTrailExtraAnalyticsParamPrefix() + ToText(Record()->FreeSpinsLevel);
    }
};

MACHINE(ChimeraTrail, ChimeraTrailBaseGameLogicController, ChimeraTrailFreeGameLogicController)
CONFIG_TABLE(ChimeraTrailWedgesInfo, ChimeraTrailWedgesInfoVO)
CONFIG_TABLE(ChimeraTrailSplitSymbolsWeights, ChimeraTrailSplitSymbolsWeightVO)

}
