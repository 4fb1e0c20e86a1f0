#include "framework/core/extensions/MiscUtils.h"
#include "game/machines/cash/buckets/BucketMachineView.h"
#include "game/machines/kit/PaidJackpots.h"

namespace Com::Velquor::Corvane {

namespace {

// The jackpots that this spin has paid. Full reels pay at once, and the free game's at its end.
List<PaidJackpot> JackpotsPaidBy(const BucketMachineView& machine) {
    if (machine.CollectedWinnings() == 0) return {};
    const BucketReels reels(*machine.ActiveController());
    List<PaidJackpot> paid;
    for (int col = 0; col < BucketMachineView::Buckets; ++col)
        if (machine.IsInFreeGame() || reels.IsFull(col))
            for (const auto& value : reels[col].TransferSymbolsList)
                if (value && !value->Jackpot.empty()) paid.Add({MiscUtils::TryParseEnum<JackpotTypeEnum>(value->Jackpot), value->Value});
    return paid;
}

class BucketShowerController : public PaidJackpotsShowerController {
public:
    using PaidJackpotsShowerController::PaidJackpotsShowerController;

protected:
    List<PaidJackpot> PaidJackpots() const override { return JackpotsPaidBy(*Cast<BucketMachineView>(homeView->SlotMachineView())); }
};

}

class BucketResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override {
        return Create<BucketShowerController>(parentMachineView->OwnerHomeView(), Ref<BaseSlotSymbolsResultRenderer>(this));
    }

    // What the free game pays at its end is celebrated by its last message. Only a shower can name jackpots.
    bool IsToldNext() const override {
        const auto machine = Cast<BucketMachineView>(parentMachineView);
        return machine->IsInFreeGame() && machine->CollectedWinnings() > 0 && !machine->HasJackpotWins() &&
               JackpotsPaidBy(*machine).IsEmpty();
    }

    // The top bar's coins take the win tune's time, the win box only a second.
    void TweenWinningsText(float duration) override {
        Base::TweenWinningsText(duration);
        WinMeter().CountTo(AccumulatedWinnings(), 1, {this, [this] { OnWinsTextTweenCompleted(); }});
    }

    FIELDS(BucketResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(BucketResultsRenderer)

}
