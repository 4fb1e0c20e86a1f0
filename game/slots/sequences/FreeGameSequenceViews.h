#pragma once

#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

// A message that takes the machine's place while the screen changes between the base game and the free game.
class BaseModeChangeSequenceView : public BaseSlotGameUISequenceView {
protected:
    // In seconds from the start of their step.
    virtual float MessageAnimatorCallbackDuration() const { return 1.0f; }
    virtual float MessageAnimationCompleteDuration() const { return 1.5f; }
    virtual float FinishShowMachineDuration() const { return 0.5f; }
    virtual float FinishAnimationCompleteDuration() const { return 1.0f; }
    virtual bool ShouldTriggerNextStateOnFinish() const { return false; }

    Rows ModeChangeRows(const std::string& homeViewTrigger, const Ref<Animator>& message);

    Ref<Animator> homeViewAnimator;
    Ref<Animator> baseMachineAnimator;

    FIELDS(BaseModeChangeSequenceView, BaseSlotGameUISequenceView, homeViewAnimator, baseMachineAnimator)
};

// Announces the free spins.
class BaseFreeGameIntroSequenceView : public BaseModeChangeSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override;

protected:
    virtual std::string IntroLoopSoundId() const { return {}; }
    virtual void ExecuteMessageStepAdditionalLogic() {}
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override;

    Ref<Label> spinsText;
    Ref<Animator> freeIntroAnimator;

    FIELDS(BaseFreeGameIntroSequenceView, BaseModeChangeSequenceView, spinsText, freeIntroAnimator)
};

// Tells what the free spins have won.
class BaseFreeGameOutroSequenceView : public BaseModeChangeSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) override;

protected:
    virtual std::string OutroLoopSoundId() const { return {}; }
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override;

    Ref<Label> winningsText;
    Ref<Animator> freeOutroAnimator;

    FIELDS(BaseFreeGameOutroSequenceView, BaseModeChangeSequenceView, winningsText, freeOutroAnimator)
};

// Announces extra spins, and always ends by itself: it needs no next button.
class BaseFreeGameAdditionalSequenceView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override;

protected:
    void OnComponentReady() override;

    virtual float MessageAnimatorCallbackDuration() const { return 1.5f; }
    virtual float MessageAnimationCompleteDuration() const { return 2.0f; }
    virtual std::string ExtraSpinAudioId() const { return {}; }
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override;

    Ref<Label> spinsText;
    Ref<Label> spinsLabelText;
    Ref<Animator> additionalSpinsAnimator;
    Ref<BaseSkeletonAnimationControllerComponent> skeletonController;

    OPTIONAL(nextButton, skeletonController)
    FIELDS(BaseFreeGameAdditionalSequenceView, BaseSlotGameUISequenceView, spinsText, spinsLabelText, additionalSpinsAnimator,
           skeletonController)
};

// Announces free, bonus or extra games over the machine. The clips of its message report their ends.
class BaseFreeGamesSequenceView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t games) override;
    std::string CurrentStepString() const { return std::string(NameOf(CurrentStep())); }

protected:
    void OnComponentReady() override;

    virtual std::string IntroLoopSoundId() const;
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override;

    Ref<Label> gamesNumberText;
    Ref<Animator> messageAnimator;
    bool additionalGamesSequence = false;

    FIELDS(BaseFreeGamesSequenceView, BaseSlotGameUISequenceView, gamesNumberText, messageAnimator, additionalGamesSequence)
};

// Closes a feature over the machine, with its winnings if there are any. The clips of its messages report their ends.
class BaseFreeGamesCompleteView : public BaseSlotGameUISequenceView {
public:
    enum class Step { Start, Results, Finish };

    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) override;

protected:
    void OnComponentReady() override;

    virtual std::string FreeGameOutroLoopSoundId() const;
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override;

    std::int64_t currentWinnings = 0;
    Ref<Label> numberText;
    Ref<Animator> youHaveWonAnimator;
    Ref<Animator> freeGamesCompleteAnimator;

    FIELDS(BaseFreeGamesCompleteView, BaseSlotGameUISequenceView, numberText, youHaveWonAnimator, freeGamesCompleteAnimator)
};

}
