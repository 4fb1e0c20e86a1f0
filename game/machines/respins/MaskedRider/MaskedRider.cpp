#include "framework/core/config/ConfigTable.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/MaskedRider/MaskedRiderSettings.h"
#include "game/machines/respins/MaskedRider/MaskedRiderViews.h"

namespace Com::Velquor::Corvane::MaskedRider {

// This table is part of the configuration's format, but the game doesn't use it, and the content has no rows for it.
struct MaskedRiderRespinMultiplierWeightVO : BaseValueObject {
    int Index = 0;

    FIELDS(MaskedRiderRespinMultiplierWeightVO, BaseValueObject, Index)
};
CONFIG_TABLE(MaskedRiderRespinMultiplierWeights, MaskedRiderRespinMultiplierWeightVO)

// Replaces the strips' two placeholders, the reveal symbols, by the symbols that the reply names.
template <class Mode> class WithReveals : public Mode {
public:
    using Mode::Mode;

protected:
    // Replaces a placeholder by the symbol that the reply names for it. Only the free game's strips have placeholders. After a free game
    // they are still on the reels, so the base game replaces them too, but only in what is drawn.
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
