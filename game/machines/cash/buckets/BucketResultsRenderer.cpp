#include "framework/core/extensions/MiscUtils.h"
#include "game/machines/cash/buckets/BucketMachineView.h"
#include "game/machines/kit/PaidJackpots.h"

namespace Com::Velquor::Corvane {

namespace {

// The jackpots among the money that is being collected in the base game, where only a reel that is full of money pays them. The wins that
// are counted after the collection bring no jackpot.
List<PaidJackpot> CollectedJackpots(const BucketMachineView& machine) {
    if (!machine.IsCollecting()) return {};
    const BucketReels reels(*machine.ActiveController());
    List<PaidJackpot> paid;
    for (int col = 0; col < BucketMachineView::Buckets; ++col)
        if (reels.IsFull(col))
            for (const auto& value : reels[col].TransferSymbolsList)
                if (value && !value->Jackpot.empty()) paid.Add({MiscUtils::TryParseEnum<JackpotTypeEnum>(value->Jackpot), value->Value});
    return paid;
}

class BucketShowerController : public PaidJackpotsShowerController {
public:
    using PaidJackpotsShowerController::PaidJackpotsShowerController;

protected:
    List<PaidJackpot> PaidJackpots() const override { return CollectedJackpots(*Cast<BucketMachineView>(homeView->SlotMachineView())); }
};

}

class BucketResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override {
        return Create<BucketShowerController>(parentMachineView->OwnerHomeView(), Ref<BaseSlotSymbolsResultRenderer>(this));
    }

    // Whether the free game's last message celebrates this win, so that no coin shower is needed. Large words have named the jackpots among
    // the money as they landed.
    bool IsToldNext() const override {
        const BaseSlotsMachineView& machine = *parentMachineView;
        return machine.IsInFreeGame() && machine.FreeGameLogicController()->IsLastSpin() && !machine.HasJackpotWins();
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
