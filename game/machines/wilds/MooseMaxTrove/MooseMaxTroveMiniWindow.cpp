#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveMiniWindow.h"

#include "engine/core/text/Parse.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSettings.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

COMPONENT(MooseMaxTroveMooseWinSequence)
COMPONENT(MooseMaxTroveMiniWindowView)

namespace {

using MiniWindow = MooseMaxTroveMiniWindowView;

constexpr float MW_SPIN_DURATION = 2.45f, MW_BOUNCE_DURATION = 1, MW_TRANSITION_DURATION = 1;
constexpr float MAX_MOOSE_TEXT_SCALE = 2, MAX_MOOSE_TEXT_SCALING_DUR = 0.5f;

int MaxMoose() { return GameSettings().MooseMaxTroveMaxMooseCountForMeter(); }

}

void MooseMaxTroveMooseWinSequence::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t newMooseCount) {
    StartSequence(std::move(owner));
    mooseCountText->SetText(ToText(newMooseCount));
    Begin();
}

Timetable::Rows MooseMaxTroveMooseWinSequence::CreateTimetable() {
    return {{Step::Message, At(1), Visible(mooseSequenceAnimator, true)},
            {Step::Message, At(1.5), Ready()},
            {Step::Finish, At(0), Visible(mooseSequenceAnimator, false)},
            {Step::Finish, At(1), Done()}};
}

void MiniWindow::Populate(Ref<BaseSlotsMachineView> owner) {
    machine = std::move(owner);
    collected.Bind(mooseCounter, CountForm::Plain);
    mooseMeter->SetScale(float(MaxMoose()));
    Reset();
}

void MiniWindow::Reset() {
    collected.Set(0);
    mooseMeter->Show(0);
    maxMooseThresholdText->SetText(ToText(MaxMoose()));
    hasReachedMaxMoose = false;
    winTextAnimator->SetBool("IsVisible", false);
    reelSkeleton->Play("Idle", {}, {}, true);
}

void MiniWindow::UpdateMooseCountersOnResume(int count) {
    UpdateMooseMeter(count, true);
    collected.Set(count);
}

void MiniWindow::AnimateMiniWindowSpin(const std::string& win, int accumulatedMooseCount, Delegate<void()> onComplete) {
    if (!Parse::Int(win) && machine->IsResuming()) return onComplete();
    Start(Spin(win, accumulatedMooseCount, std::move(onComplete)));
}

Routine MiniWindow::Spin(std::string win, int accumulatedMooseCount, Delegate<void()> onComplete) {
    const std::optional<int> moose = Parse::Int(win);
    winTextAnimator->SetBool("IsVisible", false);
    parentAnimator->SetBool("IsVisible", true);
    reelSkeleton->Play("Spin", {}, {}, true);
    AudioUtils::PlayAudioClip(GameSettings().MooseMaxTroveMWSpinningSoundId());
    co_await Seconds{MW_SPIN_DURATION};

    if (moose) winValueText->SetText("+" + ToText(*moose));
    reelSkeleton->Play(moose ? "Moose" : win);
    AudioUtils::PlayAudioClip(GameSettings().MooseMaxTroveMWLandingSoundId());
    winTextAnimator->SetBool("IsVisible", bool(moose));
    co_await Seconds{MW_BOUNCE_DURATION};

    const std::int64_t newMooseCount = accumulatedMooseCount - collected.Shown();
    if (moose) {
        CollectMoose(accumulatedMooseCount);
        co_await Seconds{MW_TRANSITION_DURATION};
    }
    parentAnimator->SetBool("IsVisible", false);
    if (!moose) co_return onComplete();
    mooseWinSequence->Populate(std::move(onComplete));
    mooseWinSequence->StartSequence(machine, newMooseCount);
}

void MiniWindow::CollectMoose(int count) {
    const Ref<SceneObject> effect = &collectionFX->OwnerSceneObject();
    effect->SetWorldPosition(OwnerSceneObject().WorldPosition());
    collectionFX->SetBool("IsVisible", true);
    AudioUtils::PlayAudioClip(GameSettings().MooseMaxTroveMooseShootSoundId());
    const auto arrive = [this, count] {
        AudioUtils::PlayAudioClip(GameSettings().MooseMaxTroveMooseCollectSoundId());
        collectionFX->SetBool("IsVisible", false);
        collected.CountTo(count, 1);
    };
    Tween::MoveWorld(effect, mooseCounter->OwnerSceneObject().WorldPosition(), MW_TRANSITION_DURATION)
        .Ease(Ease::InOutQuad)
        .OnComplete({this, arrive});
    UpdateMooseMeter(count, false);
}

void MiniWindow::UpdateMooseMeter(int count, bool onResume) {
    const auto checkThreshold = [=, this] {
        if (count < MaxMoose() || std::exchange(hasReachedMaxMoose, true)) return;
        maxMooseThresholdText->SetText(ToText(MaxMoose()) + "+");
        if (onResume) return;
        const Ref<SceneObject> text = &maxMooseThresholdText->OwnerSceneObject();
        Sequence::New(this)
            .Append(Tween::Scale(text, MAX_MOOSE_TEXT_SCALE, MAX_MOOSE_TEXT_SCALING_DUR).Ease(Ease::OutExpo))
            .Append(Tween::Scale(text, 1, MAX_MOOSE_TEXT_SCALING_DUR).Ease(Ease::InExpo));
    };
    mooseMeter->Raise(float(count), {this, checkThreshold});
}

}
