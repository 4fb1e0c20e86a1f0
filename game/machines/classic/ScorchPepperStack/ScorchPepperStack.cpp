#include "engine/animation/Skeleton.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/ScorchPepperStack/ScorchPepperStackSettings.h"
#include "game/machines/classic/ScorchPepperStack/ScorchPepperStackSlotDataSTO.h"
#include "game/slots/blocks/Windows.h"

namespace Com::Velquor::Corvane::ScorchPepperStack {

// Pays the wins of four windows. Replaces the red and yellow sevens on the strips by the seven that the reply names.
class ScorchPepperStackBaseGameLogicController : public WithWindows<BaseGameLogicController> {
public:
    using WithWindows::WithWindows;

protected:
    void Replace(Shown& shown) const override {
        if (shown.IsForScatters()) return;
        shown.Symbols({OwnSetting("RedSevenSymbolId"), OwnSetting("YellowSevenSymbolId")},
                      Data<ScorchPepperStackSlotDataSTO>()->SevenSymbolId);
    }
};

MACHINE(ScorchPepperStack, ScorchPepperStackBaseGameLogicController)

// Announces a jackpot as soon as the reels have stopped. The win meter counts it only after this message.
class ScorchPepperStackJackpotSequence : public BaseSlotGameUISequenceView {
public:
    void Announce(Ref<BaseSlotsMachineView> owner, Delegate<void()> onFinish) {
        endSpin = std::move(onFinish);
        StartSequence(std::move(owner));
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        const std::string sound = OwnerMachineView()->OwnSetting("JackpotWinSoundId");
        return {{Step::Message, At(0), Play(sound)},
                {Step::Message, At(1), Visible(jackpotSequenceAnimator, true)},
                {Step::Message, At(1), OpenButton()},
                {Step::Message, At(4), Next()},
                {Step::Finish, At(0), Visible(jackpotSequenceAnimator, false)},
                {Step::Finish, At(0), {this, [sound] { AudioUtils::StopAudioClip(sound); }}},
                {Step::Finish, At(0), endSpin},
                {Step::Finish, At(1.5), Done()}};
    }
    // Does nothing, as the timetable has already called `endSpin`.
    void ExecuteOnSequenceCompleteLogic() override {}

private:
    Delegate<void()> endSpin;

    Ref<Animator> jackpotSequenceAnimator;

    FIELDS(ScorchPepperStackJackpotSequence, BaseSlotGameUISequenceView, jackpotSequenceAnimator)
};

// The machine has four sets of reels. A cook beside them cheers when the player wins, and each of the three jackpots has its own popup.
class ScorchPepperStackMachineView : public WindowsMachineView {
public:
    bool IsValidComponent() override { return additionalReelParents.Count() == 3 && Base::IsValidComponent(); }

    // Does nothing, as the jackpot's popup must open first. `PreOnAllReelsStopped` dispatches the event after that.
    void DispatchJackpotWonEvent() override {}

    void PreOnAllReelsStopped() override {
        if (HasWin()) spinAnimation->Play("Win", {}, {}, true);
        const auto popup = HasJackpotWins() ? JackpotSequence() : nullptr;
        if (popup) {
            LightPeppers();
            popup->Announce(this, Hold("the jackpot popup", {this, [this] { BaseSlotsMachineView::PreOnAllReelsStopped(); }}));
        }
        if (HasJackpotWins()) Base::DispatchJackpotWonEvent();
        if (!popup) Base::PreOnAllReelsStopped();
    }

protected:
    void SetMachineState(MachineStates state) override {
        Base::SetMachineState(state);
        if (state != MachineStates::Win && spinAnimation->GetAnimationState()->AnimationName() != "Idle_1")
            spinAnimation->Play("Idle_1", {}, {}, true);
    }

private:
    // Called before the jackpot's popup. Highlights only the wins that pay most, which are lines with three peppers. The others follow
    // after the popup.
    void LightPeppers() {
        const SlotPayResults wins = CurrentPayResultsList();
        const auto pay = [](const Ptr<SlotPayResult>& win) { return win->PayEntryVO ? win->PayEntryVO->RewardAmount1 : 0; };
        const std::int64_t highest = wins.IsEmpty() ? 0 : std::ranges::max(wins.Select(pay));
        SetCurrentPayResultsList(wins.Where([&](const Ptr<SlotPayResult>& win) { return pay(win) == highest; }));
        ResultsRenderer()->HighlightAllWinningSymbols(false);
        SetCurrentPayResultsList(wins);
        for (const int window : SpunWindows())
            for (const auto& reel : ReelsOf(window)) reel->DimOtherSymbols();
    }

    Ref<ScorchPepperStackJackpotSequence> JackpotSequence() const {
        switch (const int size = Data<ScorchPepperStackSlotDataSTO>()->JPType) {
        case 3: return jackpotSequence3x3;
        case 4: return jackpotSequence4x4;
        case 5: return jackpotSequence5x5;
        default: GameEngine::LogError("[{0}] has no popup for a jackpot of size {1}", Title(), size); return {};
        }
    }

    Ref<ScorchPepperStackJackpotSequence> jackpotSequence3x3, jackpotSequence4x4, jackpotSequence5x5;
    Ref<Skeleton4AnimationControllerComponent> spinAnimation;

    FIELDS(ScorchPepperStackMachineView, WindowsMachineView, jackpotSequence3x3, jackpotSequence4x4, jackpotSequence5x5, spinAnimation)
};

COMPONENT(ScorchPepperStackJackpotSequence)
COMPONENT(ScorchPepperStackMachineView)

}
