#include "engine/animation/Animator.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/ShowRecordFace.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/machines/kit/walking/WalkingWilds.h"
#include "game/machines/wilds/IslandMyth/IslandMythLogic.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::IslandMyth {

CONFIG_TABLE(IslandMythWalkingWilds, IslandMythWalkingWildVO)
MACHINE(IslandMyth, IslandMythBaseGameLogicController, IslandMythFreeGameLogicController)

// Bars of burning masks walk down the reels, one row a spin; in the free game the masks stay where they land.
class IslandMythMachineView : public BaseSlotsMachineView {
public:
    void Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGame, Ref<IFreeGameLogicController> freeGame,
                  Ref<IBonusGameLogicController> bonusGame) override {
        Base::Populate(homeView, baseGame, freeGame, bonusGame);
        ToggleMiniLevelUpPopup(true);
        symbolSelectorView->Populate(this);
        ClearAndRefreshWildState();
        GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayEnded, {this, &IslandMythMachineView::OnAudioPlayEndedEvent});
        GameEngine::AddEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged, {this, &IslandMythMachineView::OnBetStateChanged});
    }

    void OnBettingChanged(Ref<BaseSlotsBettingView> view) override {
        Base::OnBettingChanged(std::move(view));
        OnBetStateChanged();
    }

    void StartSpin() override {
        if (IsInStandardGame() && !IsSpinning()) {
            const auto [walking, leaving] = wilds.Walk();
            Play(walking, "Walk", GameSettings().IslandMythWWMoveSoundId());
            Play(leaving, "Disappear", GameSettings().IslandMythWWDisappearSoundId());
        }
        Base::StartSpin();
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        wilds.AfterWalk({this, [=, this] { Base::OnSpinResultReadyEvent(event); }});
    }

    void SetReelsSpinData() override {
        Base::SetReelsSpinData();
        if (IsInFreeGame()) ShowStuckWilds();
        else Play(AddWalkingWilds(), "Appear", GameSettings().IslandMythWWAppear1SoundId());
    }

    void OnResultRenderCompleted() override {
        isWalkingWildWinAudioPlayed = false;
        Base::OnResultRenderCompleted();
    }

    void StartFreeGameSequence() override {
        wilds.Clear();
        Base::StartFreeGameSequence();
        symbolSelectorView->ToggleVisibility(false);
    }

    // The base step may start a spin, whose wilds must be there to walk.
    void SwitchToStandardGame() override {
        symbolSelectorView->ToggleVisibility(true);
        ResultsRenderer()->ClearAllSymbolsHighlights();
        ToggleAllSymbolsAnimations(false);
        ClearAndRefreshWildState();
        Base::SwitchToStandardGame();
        // The wilds belong to the face that started the free game.
        ShowRecordFace(*this);
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        if (!IsInFreeGame()) return;
        symbolSelectorView->ToggleVisibility(false);
        wilds.Clear();
        ShowStuckWilds();
    }

    void OnWildWins() {
        if (!std::exchange(isWalkingWildWinAudioPlayed, true)) PlayWalkingWildAudio(GameSettings().IslandMythWWWinSoundId());
    }

    void ToggleFreeGameExtraSpinsSymbolsAnimation(bool isOn) {
        for (const auto& ofReel : GetSymbolViewsInResult(GameSettings().IslandMythBonusExtraFreeSpinSymbolId()))
            for (const auto& symbol : ofReel) {
                symbol->ToggleAnimation(isOn);
                symbol->ToggleHighlight(false);
                symbol->ToggleDim(false);
            }
    }

protected:
    void OnComponentDestroyed() override {
        GameEngine::RemoveEventListener(BaseAudioEvent::OnAudioPlayEnded, {this, &IslandMythMachineView::OnAudioPlayEndedEvent});
        GameEngine::RemoveEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged, {this, &IslandMythMachineView::OnBetStateChanged});
        Base::OnComponentDestroyed();
    }

private:
    void OnBetStateChanged() {
        if (!IsInStandardGame() || IsSpinning()) return;
        ResultsRenderer()->ClearAllSymbolsHighlights();
        ResultsRenderer()->Skip(false);
        if (IsSpinning() || !IsInStandardGame()) return; // the end of the results may start what follows them
        ClearAndRefreshWildState();
        ToggleAllSymbolsAnimations(false);
    }

    void ClearAndRefreshWildState() {
        wilds.Clear();
        AddWalkingWilds();
    }

    SymbolViews AddWalkingWilds() {
        const auto logic = Cast<IslandMythBaseGameLogicController>(BaseGameLogicController());
        return wilds.Add(logic->Wilds(), TargetWildSymbolId(*logic));
    }

    void ShowStuckWilds() {
        const auto logic = Cast<IslandMythFreeGameLogicController>(FreeGameLogicController());
        Play(wilds.Add(logic->Wilds(), TargetWildSymbolId(*logic)), "Appear", GameSettings().IslandMythWWAppear2SoundId());
    }

    void Play(const SymbolViews& views, const char* animation, const std::string& soundId) {
        for (const auto& view : views) view->OwnerSceneObject().Get<Animator>()->SetTriggerIfActive(animation);
        if (!views.IsEmpty()) PlayWalkingWildAudio(soundId);
    }

    // A sound that is still playing does not start again.
    void PlayWalkingWildAudio(const std::string& soundId) {
        if (!walkingWildPlayingAudioList.Contains(soundId) && AudioUtils::PlayAudioClip(soundId)) walkingWildPlayingAudioList.Add(soundId);
    }

    void OnAudioPlayEndedEvent(const BaseAudioEvent& event) { walkingWildPlayingAudioList.Remove(event.AudioClipId()); }

    WalkingWilds wilds{*this};
    List<std::string> walkingWildPlayingAudioList;
    bool isWalkingWildWinAudioPlayed = false;

    Ref<SideBetSelector> symbolSelectorView;

    FIELDS(IslandMythMachineView, BaseSlotsMachineView, symbolSelectorView)
};

// A mask. Over a cell it takes that cell's part in a win, which a scatter under it shares.
class IslandMythWalkingWildView : public BaseReelSymbolComponent {
public:
    void ToggleAnimation(bool animating) override {
        Base::ToggleAnimation(animating);
        if (OwnerReelView()->Covers().At(ResultIndex()).Get() != this) return;
        if (animating) Cast<IslandMythMachineView>(Machine())->OnWildWins();
        const auto covered = OwnerReelView()->CurrentResultSymbols().At(ResultIndex());
        if (covered && covered->IsScatterSymbol()) covered->ToggleAnimation(animating);
    }

    FIELDS(IslandMythWalkingWildView, BaseReelSymbolComponent)
};

// The hooks that add free spins celebrate with the wins.
class IslandMythResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        Base::HighlightAllWinningSymbols(playSounds);
        ToggleHooks(true);
    }

    void ClearAllSymbolsHighlights() override {
        ToggleHooks(false);
        Base::ClearAllSymbolsHighlights();
    }

protected:
    void ExecuteAdditionalSpinsSequence() override {
        if (parentMachineView->IsExtraSpinsAwarded()) ToggleHooks(true);
        Base::ExecuteAdditionalSpinsSequence();
    }

private:
    void ToggleHooks(bool isOn) { Cast<IslandMythMachineView>(parentMachineView)->ToggleFreeGameExtraSpinsSymbolsAnimation(isOn); }

    FIELDS(IslandMythResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// Announces extra spins with a sound of its own.
class IslandMythAdditionalSequence : public BaseFreeGameAdditionalSequenceView {
protected:
    std::string ExtraSpinAudioId() const override { return GameSettings().IslandMythExtraSpinsAudioId(); }

    FIELDS(IslandMythAdditionalSequence, BaseFreeGameAdditionalSequenceView)
};

COMPONENT(IslandMythMachineView)
COMPONENT(IslandMythWalkingWildView)
COMPONENT(IslandMythResultsRenderer)
COMPONENT(IslandMythAdditionalSequence)

}
