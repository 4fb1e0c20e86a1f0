#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleMachineView.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSettings.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"
#include "game/slots/respins/RespinSequenceViews.h"

namespace Com::Velquor::Corvane::PalmIsle {

class PalmIsleBaseGameLogicController : public HoldSpinLogic<BaseRespinBaseGameLogicController> {
public:
    using HoldSpinLogic::HoldSpinLogic;

    List<std::string> HeldSymbolIds() const override { return {GameSettings().PalmIsleCashOrbSymbolId()}; }

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<PalmIsleSlotDataSTO>();
        if (!data) return HoldSpinLogic::ExtraAnalyticsParam();
        if (data->IsCashMultiplied()) return Format("{0}X", data->CashMultiplier);
        const bool isPaid = data->IsRespin && data->TotalAdditionalPay >= 1;
        if (isPaid && data->CashOrbInfo.Count() >= 15) return Format("3 Extra spins, {0}X ", data->CashSpinsLevel);
        if (isPaid || data->ShouldStartWheel()) return Format("lvl_{0} = {1}", data->CashSpinsLevel, data->TotalNumberOfRespins);
        return HoldSpinLogic::ExtraAnalyticsParam();
    }
};

MACHINE(PalmIsle, PalmIsleBaseGameLogicController, BaseFreeGameLogicController)

// A reel on which the orbs that will land are animated from the moment they roll into view.
class PalmIsleReelView : public BaseRespinReelView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override {
        const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
        const auto orb = Cast<BaseRespinReelSymbolView>(view);
        if (orb && !orb->GetDisplayedRespinSymbolValue().empty()) orb->ToggleAnimation(true);
        return view;
    }

    FIELDS(PalmIsleReelView, BaseRespinReelView)
};

// A cell of the respin grid. It doesn't turn while it holds an orb. But once orbs fill the grid, they are paid, and all cells turn again.
class PalmIsleIndependentReelView : public BaseRespinIndependentReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        if (!Cast<PalmIsleMachineView>(RespinMachineView)->IsGridFull())
            return Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
        BaseRespinReelView::Spin(result, RespinMachineView->RespinSet(col), extendTimeByMS, stopSoundId);
    }

    FIELDS(PalmIsleIndependentReelView, BaseRespinIndependentReelView)
};

class PalmIsleRespinCompleteSequenceView : public BaseRespinCompletedSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Add({Step::Message, At(0.5), {this, [this] { Machine()->BringReelsBack(); }}});
        return rows;
    }

    void StartCollectionSequence() override { Start(Collect()); }

    void ExecuteMessageStepLogic() override {
        Base::ExecuteMessageStepLogic();
        homeAnimator->SetTrigger("TriggerBaseGame");
        Machine()->KeepMachineBehind(true);
    }

    void ExecuteFinishStepLogic() override {
        Music(GameSettings().PalmIsleFeaturesOutroSoundId())();
        homeAnimator->SetTrigger("Next");
        Base::ExecuteFinishStepLogic();
    }

private:
    Ref<PalmIsleMachineView> Machine() const { return Cast<PalmIsleMachineView>(OwnerMachineView()); }

    Routine Collect() {
        const auto machine = Machine();
        Routine collection = machine->CollectOrbReels(0.25f);
        co_await collection;
        Answer<> counted;
        machine->ResultsRenderer()->Bring(machine->TotalAdditionalPay(), machine->PrizeCountSeconds, counted);
        co_await counted;
        NextStep();
    }

    FIELDS(PalmIsleRespinCompleteSequenceView, BaseRespinCompletedSequenceView)
};

// Sells the machine's features. Bought cash spins are recorded in analytics as a game of their own.
class PalmIsleHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    void DescribePurchase(std::string& gameId, int& spins) const override {
        const int cashSpins = machineView->Data<PalmIsleSlotDataSTO>()->NumberOfRespins;
        if (cashSpins < 1) return;
        gameId += "_RESPIN";
        spins = cashSpins;
    }

    FIELDS(PalmIsleHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(PalmIsleReelView)
COMPONENT(PalmIsleIndependentReelView)
COMPONENT(PalmIsleRespinCompleteSequenceView)
COMPONENT(PalmIsleHyperBonusPopupView)

}
