#include "engine/ui/graphics/RectMask.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/machines/wilds/TuskRun/TuskRunSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::TuskRun {

// A reel that can break off like ice and come up again.
class TuskRunReelView : public BaseReelView {
public:
    void ShowHideReel(bool isVisible) { animator->SetBool("isVisible", isVisible); }

private:
    Ref<Animator> animator;

    FIELDS(TuskRunReelView, BaseReelView, animator)
};

// A message of the free game. The reels leave one by one before it, and come back after it.
template <class Message> class BetweenReels : public Message {
protected:
    enum class Phase { Start, HideReels, Words, ShowReels, Finish };

    // Returns the steps of the whole message: the reels leave, the words show, and the reels come back. `freshen` is called while the reels
    // are hidden, and may change their symbols.
    Timetable::Rows RowsAround(const Ref<Animator>& words, const Ref<Animator>& shine, const std::string& soundId,
                               const Delegate<void()>& freshen) {
        const Timetable::When now = Timetable::At(0);
        const auto stopMusic = [] { GameEngine::AudioManager()->StopAllChannelAudio(AudioChannelTypeEnum::Music, MusicFadeSeconds); };
        Timetable::Rows rows = {{Phase::HideReels, now, this->Active(this->nextButton, false)},
                                {Phase::HideReels, now, {this, stopMusic}},
                                {Phase::HideReels, now, this->Play(soundId)}};
        rows.AddRange(ReelsOneByOne(Phase::HideReels));
        // How long it takes until all reels have left the screen. Meanwhile, the winning symbols fly to the place where the message will
        // appear. The `StageVeil`, which darkens the machine, falls only near the end, as it would hide the reels.
        const float seconds = 2 * AroundReelSeconds * float(this->OwnerMachineView()->Reels().Count()) + AfterReelsSeconds;
        rows.Add({Phase::HideReels, now, ClipReels(true)});
        rows.Add({Phase::HideReels, now, this->FlyToMessage(seconds)});
        rows.Add({Phase::HideReels, Timetable::At(seconds - VeilSeconds), this->LetVeilFall()});
        rows.AddRange({{Phase::Words, now, freshen},
                       {Phase::Words, now, this->Active(shine, true)},
                       {Phase::Words, now, this->Active(words, true)},
                       {Phase::Words, now, this->Active(this->nextButton, true)},
                       {Phase::Words, Timetable::AfterAnimation(), this->Ready()},
                       {Phase::ShowReels, now, this->Active(this->nextButton, false)},
                       {Phase::ShowReels, now, this->Trigger(shine, "Dismiss")},
                       {Phase::ShowReels, now, this->Trigger(words, "Dismiss")},
                       {Phase::ShowReels, now, this->Play(GameSettings().TuskRunReelsAppearSoundId())}});
        rows.AddRange(ReelsOneByOne(Phase::ShowReels));
        rows.AddRange({{Phase::ShowReels, Timetable::AfterAnimation(), this->Active(shine, false)},
                       {Phase::ShowReels, now, this->Active(words, false)},
                       {Phase::Finish, now, ClipReels(false)},
                       {Phase::Finish, now, this->Done()}});
        return rows;
    }

private:
    static constexpr float MusicFadeSeconds = 0.5f, AroundReelSeconds = 0.1f, AfterReelsSeconds = 0.9f, VeilSeconds = 1.4f;

    // Hides what lies outside the reels' frame while the reels leave or come back. At other times, winning symbols may be larger than the
    // frame.
    Delegate<void()> ClipReels(bool isOn) {
        return {this, [this, isOn] {
                    this->OwnerMachineView()->Reels().First()->OwnerSceneObject().Parent()->template GetOrAdd<RectMask>()->SetEnabled(isOn);
                }};
    }

    Timetable::Rows ReelsOneByOne(Phase phase) {
        Timetable::Rows rows;
        float time = 0;
        for (const auto& reel : this->OwnerMachineView()->Reels()) {
            const auto toggle = [=] { Cast<TuskRunReelView>(reel)->ShowHideReel(phase == Phase::ShowReels); };
            rows.Add({phase, Timetable::At(time + AroundReelSeconds), {this, toggle}});
            time += 2 * AroundReelSeconds;
        }
        rows.Add({phase, Timetable::At(time + AfterReelsSeconds), this->Next()});
        return rows;
    }
};

// The message for the free spins that were won, or for extra ones.
class TuskRunFreeGamesSequenceView : public BetweenReels<BaseFreeGamesSequenceView> {
public:
    bool IsValidComponent() override { return (additionalGamesSequence || shineAnimator) && Base::IsValidComponent(); }

protected:
    Rows CreateTimetable() override {
        Rows rows = RowsAround(messageAnimator, shineAnimator, GameSettings().TuskRunFreeGameIntroSoundId(),
                               additionalGamesSequence ? nullptr : FreshenReels());
        if (!additionalGamesSequence)
            rows.Insert(0, {Phase::HideReels, At(0), Trigger(OwnerMachineView()->HomeViewAnimator(), "TriggerFreeGame")});
        return rows;
    }

private:
    Ref<Animator> shineAnimator;

    OPTIONAL(shineAnimator)
    FIELDS(TuskRunFreeGamesSequenceView, BaseFreeGamesSequenceView, shineAnimator)
};

class TuskRunFreeGamesCompleteView : public BetweenReels<BaseFreeGamesCompleteView> {
protected:
    Rows CreateTimetable() override {
        return RowsAround(currentWinnings < 1 ? freeGamesCompleteAnimator : youHaveWonAnimator, shineAnimator,
                          GameSettings().TuskRunFreeGameOutroSoundId(), EndOldWin());
    }

private:
    Ref<Animator> shineAnimator;

    FIELDS(TuskRunFreeGamesCompleteView, BaseFreeGamesCompleteView, shineAnimator)
};

COMPONENT(TuskRunReelView)
COMPONENT(TuskRunFreeGamesSequenceView)
COMPONENT(TuskRunFreeGamesCompleteView)

}
