// The machine's view in the base game and the free game. Its functions for Lock N Win, the spins without a bet in which lava stays on the
// reels, are in EruptionIsleLockNWin.cpp.
#include "game/machines/holdspins/EruptionIsle/EruptionIsleMachineView.h"

#include "engine/core/text/Markup.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleLogic.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSettings.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::EruptionIsle {

COMPONENT(EruptionIsleGemMetersView)
COMPONENT(EruptionIsleGemRules)
COMPONENT(EruptionIsleMachineView)

using enum EruptionIsleGemTypeEnum;

namespace {

constexpr int LavaPerState = 50;

struct GemWedge {
    EruptionIsleGemTypeEnum gem;
    const char* color;
};
// The wedges of the wheel. Each gem has two, opposite each other.
constexpr GemWedge GemWedges[] = {{Sapphire, "#2F7CF0"}, {Opal, "#C88AF0"}, {Ruby, "#F0323C"}, {Jadeite, "#22B860"},
                                  {Sapphire, "#2F7CF0"}, {Opal, "#C88AF0"}, {Ruby, "#F0323C"}, {Jadeite, "#22B860"}};

// Where wilds start to fly: high above the screen, in world units.
constexpr Vec2 SymbolStartPosition{0, 100};

}

void EruptionIsleGemMetersView::OnComponentReady() {
    for (const auto gem : {Ruby, Sapphire, Jadeite, Opal}) MeterOf(gem)->SetScale(float(GameSettings().EruptionIsleMetersCap()));
}

Ref<Meter> EruptionIsleGemMetersView::MeterOf(EruptionIsleGemTypeEnum gem) const {
    return gem == Ruby ? rubyMeter : gem == Sapphire ? sapphireMeter : gem == Jadeite ? jadeiteMeter : opalMeter;
}

void EruptionIsleGemMetersView::UpdateMeter(EruptionIsleGemTypeEnum gem, const EruptionIsleProgressInfo& progress) {
    MeterOf(gem)->Show(float(progress.GetGemCount(gem)));
}

void EruptionIsleGemMetersView::UpdateGemMeters(const EruptionIsleProgressInfo& progress) {
    for (const auto gem : {Ruby, Sapphire, Jadeite, Opal}) UpdateMeter(gem, progress);
}

void EruptionIsleMachineView::UpdateGemMeters() { gemMetersView->UpdateGemMeters(*EruptionIsleBGController()->CurrentProgress()); }

Ref<EruptionIsleBaseGameLogicController> EruptionIsleMachineView::EruptionIsleBGController() const {
    return Cast<EruptionIsleBaseGameLogicController>(BaseGameLogicController());
}

void EruptionIsleMachineView::OnPopulate() {
    Base::OnPopulate();
    UpdateVolcanoState();
    stages.Add({this, [this] { return !Record()->GemCollectionList.IsEmpty(); }},
               {this, [this](Done done) { Start(ExecuteGemsCollection(done)); }});
    stages.Add({this, [this] { return IsInFreeGame(); }}, {this, [this](Done done) { Start(ExecuteWildsAnimation(done)); }});
    stages.Add({this, [this] { return Record()->IsLockNWinSpin; }}, {this, [this](Done done) { Start(SetLavaIntoBlocks(done)); }});
    stages.Add({this, [this] { return Run().IsOver(); }}, {this, &EruptionIsleMachineView::StartFeatureOutroSequence});
}

void EruptionIsleMachineView::ShowMode(MachineMode mode) {
    UpdateGemMeters();
    gemRules->ShowRule(CurrentFreeGameGem());
    ToggleAllSymbolsDimmer(mode == MachineMode::Respins);
}

void EruptionIsleMachineView::OnBettingChanged() {
    Base::OnBettingChanged();
    UpdateGemMeters();
    UpdateVolcanoState();
}

void EruptionIsleMachineView::OnAllReelsStopped() {
    stages.Play(Hold("gems, wilds and lava", {this, [this] { Base::OnAllReelsStopped(); }}, Waits::ForPlayer));
}

void EruptionIsleMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    const auto data = Record();
    if (IsInFreeGame() && !data->FreeGameGemType.empty()) Base::RecordSpinResultAnalytics(data->FreeGameGemType);
    else if (!data->IsLockNWinSpin) Base::RecordSpinResultAnalytics(featureGameType);
    else RecordSpinResultAnalyticsWithGameId(ActiveSlotsConfigVO()->Id + GameSettings().EruptionIsleLockNWinAnalyticsSuffix());
}

void EruptionIsleMachineView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    const auto record = Cast<EruptionIsleSlotDataSTO>(reply->CurrentGameSTO);
    if (record && record->FreeGameGem() == Jadeite) StickGemWilds(*record, Jadeite);
    Base::ResumeGameSession(reply);
    if (Run().left > 0) ShowLockNWin();
}

Routine EruptionIsleMachineView::ExecuteGemsCollection(Done done) {
    const List<std::string> gems = Record()->GemCollectionList;
    const SymbolViews volcanoes = GetSymbolViewsInResult(ActiveSlotsConfigVO()->WildSymbolsVOs().First()->Id);
    int index = 0;
    RisingScale scale;
    scale.Begin(volcanoes.Count(), 1);
    for (const auto& view : volcanoes) {
        const auto volcano = Cast<EruptionIsleReelSymbolView>(view);
        const Vec2 place = volcano->SymbolImage()->OwnerSceneObject().WorldPosition();
        NoteProgress();
        volcano->ForceToggleAnimation(true);
        co_await Seconds{0.5};
        AnimateVolcanoTrail(place, 1);
        co_await Seconds{1};
        AudioUtils::PlayAudioClip(GameSettings().EruptionIsleVolcanoImpactSoundId());
        lavaBall->SetActive(false);
        volcano->ForceToggleAnimation(false);

        const auto gem = MiscUtils::TryParseEnum<EruptionIsleGemTypeEnum>(gems.At(index++));
        const Ref<SceneObject> image = GetGemCollectionImage(gem);
        if (!image) continue;
        image->SetActive(true);
        image->SetWorldPosition(place);
        Tween::MoveWorld(image, GetGemTarget(gem)->WorldPosition(), 1);
        co_await Seconds{0.5};
        AudioUtils::PlayAudioClip(GameSettings().EruptionIsleMeterSoundId());
        co_await Seconds{0.5};
        gemMetersView->UpdateMeter(gem, *EruptionIsleBGController()->CurrentProgress());
        image->SetActive(false);
        scale.Next();
    }
    if (VolcanoState() != currentVolcanoState) UpdateVolcanoState();
    done();
}

void EruptionIsleMachineView::AnimateVolcanoTrail(Vec2 start, float duration) {
    lavaBall->SetActive(true);
    lavaBall->SetWorldPosition(start);
    lavaBall->SetScale(0.8f);
    Tween::MoveWorld(lavaBall, lavaBallTarget->WorldPosition(), duration);
    Tween::Scale(lavaBall, 0.5f, duration);
    AudioUtils::PlayAudioClip(GameSettings().EruptionIsleLavaBallImpactSoundId());
}

Ref<SceneObject> EruptionIsleMachineView::GetGemCollectionImage(EruptionIsleGemTypeEnum gem) const {
    return List<Ref<SceneObject>>{{}, rubyImage, sapphireImage, jadeiteImage, opalImage}.At(int(gem));
}

Ref<SceneObject> EruptionIsleMachineView::GetGemTarget(EruptionIsleGemTypeEnum gem) const {
    return List<Ref<SceneObject>>{{}, rubyTarget, sapphireTarget, jadeiteTarget, opalTarget}.At(int(gem));
}

int EruptionIsleMachineView::VolcanoState() const {
    return std::clamp(EruptionIsleBGController()->CurrentProgress()->VolcanoCount / LavaPerState, 0, volcanoStates.Count() - 1);
}

void EruptionIsleMachineView::UpdateVolcanoState() {
    currentVolcanoState = VolcanoState();
    for (int i = 0; i < volcanoStates.Count(); ++i) volcanoStates[i]->SetActive(i <= currentVolcanoState);
    volcanoSkeleton->Play(Format("LavaState{0}", currentVolcanoState + 1));
}

// Shows the large volcano beside the reels without lava.
void EruptionIsleMachineView::ResetVolcanoState() {
    currentVolcanoState = -1;
    for (const auto& state : volcanoStates) state->SetActive(false);
}

EruptionIsleGemTypeEnum EruptionIsleMachineView::CurrentFreeGameGem() const {
    return IsInFreeGame() && Record() ? Record()->FreeGameGem() : None;
}

void EruptionIsleMachineView::StartFreeGameSequence() {
    Start(StartWheelAnimation(Hold("the gem wheel", {this, [this] { Base::StartFreeGameSequence(); }})));
}

Routine EruptionIsleMachineView::StartWheelAnimation(Done done) {
    const std::string gem{NameOf(Record()->FreeGameGem())};
    const auto progress = EruptionIsleBGController()->CurrentProgress();
    List<Wheel::Place> places;
    for (const GemWedge& wedge : GemWedges) places.Add({std::string(NameOf(wedge.gem)), 45.0f * float(places.Count())});
    wheelView->Lay(places);
    for (int i = 0; i < places.Count(); ++i) {
        wheelView->Wedges()[i]->SetColor(Color::Parse(GemWedges[i].color));
        wheelView->Wedges()[i]->SetText(
            Markup(Format("<sprite name=EruptionIsle{0}><br>{1}", places[i].id, progress->GetGemCount(GemWedges[i].gem))));
    }

    wheelViewAnimator->OwnerSceneObject().SetActive(true);
    wheelViewAnimator->SetBool("IsVisible", true);
    wheelSkeleton->Play("Idle", {}, {}, true);
    co_await Seconds{1};
    wheelView->Turn(gem, {3, 1.5f}, {});
    co_await Seconds{1.5};
    wheelSkeleton->Play("Celebration", {}, {}, true);
    co_await Seconds{0.5};
    wheelViewAnimator->SetBool("IsVisible", false);
    co_await Seconds{0.6};
    StageVeil::Of(*this)->FallFor(wheelViewAnimator); // hides the reels until the next message appears
    co_await Seconds{0.4};
    wheelViewAnimator->OwnerSceneObject().SetActive(false);
    done();
}

void EruptionIsleMachineView::OnFeatureCompleteSequenceEnded() {
    ResetVolcanoState();
    Base::OnFeatureCompleteSequenceEnded();
}

// Puts the wilds that this free spin adds over the reels, and returns their views. Each kind of gem has a free game of its own: that of the
// sapphire only adds wilds to reels on which one has landed, and that of the opal adds none.
SymbolViews EruptionIsleMachineView::StickGemWilds(const EruptionIsleSlotDataSTO& data, EruptionIsleGemTypeEnum gem) const {
    List<StickyMap::Cover> covers;
    for (const auto& wild : data.TransferSymbolsList) {
        const Ref<BaseReelView> reel = wild ? Reels().At(wild->Col) : nullptr;
        if (!reel || gem == Opal || gem == None) continue;
        const int source = reel->GetFirstResultSymbolIndex(wild->Id, false);
        if (gem != Sapphire || (source >= 0 && source != wild->Row)) covers.Add({{wild->Col, wild->Row}, wild->Id});
    }
    return StickyMap(Reels()).Stick(covers);
}

Routine EruptionIsleMachineView::ExecuteWildsAnimation(Done done) {
    const EruptionIsleGemTypeEnum gem = CurrentFreeGameGem();
    SymbolViews flying = StickGemWilds(*Record(), gem);
    if (gem == Jadeite) flying.Clear();
    for (const auto& wild : flying) {
        const auto& reel = wild->OwnerReelView();
        if (gem == Ruby) wild->OwnerSceneObject().SetWorldPosition(SymbolStartPosition);
        else wild->OwnerSceneObject().SetAnchoredPosition({0, reel->RowY(reel->GetFirstResultSymbolIndex(wild->SymbolId(), false))});
        wild->ToggleBacking(false);
    }
    RisingScale scale;
    scale.Begin(flying.Count());
    for (const auto& wild : flying) {
        NoteProgress();
        AudioUtils::PlayAudioClip(GameSettings().EruptionIsleLavaBallImpactSoundId());
        if (gem == Ruby) volcanoSkeleton->Play("Eruption");
        Tween::MoveAnchored(wild->RectTransform(), {0, wild->OwnerReelView()->RowY(wild->ResultIndex())}, 1);
        co_await Seconds{1};
        wild->ToggleBacking(true);
        wild->PlayLanding();
        AudioUtils::PlayAudioClip(GameSettings().EruptionIsleVolcanoImpactSoundId());
        scale.Next();
    }
    done();
}

}
