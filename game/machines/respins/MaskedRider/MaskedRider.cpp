// The machine's rules and its small views.
#include "framework/core/config/ConfigTable.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/MaskedRider/MaskedRiderSettings.h"
#include "game/machines/respins/MaskedRider/MaskedRiderViews.h"

namespace Com::Velquor::Corvane::MaskedRider {

// The client only carries this table along.
struct MaskedRiderRespinMultiplierWeightVO : BaseValueObject {
    int Index = 0;

    FIELDS(MaskedRiderRespinMultiplierWeightVO, BaseValueObject, Index)
};
CONFIG_TABLE(MaskedRiderRespinMultiplierWeights, MaskedRiderRespinMultiplierWeightVO)

// Two symbols are masked, and the reply names whom each of them hides.
template <class Mode> class WithReveals : public Mode {
public:
    using Mode::Mode;

protected:
    // Reveal symbols are only on the free game's strips, but those still pass by in the first spin after it,
    // which counts them as themselves.
    void Replace(Shown& shown) const override {
        if (std::derived_from<Mode, BaseGameLogicController> && !shown.IsDrawn()) return;
        const bool isFirst = shown.Id() == GameSettings().MaskedRiderReveal1SymbolId();
        if (!isFirst && shown.Id() != GameSettings().MaskedRiderReveal2SymbolId()) return;
        const auto data = this->template Data<MaskedRiderSlotDataSTO>();
        const std::string& revealed = isFirst ? data->Reveal1SymbolId : data->Reveal2SymbolId;
        shown.As(revealed.empty() ? GameSettings().MaskedRiderGetRandomReplacementSymbolId() : revealed);
    }
};

using MaskedRiderBaseGameLogicController = WithReveals<BaseRespinBaseGameLogicController>;
using MaskedRiderFreeGameLogicController = WithReveals<BaseRespinFreeGameLogicController>;

MACHINE(MaskedRider, MaskedRiderBaseGameLogicController, MaskedRiderFreeGameLogicController)

PLAIN_VIEW(MaskedRiderResultsRenderer, BaseRespinResultRenderer)
PLAIN_VIEW(MaskedRiderHyperBonusPopupView, BaseHyperBonusPopupView)

}
