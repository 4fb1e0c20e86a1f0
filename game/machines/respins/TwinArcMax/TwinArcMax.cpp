#include "engine/ui/graphics/CanvasGroup.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/TwinArcMax/TwinArcMaxSettings.h"
#include "game/machines/respins/twin/TwinGridMachineView.h"

namespace Com::Velquor::Corvane::TwinArcMax {

using TwinArcMaxSlotDataSTO = TwinGridSlotDataSTO;
MACHINE(TwinArcMax, TwinGridLogic<BaseRespinBaseGameLogicController>, TwinGridLogic<BaseRespinFreeGameLogicController>)

// Returns the id of the symbol that the free game's small window shows for `symbolId`. Pots and leprechauns look different there.
std::string InTheClouds(std::string_view symbolId) {
    const auto& settings = GameSettings();
    if (symbolId == settings.TwinArcMaxRespinSymbolId()) return settings.TwinArcMaxGoldPotTopSymbolId();
    if (symbolId == settings.TwinArcMaxLeprechaunSymbolId()) return settings.TwinArcMaxLeprechaunTopSymbolId();
    return std::string(symbolId);
}

class TwinArcMaxTopReelView : public TwinGridTopReelView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override {
        return Base::GetViewFromThePool(InTheClouds(symbolId), symbolIndex, forSymbolSwap);
    }

    FIELDS(TwinArcMaxTopReelView, TwinGridTopReelView)
};

COMPONENT(TwinArcMaxTopReelView)

class TwinArcMaxIndependentReelView : public StopCellView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override {
        return Base::GetViewFromThePool(ExtraGrid() < 0 ? std::string(symbolId) : InTheClouds(symbolId), symbolIndex, forSymbolSwap);
    }

    FIELDS(TwinArcMaxIndependentReelView, StopCellView)
};

COMPONENT(TwinArcMaxIndependentReelView)

// Shows the small window at the start of a free game: the large logo fades out, the two clouds that hide the window move apart, and the
// machine, `stage`, moves aside.
class TwinArcMaxTopMachineTransitionView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return cloudTranslateAmount > 0 && Base::IsValidComponent(); }

    void RevealTopMachine(Delegate<void()> onComplete, bool instant = false) {
        sequenceHandler.Restart();
        FadeLogo(0, instant);
        MoveClouds(cloudTranslateAmount, instant);
        Finish(std::move(onComplete), instant);
    }

    void HideTopMachine() {
        sequenceHandler.Restart();
        MoveClouds(0, true);
        FadeLogo(1, true);
    }

private:
    static constexpr float BIG_LOGO_FADE_DUR = 0.5f, CLOUD_TRANSITION_DUR = 1.5f;

    void FadeLogo(float alpha, bool instant) {
        if (instant) bigLogoCanvasGroup->SetAlpha(alpha);
        else sequenceHandler.Append(Tween::Fade(bigLogoCanvasGroup, alpha, BIG_LOGO_FADE_DUR));
    }

    void MoveClouds(float distance, bool instant) {
        const auto show = [this](float x) {
            leftCloud->SetAnchoredPosition({-x, leftCloud->AnchoredPosition().y});
            rightCloud->SetAnchoredPosition({x, rightCloud->AnchoredPosition().y});
            stage->SetAnchoredPosition({stageShift * x / cloudTranslateAmount, stage->AnchoredPosition().y});
        };
        if (instant) show(distance);
        else sequenceHandler.Append(Tween::Value(cloudTranslateAmount - distance, distance, CLOUD_TRANSITION_DUR, {this, show}));
    }

    void Finish(Delegate<void()> onComplete, bool instant) {
        if (instant) onComplete();
        else sequenceHandler.AppendCallback(std::move(onComplete));
    }

    TweenStepSequencer sequenceHandler;

    Ref<CanvasGroup> bigLogoCanvasGroup;
    Ref<SceneObject> leftCloud, rightCloud, stage;
    float cloudTranslateAmount = 0, stageShift = 0;

    FIELDS(TwinArcMaxTopMachineTransitionView, BaseViewComponent, bigLogoCanvasGroup, leftCloud, rightCloud, stage, cloudTranslateAmount,
           stageShift)
};

COMPONENT(TwinArcMaxTopMachineTransitionView)

// Pots of gold are the respin symbols. They are held on a large grid, and in free games also on a small one among the clouds.
class TwinArcMaxMachineView : public TwinGridMachineView {
public:
    const Ref<TwinArcMaxTopMachineTransitionView>& TopMachineTransitionView() const { return topMachineTransitionView; }

    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        if (!IsInFreeGame()) topMachineTransitionView->HideTopMachine();
        else if (IsResuming()) topMachineTransitionView->RevealTopMachine({}, true);
    }

    // Activates the small grid, which is played only in free games. Two clouds hide it until the free game's opening message moves them
    // apart.
    void StartFreeGameSequence() override {
        topMachine->SetActive(true);
        Base::StartFreeGameSequence();
    }

protected:
    // A resumed free game begins with random symbols on all reels, as the last result of the small ones isn't restored.
    void SetReelDisplayedSymbolOnResume(const Ptr<BaseSlotDataSTO>& record, Ref<BaseReelView> reel, int index) override {
        Base::SetReelDisplayedSymbolOnResume(record, std::move(reel), IsInFreeGame() ? -1 : index);
    }

    std::string ExtraAnalyticsText() const override {
        const std::int64_t multiplier = Record()->HyperBonusMultiplier;
        return multiplier > 1 ? Format(GameSettings().TwinArcMaxMaxAnalyticsExtraParam(), multiplier) : "";
    }

private:
    Ref<TwinArcMaxTopMachineTransitionView> topMachineTransitionView;

    FIELDS(TwinArcMaxMachineView, TwinGridMachineView, topMachineTransitionView)
};

COMPONENT(TwinArcMaxMachineView)

// The message before the free game. First, clouds move apart and show a second, smaller set of reels above the others.
class TwinArcMaxFreeIntroSequence : public BaseFreeGameIntroSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        SetOwnerMachineView(owner);
        Cast<TwinArcMaxMachineView>(owner)->TopMachineTransitionView()->RevealTopMachine(
            {this, [this, owner, spins] { Base::StartSequence(owner, spins); }});
    }

    FIELDS(TwinArcMaxFreeIntroSequence, BaseFreeGameIntroSequenceView)
};

COMPONENT(TwinArcMaxFreeIntroSequence)

// Adds up the coins' values after the respins. The effect that carries a value to the sum plays again when it arrives.
class TwinArcMaxRespinCompleteSequence : public TwinGridRespinCompleteSequence {
protected:
    void OnCollectionAnimationComplete() override {
        if (const auto& effect = RespinMachineView->CollectionFxAnimator()) effect->SetTrigger("Collect");
        Base::OnCollectionAnimationComplete();
    }

    FIELDS(TwinArcMaxRespinCompleteSequence, TwinGridRespinCompleteSequence)
};

COMPONENT(TwinArcMaxRespinCompleteSequence)

}
