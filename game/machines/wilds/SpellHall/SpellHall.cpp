#include "engine/core/values/Random.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/SpellHall/SpellHallSettings.h"
#include "game/machines/wilds/SpellHall/SpellHallViews.h"
#include "game/slots/blocks/Join.h"

namespace Com::Velquor::Corvane::SpellHall {

namespace {
// How long it takes to wake a gargoyle above the reels with a spell. The spell flies to the gargoyle in the first `SpellSeconds` of this
// time.
constexpr float GargoyleSeconds = 1.5f, SpellSeconds = 0.3f;
// After this time, the next gargoyle is woken. The first time that the player sees the feature, it takes `GargoyleSeconds` instead.
constexpr float NextGargoyleSeconds = 0.6f;
constexpr int ScattersForFreeGame = 8, ScattersToAReel = 4, ScattersForSuspense = 6;
}

// These two tables are part of the configuration's format, but the game doesn't use them, and the content has no rows for them.
PLAIN_ROW(SpellHallReplicatingReelsPositionsVO, BaseValueObject)
CONFIG_TABLE(SpellHallReplicatingReelsPositions, SpellHallReplicatingReelsPositionsVO)

PLAIN_ROW(SpellHallReplicatingSymbolsWeightsVO, BaseValueObject)
CONFIG_TABLE(SpellHallReplicatingSymbolsWeights, SpellHallReplicatingSymbolsWeightsVO)

MACHINE(SpellHall, SpellHallBaseGameLogicController, SpellHallFreeGameLogicController)
COMPONENT(SpellHallMachineView)

void SpellHallMachineView::OnComponentReady() {
    Base::OnComponentReady();
    GameEngine::AddEventListener(SpellHallEvent::OnReplicatingReelsTriggered,
                                 {this, &SpellHallMachineView::OnReplicatingReelsTriggeredEvent});
}

Ref<SpellHallReelView> SpellHallMachineView::Reel(int number) const { return Cast<SpellHallReelView>(Reels()[number]); }

// The steps of a spin in which several reels fill with the same symbol. The functions stand in the order in which they are called.

void SpellHallMachineView::OnReplicatingReelsTriggeredEvent(const Ptr<SpellHallEvent>& event) {
    if (!event) return;
    isResultReceived = true;
    feature = event;
    CloseShutters();
}

void SpellHallMachineView::PlayInteractiveSpinMusic() {
    if (!feature) Base::PlayInteractiveSpinMusic();
}

void SpellHallMachineView::CloseShutters() {
    numberOfStoppedReels = currentStopSoundIndex = numberOfScatterSoundsPlayed = 0;
    extendedReelSpinTimesArr.Clear();
    isWaitingForShutters = true;
    onTeased = Join(feature->ReplicatingReelsIndicesList.Count(), Hold("the gargoyles", {this, &SpellHallMachineView::SpinOtherReels}));
    for (int reel = 0; reel < Reels().Count(); ++reel) Reel(reel)->StartReplicatingReelsAnimation();
}

void SpellHallMachineView::OnShutterClosed() {
    if (!std::exchange(isWaitingForShutters, false)) return;
    // Ends the sound of the reels, which no longer turn behind the shutters.
    AudioUtils::StopAudioClip(ActiveSlotsConfigVO()->AudioConfigVO()->SpinSound, 0.2f);
    if (IsInStandardGame() && AudioUtils::PlayAudioClip(GameSettings().SpellHallShutterIntroSoundId()))
        GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayEnded, {this, &SpellHallMachineView::OnAudioPlayEnded});
    Start(WakeGargoyles());
}

void SpellHallMachineView::OnAudioPlayEnded(const BaseAudioEvent& event) {
    if (event.AudioClipId() != GameSettings().SpellHallShutterIntroSoundId()) return;
    GameEngine::RemoveEventListener(BaseAudioEvent::OnAudioPlayEnded, {this, &SpellHallMachineView::OnAudioPlayEnded});
    AudioUtils::PlayAudioClip(GameSettings().SpellHallShutterOutroSoundId());
}

Routine SpellHallMachineView::WakeGargoyles() {
    const List<int> reels = feature->ReplicatingReelsIndicesList;
    const float pause = std::exchange(haveGargoylesWoken, true) ? NextGargoyleSeconds : GargoyleSeconds;
    for (const int reel : reels) {
        CastAt(*Reel(reel));
        Reel(reel)->PlayOpenGargoyleAnimation();
        co_await Seconds{reel == reels.Last() ? GargoyleSeconds : pause};
    }
    for (const int reel : reels) Reel(reel)->StartTeaseAnimation();
}

void SpellHallMachineView::CastAt(const SpellHallReelView& reel) {
    hero->SetTriggerIfActive("Count");
    const Ref<SceneObject> spark = spell->Instantiate(&OwnerSceneObject());
    spark->SetWorldPosition(hero->OwnerSceneObject().WorldPosition());
    Tween::MoveWorld(spark, reel.GargoylePosition(), SpellSeconds).OnComplete({this, [spark] { spark->Destroy(); }});
}

void SpellHallMachineView::ChangeMasterSymbol() {
    if (std::exchange(hasMasterSymbolChanged, true)) return;
    CallAfter(0, {this, [this] { hasMasterSymbolChanged = false; }});
    const auto others = ActiveSlotsConfigVO()->UniqueSymbolsVOs().Where([&](const auto& symbol) { return symbol != feature->SymbolVO; });
    masterSymbolId = Random::Shared().Pick(others)->Id;
}

void SpellHallMachineView::SpinOtherReels() {
    const auto logic = ActiveController();
    for (int reel = 0; reel < Reels().Count(); ++reel) {
        if (IsReplicating(reel)) continue;
        const ReelStrip& strip = logic->CurrentReelsSymbols()[reel];
        Reel(reel)->OpenShutters();
        Reel(reel)->Spin(-1, strip);
        Reel(reel)->SetSpinResult(logic->CurrentSpinIndices()[reel].First(), strip);
    }
}

void SpellHallMachineView::PreOnAllReelsStopped() {
    if (const auto ended = std::exchange(feature, nullptr))
        for (const int reel : ended->ReplicatingReelsIndicesList) Reel(reel)->CloseGargoyles();
    Base::PreOnAllReelsStopped();
}

// Resumes an unfinished game with a fixed, ordinary result on the reels. If the last spin has filled whole reels with one symbol, its own
// result would start the animation for that again.
void SpellHallMachineView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    reply->CurrentGameSTO->ReelsSetId = "sh_free_set_0";
    reply->CurrentGameSTO->ResultIndices = {5, 3, 9, 11, 2};
    Base::ResumeGameSession(reply);
}

bool SpellHallMachineView::IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const {
    const int toCome = ScattersToAReel * std::max(NumberOfReels() - reelIndex - 1, 0);
    return scattersFound + ActiveController()->NumberOfScattersInLastSpin(reelIndex) + toCome >= ScattersForFreeGame;
}

bool SpellHallMachineView::ShouldPlayWindUpSound(Ref<BaseReelView> reel) const {
    if (numberOfScatterSoundsPlayed <= 1 || reel->ReelNumber() == NumberOfReels() - 1 || isForcedStop) return false;
    return ActiveController()->NumberOfScattersInPreceedingReels(reel->ReelNumber(), true) >= ScattersForSuspense;
}

bool SpellHallMachineView::ShouldExtendSpinTime(int, int scattersFound) const { return scattersFound >= ScattersForSuspense; }

bool SpellHallMachineView::ShouldPlayScatterAnticipationSound(int, int scattersFound) const {
    const auto logic = ActiveController();
    return scattersFound > 3 || logic->NumberOfScattersInLastSpin(0) > 2 || logic->NumberOfScattersInLastSpin(1) > 2;
}

}
