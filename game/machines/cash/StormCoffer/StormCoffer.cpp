#include "engine/core/text/Text.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/StormCoffer/StormCofferMachineView.h"
#include "game/machines/cash/StormCoffer/StormCofferSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::StormCoffer {

// The free game has two levels, and each is won by its own scatter. The strips have only a placeholder for both. Replaces it by the scatter
// that the reply names.
template <class Mode> class StormCofferLogic : public Mode {
public:
    using Mode::Mode;

    // Tells analytics what the coffers have paid.
    std::string ExtraAnalyticsParam() const override {
        const auto& settings = GameSettings();
        const StormCofferSlotDataSTO& data = *Record();
        List<std::string> parts, coffers;
        if (IsFreeGame && data.CashMultiplier > 1)
            parts.Add(Format(settings.StormCofferCashMultipliersAnalyticsStr(), data.CashMultiplier));
        for (const auto& coffer : data.PayableCashRewards())
            coffers.Add(
                Format(settings.StormCofferCashRewardEntryAnalyticsStr(), coffer->Col, coffer->Row, data.Multiplied(coffer->CashReward)));
        if (!coffers.IsEmpty()) parts.Add(Format(settings.StormCofferCashRewardsAnalyticsStr(), Text::Join(coffers, ",")));
        return Text::Join(parts, "; ");
    }

protected:
    void Replace(Shown& shown) const override {
        const auto& settings = GameSettings();
        const auto data = Record();
        std::string id = data ? data->ScatterSymbolId : "";
        if (id.empty() && shown.IsDrawn())
            id =
                IsFreeGame && data && data->IsLvl2FGTriggered ? settings.StormCofferBonus2SymbolId() : settings.StormCofferBonus1SymbolId();
        shown.Symbol(settings.StormCofferBonusSymbolId(), id);
    }

private:
    static constexpr bool IsFreeGame = std::is_same_v<Mode, BaseFreeGameLogicController>;

    Ptr<const StormCofferSlotDataSTO> Record() const { return this->template Data<StormCofferSlotDataSTO>(); }
};

using StormCofferBaseGameLogicController = StormCofferLogic<BaseGameLogicController>;
using StormCofferFreeGameLogicController = StormCofferLogic<BaseFreeGameLogicController>;

MACHINE(StormCoffer, StormCofferBaseGameLogicController, StormCofferFreeGameLogicController)

// The message before the free game, which has two levels. Shows the scatter and the picture of the level that was won.
class StormCofferFreeIntroSequence : public BaseFreeGameIntroSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        const char* skin = owner->Data<StormCofferSlotDataSTO>()->IsLvl2FGTriggered ? "bn_2" : "bn_1";
        bonusSymbolSkeleton->SetSkin(skin);
        bonusMachineImageSkeleton->SetSkin(skin);
        Base::StartSequence(std::move(owner), spins);
    }

private:
    Ref<Skeleton4AnimationControllerComponent> bonusSymbolSkeleton, bonusMachineImageSkeleton;

    FIELDS(StormCofferFreeIntroSequence, BaseFreeGameIntroSequenceView, bonusSymbolSkeleton, bonusMachineImageSkeleton)
};

COMPONENT(StormCofferFreeIntroSequence)

}
