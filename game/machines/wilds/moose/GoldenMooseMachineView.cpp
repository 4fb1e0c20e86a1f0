#include "game/machines/wilds/moose/GoldenMooseMachineView.h"

#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(GoldenMooseMachineView)

namespace {

constexpr float FlightSeconds = 0.5f, PauseSeconds = 0.5f;
// From a symbol's upper edge, in world units.
constexpr Vec2 IntoTheCell{0, -0.5f};

}

void GoldenMooseMachineView::Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGame,
                                      Ref<IFreeGameLogicController> freeGame, Ref<IBonusGameLogicController> bonusGame) {
    Base::Populate(homeView, baseGame, freeGame, bonusGame);
    ShowCounter();
}

void GoldenMooseMachineView::OnFreeGamesSequenceComplete() {
    ShowCounter();
    Base::OnFreeGamesSequenceComplete();
}

void GoldenMooseMachineView::SwitchToStandardGame() {
    Base::SwitchToStandardGame();
    ShowCounter();
}

void GoldenMooseMachineView::ShowCounter() {
    const auto data = Data<GoldenMooseSlotDataSTO>();
    goldenSymbolCounter->Show(float(data ? data->NumberOfGoldenSymbols : 0));
    counterContainer->SetActive(!IsInStandardGame());
}

bool GoldenMooseMachineView::ShouldTriggerGoldenSymbolCollection() const {
    const std::string golden = OwnSetting("MooseGoldSymbolId");
    return IsInFreeGame() &&
           Data<MooseSlotDataSTO>()->TransferSymbolsInfo.Any([&](const auto& info) { return info && info->Id == golden; });
}

void GoldenMooseMachineView::PreOnAllReelsStopped() {
    if (!ShouldTriggerGoldenSymbolCollection()) return Base::PreOnAllReelsStopped();
    SymbolViews golden;
    for (const SymbolViews& ofReel : GetSymbolViewsInResult(OwnSetting("MooseGoldSymbolId"))) golden.AddRange(ofReel);
    CollectGoldenSymbol(golden, Hold("the golden moose", {this, [this] { Base::PreOnAllReelsStopped(); }}));
}

void GoldenMooseMachineView::CollectGoldenSymbol(SymbolViews left, Delegate<void()> done) {
    NoteProgress();
    if (left.IsEmpty()) {
        Tween::After(PauseSeconds, {this, [=, this] { OnGoldenSymbolCollectionCompleted(done); }});
        return;
    }
    const Ref<SceneObject> effect = &collectionFxAnimator->OwnerSceneObject();
    effect->SetWorldPosition(left.TakeAt(0)->OwnerSceneObject().WorldPosition() + IntoTheCell);
    effect->SetActive(true);
    collectionFxAnimator->SetTrigger("Collect");
    AudioUtils::PlayAudioClip(OwnSetting("GoldenMooseCollectSoundId"));

    const auto arrive = [=, this] {
        effect->SetActive(false);
        goldenSymbolCounter->Show(goldenSymbolCounter->Value() + 1);
        if (const auto target = collectionTarget->Get<Animator>()) target->SetTrigger("Increase");
        CollectGoldenSymbol(left, done);
    };
    Sequence::New(this)
        .AppendInterval(liftSeconds)
        .Append(Tween::MoveWorld(effect, collectionTarget->WorldPosition(), FlightSeconds).Ease(Ease::InQuad))
        .AppendCallback({this, arrive});
}

}
