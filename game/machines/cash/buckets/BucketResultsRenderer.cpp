#include "framework/core/extensions/MiscUtils.h"
#include "game/machines/cash/buckets/BucketMachineView.h"
#include "game/machines/kit/PaidJackpots.h"

namespace Com::Velquor::Corvane {

namespace {

// The jackpots that this spin has paid. In the base game, only a reel that is full of money pays its jackpots. At the end of the free game,
// all reels do.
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

    // Whether the free game's last message celebrates this win, so that no coin shower is needed. A win with jackpots always gets its
    // shower, as only that can name them.
    bool IsToldNext() const override {
        const auto machine = Cast<BucketMachineView>(parentMachineView);
        return machine->IsInFreeGame() && machine->CollectedWinnings() > 0 && !machine->HasJackpotWins() &&
               JackpotsPaidBy(*machine).IsEmpty();
    }

    // The win meter takes only one second to count, while the coins in the top bar take the whole `duration`.
    void TweenWinningsText(float duration) override {
        Base::TweenWinningsText(duration);
        WinMeter().CountTo(AccumulatedWinnings(), 1, {this, [this] { OnWinsTextTweenCompleted(); }});
    }

    FIELDS(BucketResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(BucketResultsRenderer)

}
