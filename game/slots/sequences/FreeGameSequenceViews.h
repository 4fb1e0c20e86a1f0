#pragma once

#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

// A message between the base game and the free game. The StageVeil closes, the scene behind it changes, and the message appears. When the
// message is closed, the veil rises.
class BaseModeChangeSequenceView : public BaseSlotGameUISequenceView {
protected:
    virtual float MessageAnimatorCallbackDuration() const { return messageTime; }
    virtual float FinishAnimationCompleteDuration() const { return doneTime; }

    std::string OpeningSoundId() const;
    Rows ModeChangeRows(const std::string& homeViewTrigger, const Ref<Animator>& message);

    Ref<Animator> homeViewAnimator;

private:
    // Seconds from the start until the message appears, and from the tap that closes it until the sequence is done.
    float messageTime = 0.8f, doneTime = 0.5f;
    // `soundSetting` is the name of the setting that holds the id of the sound. Without such a setting, `soundId` is played.
    std::string soundSetting, soundId;

    FIELDS(BaseModeChangeSequenceView, BaseSlotGameUISequenceView, homeViewAnimator, messageTime, doneTime, soundSetting, soundId)
};

class BaseFreeGameIntroSequenceView : public BaseModeChangeSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override;

protected:
    virtual std::string IntroLoopSoundId() const { return OpeningSoundId(); }
    virtual void ExecuteMessageStepAdditionalLogic() {}
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override;

    Ref<Label> spinsText;
    Ref<Animator> freeIntroAnimator;

    FIELDS(BaseFreeGameIntroSequenceView, BaseModeChangeSequenceView, spinsText, freeIntroAnimator)
};

// The message after the free spins, with what they have won.
class BaseFreeGameOutroSequenceView : public BaseModeChangeSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) override;

protected:
    virtual std::string OutroLoopSoundId() const { return OpeningSoundId(); }
    // The trigger with which `homeViewAnimator` changes the screen to the game that comes next, usually the base game.
    virtual std::string NextModeTrigger() const { return "TriggerBaseGame"; }
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override;

    Ref<Label> winningsText;
    Ref<Animator> freeOutroAnimator;
    List<Ref<SceneObject>> popupWithScore;
    Ref<SceneObject> popupWithoutScore;

    FIELDS(BaseFreeGameOutroSequenceView, BaseModeChangeSequenceView, winningsText, freeOutroAnimator, popupWithScore, popupWithoutScore)
};

// The message that announces extra spins. It always closes by itself, so `nextButton` is optional.
class BaseFreeGameAdditionalSequenceView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override;

protected:
    void OnComponentReady() override;

    virtual float MessageAnimatorCallbackDuration() const { return hideTime; }
    virtual float MessageAnimationCompleteDuration() const { return doneTime; }
    virtual std::string ExtraSpinAudioId() const;
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override;

    Ref<Label> spinsText;
    Ref<Label> spinsLabelText;
    Ref<Animator> additionalSpinsAnimator;
    Ref<BaseSkeletonAnimationControllerComponent> skeletonController;
    // Seconds from the start until the message begins to disappear, and until it is gone.
    float hideTime = 1.5f, doneTime = 2;
    // Whether the player can close the message with the next button. If he doesn't, it closes after ShortAutoDismissMS, and not at
    // `hideTime`.
    bool canBePassed = false;
    // The setting that names the message's sound, such as "KittyCrownExtraSpinsAudioId". Without it, there is no sound.
    std::string soundSetting;
    std::string oneSpinKey = "ExtraSpin", manySpinsKey = "ExtraSpins";

    OPTIONAL(nextButton, skeletonController)
    FIELDS(BaseFreeGameAdditionalSequenceView, BaseSlotGameUISequenceView, spinsText, spinsLabelText, additionalSpinsAnimator,
           skeletonController, hideTime, doneTime, canBePassed, soundSetting, oneSpinKey, manySpinsKey)
};

// The message that the player has won free, bonus or extra games. Its animations must call AnimationComplete when they end, as the next
// step waits for that.
class BaseFreeGamesSequenceView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t games) override;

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

// The messages at the end of a free game: that it is over, and what it has won, if anything.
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
