// The machine's rules and its small views.
#include "framework/core/config/ConfigTable.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/MaskedRider/MaskedRiderViews.h"

namespace Com::Velquor::Corvane {

std::string Backend::MaskedRiderSlotDataSTO::GetCurrentRevealSymbolIdIfApplicable(std::string_view symbolId) const {
    const auto& settings = GameSettings();
    const std::string shown(symbolId == settings.MaskedRiderReveal1SymbolId()   ? Reveal1SymbolId
                            : symbolId == settings.MaskedRiderReveal2SymbolId() ? Reveal2SymbolId
                                                                                : symbolId);
    return shown.empty() ? settings.MaskedRiderGetRandomReplacementSymbolId() : shown;
}

// The client only carries this table along.
struct MaskedRiderRespinMultiplierWeightVO : BaseValueObject {
    int Index = 0;

    FIELDS(MaskedRiderRespinMultiplierWeightVO, BaseValueObject, Index)
};
CONFIG_TABLE(MaskedRiderRespinMultiplierWeights, MaskedRiderRespinMultiplierWeightVO)

}

namespace Com::Velquor::Corvane::MaskedRider {

template <class Mode> class WithGrid : public Mode {
public:
    using Mode::Mode;
    int FixedNumberOfRows() const override { return 3; }
    int FixedRespinSymbolIndex() const override { return 13; }
    std::string RespinSymbolId() const override { return GameSettings().MaskedRiderRespinSymbolId(); }
};

using MaskedRiderBaseGameLogicController = WithGrid<BaseRespinBaseGameLogicController>;

// In the free game a reveal symbol counts as what it shows.
class MaskedRiderFreeGameLogicController : public WithGrid<BaseRespinFreeGameLogicController> {
public:
    using WithGrid::WithGrid;

    Ptr<BaseSlotSymbol> GetCurrentResultSymbol(int col, int row, bool forScatters = false) const override {
        const Ptr<BaseSlotSymbol> symbol = WithGrid::GetCurrentResultSymbol(col, row, forScatters);
        return symbol ? GetSlotSymbolFromSymbolVOId(Data<MaskedRiderSlotDataSTO>()->GetCurrentRevealSymbolIdIfApplicable(symbol->Id()))
                      : nullptr;
    }
};

MACHINE(MaskedRider, MaskedRiderBaseGameLogicController, MaskedRiderFreeGameLogicController)

// Draws reveal symbols as what they show, and lets no coin leave with the value it has been paid for.
class MaskedRiderReelView : public BaseRespinReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        for (const auto& view : currentResultSymbols) Cast<BaseRespinReelSymbolView>(view)->SetDisplayedRespinSymbolValue("");
        Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    }

    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override {
        const auto data = OwnerMachineView()->Data<MaskedRiderSlotDataSTO>();
        return Base::GetViewFromThePool(data ? data->GetCurrentRevealSymbolIdIfApplicable(symbolId) : std::string(symbolId), symbolIndex,
                                        forSymbolSwap);
    }

    FIELDS(MaskedRiderReelView, BaseRespinReelView)
};

COMPONENT(MaskedRiderReelView)

PLAIN_VIEW(MaskedRiderResultsRenderer, BaseRespinResultRenderer)
PLAIN_VIEW(MaskedRiderHyperBonusPopupView, BaseHyperBonusPopupView)

}
