#pragma once
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

// The messages of play-or-keep machines. Their fields for sounds and music, such as `enterSound`, are names of settings, without the
// machine's title. If the machine lacks a setting, there is no sound.
namespace Com::Velquor::Corvane {

// If the player plays the bonus game, `Prompt` is followed by `Intro` and `Finish`; if he keeps on collecting, by `Cancel`.
ENUM(BonusIntroStep, Start, Prompt, Intro, Finish, Cancel)

// Lets the player choose between the bonus game that he has reached and collecting for the next one. At the highest tier, the bonus game
// starts without a choice.
class PlayOrKeepIntroView : public BaseSlotGameUISequenceView {
public:
    using Step = BonusIntroStep;

    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t numberOfSpins) override;

protected:
    void OnComponentReady() override;
    Rows CreateTimetable() override;
    void NextStep() override;
    void SequenceComplete() override;
    void ExecuteOnSequenceCompleteLogic() override;
    Ref<PlayOrKeepMachineView> Machine() const { return Cast<PlayOrKeepMachineView>(OwnerMachineView()); }

private:
    void OnPlayNowButtonClick();
    void OnCollectMoreButtonClick();
    void LogGameFeatureSelection() const;

    bool continueToBonus = true;

    Ref<Button> playNowButton, collectMoreButton;
    Ref<Label> playOrKeepText, numberOfSpinsText, winUpToText, laterTargetText, laterWinUpToText;
    // Badges in the order of the tiers: for the tier that is reached, and for the next one.
    List<Ref<SceneObject>> bonusLevelBadges, laterLevelBadges;
    Ref<Animator> homeViewAnimator, baseMachineAnimator, bonusMachineAnimator, bonusPromptAnimator, bonusIntroAnimator;
    std::string enterSound = "BonusGameIntroEnterSFXSoundId", introSound = "BonusGameIntroEnterSFXSoundId";

    FIELDS(PlayOrKeepIntroView, BaseSlotGameUISequenceView, playNowButton, collectMoreButton, playOrKeepText, numberOfSpinsText,
           winUpToText, laterTargetText, laterWinUpToText, bonusLevelBadges, laterLevelBadges, homeViewAnimator, baseMachineAnimator,
           bonusMachineAnimator, bonusPromptAnimator, bonusIntroAnimator, enterSound, introSound)
};

class PlayOrKeepExtraSpinsView : public BaseFreeGameAdditionalSequenceView {
public:
    using BaseFreeGameAdditionalSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override;

protected:
    std::string ExtraSpinAudioId() const override { return OwnerMachineView()->OwnSetting(awardSound); }

private:
    std::string awardSound = "ExtraSpinAwardedSoundId", format = "{0}";

    FIELDS(PlayOrKeepExtraSpinsView, BaseFreeGameAdditionalSequenceView, awardSound, format)
};

// The message before a free game, with the sounds and the music that the machine's settings name.
class PlayOrKeepFreeIntroView : public BaseFreeGameIntroSequenceView {
protected:
    Rows CreateTimetable() override;

private:
    std::string enterSound = "FreeGameIntroEnterSFXSoundId", exitSound = "FreeGameIntroExitSFXSoundId", music = "FreeGameIntroLoopSoundId";

    FIELDS(PlayOrKeepFreeIntroView, BaseFreeGameIntroSequenceView, enterSound, exitSound, music)
};

// The message after a free game, with the sounds and the music that the machine's settings name.
class PlayOrKeepFreeOutroView : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override;

private:
    std::string enterSound = "FreeGameOutroEnterSFXSoundId", exitSound = "FreeGameOutroExitSFXSoundId", music = "FreeGameOutroLoopSoundId";

    FIELDS(PlayOrKeepFreeOutroView, BaseFreeGameOutroSequenceView, enterSound, exitSound, music)
};

// The message after the bonus game, which says what it has won.
class PlayOrKeepOutroView : public PlayOrKeepFreeOutroView {
public:
    using PlayOrKeepFreeOutroView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) override;

protected:
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override;

private:
    Ref<Animator> baseMachineAnimator, bonusMachineAnimator;

    FIELDS(PlayOrKeepOutroView, PlayOrKeepFreeOutroView, baseMachineAnimator, bonusMachineAnimator)
};

}
