#pragma once
#include "engine/animation/Animator.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include "game/machines/kit/walking/WalkingWilds.h"
#include "game/machines/kit/walking/WildCovers.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane {

// What the symbols and the results renderer of a machine with walking wilds ask of its view.
class IWalkingWildsMachine {
public:
    virtual ~IWalkingWildsMachine() = default;
    virtual void OnWildWins() = 0;
    virtual void ToggleFreeGameExtraSpinsSymbolsAnimation(bool isOn) = 0;
};

// The view of a machine whose wilds walk down the reels in the base game, one row with each spin, and stay where they land in the free
// game. The machine's logics must be a WalkingWildsLogic and a StuckWildsLogic. Its settings, such as "WWMoveSoundId", name the sounds of
// the wilds.
template <class View> class WithWalkingWilds : public View, public IWalkingWildsMachine {
public:
    void OnPopulate() override {
        View::OnPopulate();
        GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayEnded, {this, &WithWalkingWilds::OnAudioPlayEndedEvent});
        GameEngine::AddEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged, {this, &WithWalkingWilds::OnBetStateChanged});
    }

    void OnBettingChanged() override {
        View::OnBettingChanged();
        OnBetStateChanged();
    }

    void StartSpin() override {
        if (AreWildsWalking()) {
            const auto [walking, leaving] = wilds.Walk(wildsSlide);
            Play(walking, "Walk", "WWMoveSoundId");
            Play(leaving, "Disappear", "WWDisappearSoundId");
        }
        View::StartSpin();
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        wilds.AfterWalk({this, [=, this] { View::OnSpinResultReadyEvent(event); }});
    }

    void SetReelsSpinData() override {
        View::SetReelsSpinData();
        if (this->IsInFreeGame()) ShowStuckWilds();
        else if (AreWildsWalking()) Play(AddWalkingWilds(), "Appear", "WWAppear1SoundId");
    }

    void OnResultRenderCompleted() override {
        isWalkingWildWinAudioPlayed = false;
        View::OnResultRenderCompleted();
    }

    void StartFreeGameSequence() override {
        wilds.LeaveOnStrips();
        View::StartFreeGameSequence();
    }

    void SwitchToStandardGame() override {
        this->ResultsRenderer()->ClearAllSymbolsHighlights();
        this->ToggleAllSymbolsAnimations(false);
        ClearAndRefreshWildState();
        View::SwitchToStandardGame();
        ShowLastFace(*this); // brings back the symbols of the base game, which `LeaveOnStrips` has replaced by wilds
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        View::ResumeGameSession(reply);
        if (!this->IsInFreeGame()) return;
        wilds.Clear();
        ShowStuckWilds();
    }

    void OnWildWins() override {
        if (!std::exchange(isWalkingWildWinAudioPlayed, true)) PlayWalkingWildAudio("WWWinSoundId");
    }

    void ToggleFreeGameExtraSpinsSymbolsAnimation(bool isOn) override {
        for (const auto& symbol : this->GetSymbolViewsInResult(this->OwnSetting("BonusExtraFreeSpinSymbolId"))) {
            symbol->ToggleAnimation(isOn);
            symbol->ToggleHighlight(false);
            symbol->ToggleDim(false);
        }
    }

protected:
    // Whether wilds walk as a spin starts. A machine may answer false during a feature of its base game.
    virtual bool AreWildsWalking() const { return this->IsInStandardGame(); }
    // Override it to animate the wilds that appear after a change of the bet, or after a free game.
    virtual void OnWildsShown(const SymbolViews&) {}
    virtual void OnWildsStuck(const SymbolViews& stuck) { Play(stuck, "Appear", "WWAppear2SoundId"); }

    void PopulateReels() override {
        View::PopulateReels();
        AddWalkingWilds();
    }

    // Starts an animation on all `views`, and plays one sound. `soundSetting` names the setting with the sound's id; without that setting
    // there is no sound.
    void Play(const SymbolViews& views, const char* animation, const char* soundSetting) {
        for (const auto& view : views) view->OwnerSceneObject().template Get<Animator>()->SetTriggerIfActive(animation);
        if (!views.IsEmpty()) PlayWalkingWildAudio(soundSetting);
    }

private:
    void OnBetStateChanged() {
        if (!AreWildsWalking() || this->IsSpinning()) return;
        this->ResultsRenderer()->ClearAllSymbolsHighlights();
        this->ResultsRenderer()->Skip();
        if (!AreWildsWalking()) return; // `Skip` may have started a feature in which no wilds walk
        ClearAndRefreshWildState();
        this->ToggleAllSymbolsAnimations(false);
    }

    void ClearAndRefreshWildState() {
        wilds.Clear();
        OnWildsShown(AddWalkingWilds());
    }

    SymbolViews AddWalkingWilds() { return AddWilds(*Cast<IWildCovers>(this->BaseGameLogicController())); }
    void ShowStuckWilds() { OnWildsStuck(AddWilds(*Cast<IWildCovers>(this->FreeGameLogicController()))); }
    SymbolViews AddWilds(const IWildCovers& covers) { return wilds.Add(covers.WildCells(), covers.WildId()); }

    void PlayWalkingWildAudio(const char* setting) {
        const std::string soundId = this->OwnSetting(setting);
        if (soundId.empty() || walkingWildPlayingAudioList.Contains(soundId)) return;
        if (AudioUtils::PlayAudioClip(soundId)) walkingWildPlayingAudioList.Add(soundId);
    }

    void OnAudioPlayEndedEvent(const BaseAudioEvent& event) { walkingWildPlayingAudioList.Remove(event.AudioClipId()); }

    WalkingWilds wilds{*this};
    List<std::string> walkingWildPlayingAudioList;
    bool isWalkingWildWinAudioPlayed = false;

    // Whether the wilds slide down. Else they stand in their next row at once.
    bool wildsSlide = true;

    FIELDS(WithWalkingWilds, View, wildsSlide)
};

// A wild that lies over the symbols of a reel, and moves down by a row with each spin. When its cell wins, it is animated, and so is a
// scatter below it.
class WalkingWildView : public BaseReelSymbolComponent {
public:
    void ToggleAnimation(bool animating) override;

    FIELDS(WalkingWildView, BaseReelSymbolComponent)
};

// A results renderer that also animates the symbols which add free spins.
template <class Renderer> class WithExtraSpinSymbols : public Renderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        Renderer::HighlightAllWinningSymbols(playSounds);
        Toggle(true);
    }

    void ClearAllSymbolsHighlights() override {
        Toggle(false);
        Renderer::ClearAllSymbolsHighlights();
    }

protected:
    void ExecuteAdditionalSpinsSequence() override {
        if (this->parentMachineView->IsExtraSpinsAwarded()) Toggle(true);
        Renderer::ExecuteAdditionalSpinsSequence();
    }

private:
    void Toggle(bool isOn) { Cast<IWalkingWildsMachine>(this->parentMachineView)->ToggleFreeGameExtraSpinsSymbolsAnimation(isOn); }

    FIELDS(WithExtraSpinSymbols, Renderer)
};

}
