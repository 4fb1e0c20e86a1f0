#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/kit/WildInfoVO.h"
#include "game/machines/wheels/HarlequinDial/HarlequinDialSettings.h"
#include "game/machines/wheels/WheelSteps.h"
#include "game/machines/wheels/dials/DialMachineView.h"

namespace Com::Velquor::Corvane::HarlequinDial {

PLAIN_ROW(HarlequinDialWedgeInfoVO, CreditWedgeInfoVO)
PLAIN_ROW(HarlequinDialWildInfoVO, WildInfoVO)
PLAIN_ROW(HarlequinDialSymbolInfoVO, BaseValueObject)
CONFIG_TABLE(HarlequinDialWedgesInfo, HarlequinDialWedgeInfoVO)
CONFIG_TABLE(HarlequinDialWildsInfo, HarlequinDialWildInfoVO)
CONFIG_TABLE(HarlequinDialSymbolsInfo, HarlequinDialSymbolInfoVO)

using HarlequinDialSlotDataSTO = DialSlotDataSTO;
MACHINE(HarlequinDial)

// The wheel, with a harlequin beside it, who tumbles while the wheel turns and laughs when it stops.
class HarlequinDialWheelView : public CreditWheelView {
public:
    void DoSpinSequence(const std::string& wedgeId, Delegate<void()> done) override {
        ShowLaughter(false);
        Base::DoSpinSequence(wedgeId, {this, [this, wedgeId, done] {
                                           ShowLaughter(true);
                                           PlayStopSound(wedgeId);
                                           done();
                                       }});
    }

private:
    void ShowLaughter(bool isLaughing) {
        spinningHarlequin->SetActive(!isLaughing);
        laughingHarlequin->SetActive(isLaughing);
    }

    Ref<SceneObject> spinningHarlequin, laughingHarlequin;

    FIELDS(HarlequinDialWheelView, CreditWheelView, spinningHarlequin, laughingHarlequin)
};

// The message that the spin has won a turn of the wheel.
class HarlequinDialWheelSequenceView : public BaseSlotGameUISequenceView {
public:
    void StartSequence(Ref<BaseSlotsMachineView> owner) override {
        Base::StartSequence(std::move(owner));
        Begin();
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        messageAnimator->OwnerSceneObject().SetActive(false);
    }

    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Active(messageAnimator, true)},
                {Step::Message, AfterAnimation(), Ready()},
                {Step::Finish, At(0), Trigger(messageAnimator, "Dismiss")},
                {Step::Finish, AfterAnimation(), Active(messageAnimator, false)},
                {Step::Finish, Then(0), Done()}};
    }

    void ExecuteOnSequenceCompleteLogic() override;

private:
    Ref<Animator> messageAnimator;

    FIELDS(HarlequinDialWheelSequenceView, BaseSlotGameUISequenceView, messageAnimator)
};

// Three reels with lights, and a wheel. If the wheel is won, it turns before the spin's win is counted.
class HarlequinDialMachineView : public DialMachineView {
public:
    bool IsValidComponent() override { return reelLightControllers.Count() == 3 && Base::IsValidComponent(); }

    void OnPopulate() override {
        Base::OnPopulate();
        wheelView->Populate(this, CreditWheelView::RowsOf(GameEngine::GetVOList<HarlequinDialWedgeInfoVO>()));
    }

    void PlayReelStopSound(Ref<BaseReelView> reel, const std::string& overrideStopSoundId) override {
        if (const auto light = reelLightControllers.At(reel->ReelNumber()); light && !overrideStopSoundId.empty()) light->Play("Attention");
        Base::PlayReelStopSound(reel, overrideStopSoundId);
    }

    void OnAllReelsStopped() override {
        if (LastSpinHasWinnings())
            for (const auto& light : reelLightControllers) light->Play("SymbolWin");
        if (wonWheelSpin) frameLightController->Play();
        Base::OnAllReelsStopped();
    }

    void OnWheelSequenceComplete() {
        wheelView->Open();
        wheelView->ShowPrizes();
        wheelView->DoSpinSequence(WonWedgeId(), {this, &HarlequinDialMachineView::PresentPrize});
    }

protected:
    void ShowWheel() override { wheelSequenceView->StartSequence(this); }

private:
    void PresentPrize() {
        if (wheelView->IsJackpot(WonWedgeId()))
            return void(CallAfter(JackpotLookSeconds, {this, &HarlequinDialMachineView::OnWheelStopped}));
        const float seconds = GameSettings().HarlequinDialWinAnimationTime();
        wheelView->Praise(Data()->AllWinnings());
        wheelView->DoRewardSequence(Data()->TotalAdditionalPay, seconds);
        ResultsRenderer()->SetWinsTextTo(Data()->TotalAdditionalPay, int(seconds * 1000));
        StatsView()->AnimateCurrencyById(ActiveController()->CurrencyId(), seconds, Data()->TotalAdditionalPay);
        CallAfter(seconds + WheelCloseSeconds, {this, &HarlequinDialMachineView::CollectCredits});
    }

    void CollectCredits() {
        CollectWin(*this, Data()->TotalAdditionalPay);
        OnWheelStopped();
    }

    Ref<HarlequinDialWheelSequenceView> wheelSequenceView;
    List<Ref<SkeletonAnimationControllerComponent>> reelLightControllers;
    Ref<SkeletonAnimationControllerComponent> frameLightController;

    FIELDS(HarlequinDialMachineView, DialMachineView, wheelSequenceView, reelLightControllers, frameLightController)
};

void HarlequinDialWheelSequenceView::ExecuteOnSequenceCompleteLogic() {
    Cast<HarlequinDialMachineView>(OwnerMachineView())->OnWheelSequenceComplete();
}

class HarlequinDialResultsRenderer : public DialResultsRenderer {
protected:
    void ExecuteMatchesWins() override {
        if (!IsWheelDue()) return Base::ExecuteMatchesWins();
        Machine().StartWheel(ForThisStep({this, [this] { Base::ExecuteMatchesWins(); }}));
    }

    FIELDS(HarlequinDialResultsRenderer, DialResultsRenderer)
};

COMPONENT(HarlequinDialWheelView)
COMPONENT(HarlequinDialWheelSequenceView)
COMPONENT(HarlequinDialMachineView)
COMPONENT(HarlequinDialResultsRenderer)

}
