#pragma once
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

// The messages of the family. Their sounds are settings of the machine, named without its title; one that it doesn't have is silent.
namespace Com::Velquor::Corvane {

// Prompt and Intro lead into the bonus game, Prompt and Cancel back to the base game.
ENUM(BonusIntroStep, Start, Prompt, Intro, Finish, Cancel)

// Shows what the player gets now and what he is collecting for, and waits for his choice. At the highest tier there is none to make.
class PlayOrKeepIntroView : public BaseSlotGameUISequenceView {
public:
    using Step = BonusIntroStep;
    // How long it takes from the start until the choice is seen.
    static constexpr float PromptSeconds = 1;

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
    // By tier: the one that is reached, and the one after it.
    List<Ref<SceneObject>> bonusLevelBadges, laterLevelBadges;
    Ref<Animator> homeViewAnimator, baseMachineAnimator, bonusMachineAnimator, bonusPromptAnimator, bonusIntroAnimator;
    std::string enterSound = "BonusGameIntroEnterSFXSoundId", introSound = "BonusGameIntroEnterSFXSoundId";

    FIELDS(PlayOrKeepIntroView, BaseSlotGameUISequenceView, playNowButton, collectMoreButton, playOrKeepText, numberOfSpinsText,
           winUpToText, laterTargetText, laterWinUpToText, bonusLevelBadges, laterLevelBadges, homeViewAnimator, baseMachineAnimator,
           bonusMachineAnimator, bonusPromptAnimator, bonusIntroAnimator, enterSound, introSound)
};

// Announces the extra spins of a free game.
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

// Opens a free game, with the machine's own sounds and music.
class PlayOrKeepFreeIntroView : public BaseFreeGameIntroSequenceView {
protected:
    Rows CreateTimetable() override;

private:
    std::string enterSound = "FreeGameIntroEnterSFXSoundId", exitSound = "FreeGameIntroExitSFXSoundId", music = "FreeGameIntroLoopSoundId";

    FIELDS(PlayOrKeepFreeIntroView, BaseFreeGameIntroSequenceView, enterSound, exitSound, music)
};

// Closes it in the same way.
class PlayOrKeepFreeOutroView : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override;

private:
    std::string enterSound = "FreeGameOutroEnterSFXSoundId", exitSound = "FreeGameOutroExitSFXSoundId", music = "FreeGameOutroLoopSoundId";

    FIELDS(PlayOrKeepFreeOutroView, BaseFreeGameOutroSequenceView, enterSound, exitSound, music)
};

// Tells what the bonus game has won.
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
