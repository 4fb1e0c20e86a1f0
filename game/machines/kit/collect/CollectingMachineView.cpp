#include "game/machines/kit/collect/CollectingMachineView.h"

#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(CollectingMachineView)

namespace {

// From a symbol's upper edge to where its effect starts to fly, in world units.
constexpr Vec2 IntoTheCell{0, -0.5f};
// How much larger the last collected symbol is in flight than the first one.
constexpr float FlightGrowth = 0.6f;

}

int CollectingMachineView::CollectedCount() const {
    const auto data = Data<GoldenSlotDataSTO>();
    return data ? data->NumberOfGoldenSymbols : 0;
}

void CollectingMachineView::OnFreeGamesSequenceComplete() {
    if (IsResuming() || !featureInfoSequence) Base::OnFreeGamesSequenceComplete();
    else featureInfoSequence->StartSequence(this, 0);
}

void CollectingMachineView::OnFreeGameEnded() {
    if (collectionContainer) collectionContainer->SetActive(false);
    Base::OnFreeGameEnded();
}

void CollectingMachineView::OnCollectionCompleted(Delegate<void()> done) {
    ShowCounter();
    done();
}

void CollectingMachineView::PreOnAllReelsStopped() {
    if (!ShouldCollect()) return Base::PreOnAllReelsStopped();
    const SymbolViews collected = GetSymbolViewsInResult(OwnSetting(collectedSymbolSetting));
    scale.Begin(collected.Count());
    Collect(collected, Hold("the collection", {this, [this] { Base::PreOnAllReelsStopped(); }}));
}

void CollectingMachineView::Collect(SymbolViews left, Delegate<void()> done) {
    NoteProgress();
    if (left.IsEmpty()) {
        CallAfter(endSeconds, {this, [=, this] { OnCollectionCompleted(done); }});
        return;
    }
    const Ref<SceneObject> effect = &collectionFxAnimator->OwnerSceneObject();
    const auto symbol = left.TakeAt(0);
    effect->SetWorldPosition(symbol->OwnerSceneObject().WorldPosition() + IntoTheCell);
    if (symbol->IsAnimating()) symbol->ToggleAnimation(false);
    effect->SetScale(1 + FlightGrowth * scale.Rise());
    effect->SetActive(true);
    collectionFxAnimator->SetTrigger("Collect");
    AudioUtils::PlayAudioClip(OwnSetting(collectSoundSetting));

    const auto arrive = [=, this] {
        effect->SetActive(false);
        AudioUtils::PlayAudioClip(OwnSetting(arrivalSoundSetting));
        goldenSymbolCounter->Show(goldenSymbolCounter->Value() + 1);
        if (const auto target = collectionTarget->Get<Animator>()) target->SetTrigger("Increase");
        scale.Next();
    };
    Sequence::New(this)
        .AppendInterval(liftSeconds)
        .Append(Tween::MoveWorld(effect, collectionTarget->WorldPosition(), flightSeconds).Ease(Ease::InQuad))
        .AppendInterval(staySeconds)
        .AppendCallback({this, arrive})
        .AppendInterval(restSeconds)
        .AppendCallback({this, [=, this] { Collect(left, done); }});
}

}
