#include "engine/animation/Skeleton.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/machines/kit/AnnouncementView.h"
#include "game/machines/meters/OutlawJack/OutlawJackLogic.h"
#include "game/machines/meters/OutlawJack/OutlawJackSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::OutlawJack {

// A dynamite symbol. It burns in its place, or sends a trail of fire up to the strongboxes.
class OutlawJackExpSymbolView : public BaseReelSymbolComponent {
public:
    void SetExpSymbolAnimation(bool isPrimary) {
        ShowLook(isPrimary ? primaryLook : trailLook);
        OwnerReelView()->ToggleSymbolMask(this, false);
    }

    // Lets the dynamite burn in its own cell again, after its trail of fire has hit a strongbox.
    void SettleDown() {
        SetExpSymbolAnimation(true);
        OwnerReelView()->ToggleSymbolMask(this, true);
    }

    void Extinguish() { ShowLook({}); }

    void OnReturnedToPool() override {
        ShowLook({});
        Base::OnReturnedToPool();
    }

private:
    // Shows only `shown`, from the start of its animation. If `shown` is null, shows the plain image.
    void ShowLook(const Ref<SceneObject>& shown) {
        for (const auto& look : {primaryLook, trailLook}) look->SetActive(false);
        if (shown) shown->SetActive(true);
        ToggleImage(!shown);
    }

    Ref<SceneObject> primaryLook, trailLook;

    FIELDS(OutlawJackExpSymbolView, BaseReelSymbolComponent, primaryLook, trailLook)
};

// Strongboxes cover the upper three rows until dynamite symbols blow them open. The cells behind them then take part in the free game and
// in hyper spins, which are free spins of the base game, but not in paid spins.
class OutlawJackMachineView : public BaseSlotsMachineView {
public:
    static constexpr float TrailSeconds = 0.3f, HitSeconds = 0.3f, RestSeconds = 0.5f, IntroSeconds = 1.5f;

    void OnPopulate() override {
        Base::OnPopulate();
        ShowStrongboxes(false);
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        if (IsShowingWinnings()) ResultsRenderer()->Skip();
        BaseLogic()->RefreshCurrentState();
        ShowStrongboxes(true);
    }

    bool HasAutomaticRespins() const override { return true; }

    void StartSpin() override {
        for (const auto& piece : ResultSymbols<OutlawJackExpSymbolView>(Reels())) piece->Extinguish();
        Base::StartSpin();
        const auto last = Record();
        if (last->ShouldResetState && last->BetMultiplier == ActiveController()->CurrentSpinBetMultiplier()) BaseLogic()->ClearState();
        if (last->NumberOfHyperSpins > 0) {
            OpenBlownCells();
            UpdateHyperSpinsCounter(last->NumberOfHyperSpins - 1);
        } else {
            CoverReels(false);
        }
        UpdateDynamicWays();
        frameSkeleton->SetAnimation(0, "Alive 1");
    }

    void PreOnAllReelsStopped() override {
        if (Run().IsOver()) CloseHyperSpins();
        List<Ref<OutlawJackExpSymbolView>> dynamite;
        for (const auto& view : GetSymbolViewsInResult(GameSettings().OutlawJackExpansionSymbolId()))
            if (BaseReelView& reel = *view->OwnerReelView(); Record()->IsHit(reel.ReelNumber()) && !reel.Covers().At(view->ResultIndex()))
                dynamite.Add(Cast<OutlawJackExpSymbolView>(view));
        const auto showResults = [this] {
            ShowStrongboxes(false);
            Base::PreOnAllReelsStopped();
        };
        if (dynamite.IsEmpty()) showResults();
        else Routines::Start(BlowStrongboxes(dynamite, Hold("the dynamite", {this, showResults})));
    }

    void OnAllReelsStopped() override {
        if (Run().IsOver()) HomeViewAnimator()->SetTriggerIfActive("TriggerBaseGame");
        if (MatchesWinnings() > 0) frameSkeleton->SetAnimation(0, "Win");
        Base::OnAllReelsStopped();
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        Base::RecordSpinResultAnalytics(Record()->IsHyperSpin ? "HYPERSPIN" : featureGameType);
    }

    void OnResultRenderCompleted() override {
        const Delegate<void()> goOn{this, [this] { Base::OnResultRenderCompleted(); }};
        if (Run().IsWon()) StartHyperSpinsIntro(Hold("the hyper spins' intro", goOn));
        else if (Run().IsOver() && Record()->AccumulatedWinnings > 0)
            hyperSpinsEndSequence->AnnounceWin(this, GetLocalizedString("OutlawJackHyperSpins"), Record()->AccumulatedWinnings,
                                               Hold("the hyper spins' end", goOn));
        else goOn();
    }

    void UpdateHyperSpinsCounter(int spins) { hyperSpinsText->SetText(ToText(spins)); }

    // Announces the hyper spins that this spin has added, and calls `goOn` afterwards.
    void TellExtraHyperSpins(const Delegate<void()>& goOn) {
        onExtraHyperSpinsShown = Hold("the extra hyper spins", goOn);
        additionalFreeSpinsSequenceView->StartSequence(this, Record()->NumberOfExtraHyperSpins);
    }
    void OnAdditionalHyperSpinsSequenceDone() { std::exchange(onExtraHyperSpinsShown, {})(); }

    // While hyper spins are left, plays their music. After a big win, the base class would go back to the base game's.
    void SwitchGameAudio(const Ptr<SlotAudioConfigVO>& audio) override {
        Base::SwitchGameAudio(audio);
        if (Run().hasBegun && Run().left > 0) PlayHyperSpinsMusic();
    }

    void ShowMode(MachineMode mode) override { frameSkeleton->SetSkin(mode == MachineMode::Free ? "Free Spins" : "Base Game"); }

    void SwitchToStandardGame() override {
        BaseLogic()->RefreshCurrentState();
        Base::SwitchToStandardGame();
        ShowStrongboxes(true);
        ShowLastFace(*this); // also changes the symbols behind the strongboxes, which come into view when the reels turn
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        BaseLogic()->RefreshCurrentState();
        ShowStrongboxes(false);
        if (Run().left > 0) ResumeHyperSpins();
    }

private:
    using State = OutlawJackExpansionStateEntry;

    Ptr<const OutlawJackSlotDataSTO> Record() const { return Data<OutlawJackSlotDataSTO>(); }
    Ref<OutlawJackBaseGameLogicController> BaseLogic() const { return Cast<OutlawJackBaseGameLogicController>(BaseGameLogicController()); }

    const State& CurrentState() const { return IsInFreeGame() ? Record()->FreeGameState : BaseLogic()->CurrentState(); }
    bool AreBlownCellsOpen() const { return IsInFreeGame() || BaseLogic()->AreBlownCellsOpen(); }

    void ShowStrongboxes(bool isAnimated) {
        CoverReels(isAnimated);
        if (AreBlownCellsOpen()) OpenBlownCells();
        UpdateDynamicWays();
    }
    void CoverReels(bool isAnimated) {
        for (const auto& reel : Reels()) CoverReel(*reel, isAnimated);
    }

    // Covers the upper cells of the reel with strongboxes. In free games and hyper spins, cells whose strongbox has been blown open stay
    // uncovered.
    void CoverReel(BaseReelView& reel, bool isAnimated) {
        for (int row = 0; row < State::CoveredRows; ++row) {
            const int hits = CurrentState().RemainingHits({reel.ReelNumber(), row});
            if (hits == 0 && AreBlownCellsOpen()) continue;
            const auto before = reel.Covers().At(row), box = reel.Covers().Stick(row, State::CoverId(row, hits));
            if (box != before && (isAnimated || Record()->ShouldResetState)) Animate(*box, "Appear");
        }
    }

    void OpenBlownCells() {
        for (const auto& reel : Reels()) OpenBlownCells(*reel);
    }
    void OpenBlownCells(BaseReelView& reel) {
        for (int row = 0; row < State::CoveredRows; ++row)
            if (CurrentState().RemainingHits({reel.ReelNumber(), row}) == 0) reel.Covers().Release(row);
    }

    static void Animate(const BaseReelSymbolComponent& box, const char* trigger) {
        box.OwnerSceneObject().Get<Animator>()->SetTriggerIfActive(trigger);
    }

    // Lets one piece of dynamite after the other hit a strongbox.
    Routine BlowStrongboxes(List<Ref<OutlawJackExpSymbolView>> dynamite, Delegate<void()> done) {
        RisingScale scale;
        scale.Begin(dynamite.Count());
        for (const auto& piece : dynamite) {
            NoteProgress();
            BaseReelView& reel = *piece->OwnerReelView();
            AudioUtils::PlayAudioClip(GameSettings().OutlawJackTrailSoundId());
            piece->SetExpSymbolAnimation(false);
            co_await Seconds(TrailSeconds);
            ShakeLowestBox(reel);
            co_await Seconds(HitSeconds);
            CoverReel(reel, false);
            co_await Seconds(RestSeconds);
            piece->SettleDown();
            if (AreBlownCellsOpen()) OpenBlownCells(reel);
            UpdateDynamicWays();
            scale.Next();
        }
        if (AreAllBlown()) {
            Answer<> told;
            CallOutView::Of(*this)->Tell(GetLocalizedString("OutlawJackAllBlown"), told, &waysBadgeText->OwnerSceneObject());
            co_await told;
        }
        done();
    }

    bool AreAllBlown() const {
        return Reels().All([this](const auto& reel) {
            for (int row = 0; row < State::CoveredRows; ++row)
                if (CurrentState().RemainingHits({reel->ReelNumber(), row}) > 0) return false;
            return true;
        });
    }

    static void ShakeLowestBox(BaseReelView& reel) {
        for (int row = State::CoveredRows - 1; row >= 0; --row)
            if (const auto box = reel.Covers().At(row); box && box->SymbolId() != State::CoverId(row, 0)) return Animate(*box, "Attention");
    }

    // Shows how many ways to win the open cells give.
    void UpdateDynamicWays() {
        if (Run().left < 1 && !AreBlownCellsOpen()) return waysBadgeText->SetText(GetLocalizedString("OutlawJackBaseGameWays"));
        int ways = 1;
        for (const auto& reel : Reels()) {
            int open = State::OpenRows;
            for (int row = 0; row < State::CoveredRows; ++row) open += !reel->Covers().At(row);
            ways *= open;
        }
        waysBadgeText->SetText(Format(GetLocalizedString("OutlawJackDynamicWays"), FormatCount(ways)));
    }

    void PlayHyperSpinsMusic() const {
        GameEngine::AudioManager()->ChangeMusicLoop(GameSettings().OutlawJackFreeGameIntroLoopSoundId(), 0.5f);
    }

    void OpenHyperSpins(Delegate<void()> done) {
        PlayHyperSpinsMusic();
        hyperSpinsCounter->SetBool("IsVisible", true);
        hyperSpinsIntroScreen->SetActive(true);
        HomeViewAnimator()->SetTriggerIfActive("TriggerHyperSpins");
        const auto close = [=, this] {
            hyperSpinsIntroScreen->SetActive(false);
            done();
        };
        CallAfter(IntroSeconds, {this, close});
    }

    void StartHyperSpinsIntro(Delegate<void()> done) {
        const auto open = [=, this] {
            AudioUtils::PlayAudioClip(GameSettings().OutlawJackHyperSpinsStartSoundId());
            OpenHyperSpins(done);
        };
        WhenInSight(this, {this, open});
    }

    void ResumeHyperSpins() {
        OpenBlownCells();
        UpdateDynamicWays();
        UpdateHyperSpinsCounter(Run().left - 1);
        OpenHyperSpins({});
    }

    void CloseHyperSpins() {
        SwitchGameAudio(BaseGameLogicController()->SlotsConfigVO()->AudioConfigVO());
        hyperSpinsCounter->SetBool("IsVisible", false);
    }

    Delegate<void()> onExtraHyperSpinsShown;

    Ref<Skeleton> frameSkeleton;
    Ref<Animator> hyperSpinsCounter;
    Ref<SceneObject> hyperSpinsIntroScreen;
    Ref<AnnouncementView> hyperSpinsEndSequence;
    Ref<Label> hyperSpinsText, waysBadgeText;

    FIELDS(OutlawJackMachineView, BaseSlotsMachineView, frameSkeleton, hyperSpinsCounter, hyperSpinsIntroScreen, hyperSpinsEndSequence,
           hyperSpinsText, waysBadgeText)
};

// Lights the dynamite on a reel as soon as the reel stops.
class OutlawJackReelView : public BaseReelView {
protected:
    // Lights the dynamite before it calls the base function, as that may start the dynamite's trail of fire.
    void OnBounceSequenceDone() override {
        if (const auto data = OwnerMachineView()->Data<OutlawJackSlotDataSTO>(); data && data->IsHit(ReelNumber())) LightDynamite();
        Base::OnBounceSequenceDone();
    }

private:
    void LightDynamite() {
        for (const auto& view : CurrentResultSymbols())
            if (const auto dynamite = Cast<OutlawJackExpSymbolView>(view); dynamite && !Covers().At(view->ResultIndex()))
                dynamite->SetExpSymbolAnimation(true);
    }

    FIELDS(OutlawJackReelView, BaseReelView)
};

// Shows the results of a spin. If it has won more hyper spins, which are free spins of the base game, they are announced first.
class OutlawJackResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    void ExecutePreHighlightAll() override {
        const Ref<OutlawJackMachineView> machine = Cast<OutlawJackMachineView>(parentMachineView);
        const auto data = machine->Data<OutlawJackSlotDataSTO>();
        const auto goOn = [=, this] {
            machine->UpdateHyperSpinsCounter(data->NumberOfHyperSpins);
            Base::ExecutePreHighlightAll();
        };
        if (data->NumberOfExtraHyperSpins > 0) machine->TellExtraHyperSpins(ForThisStep({this, goOn}));
        else goOn();
    }

    FIELDS(OutlawJackResultsRenderer, BaseSlotSymbolsResultRenderer)
};

class OutlawJackAdditionalSpinsSequenceView : public BaseFreeGameAdditionalSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        const auto data = owner->Data<OutlawJackSlotDataSTO>();
        areHyperSpins = data->NumberOfExtraHyperSpins > 0;
        oneSpinKey = areHyperSpins ? "OutlawJackEHSText1" : "OutlawJackEFSText1";
        manySpinsKey = areHyperSpins ? "OutlawJackEHSText2" : "OutlawJackEFSText2";
        Base::StartSequence(std::move(owner), spins);
    }

protected:
    void ExecuteOnSequenceCompleteLogic() override {
        if (!areHyperSpins) return Base::ExecuteOnSequenceCompleteLogic();
        additionalSpinsAnimator->OwnerSceneObject().SetActive(false);
        Cast<OutlawJackMachineView>(OwnerMachineView())->OnAdditionalHyperSpinsSequenceDone();
    }

private:
    bool areHyperSpins = false;

    FIELDS(OutlawJackAdditionalSpinsSequenceView, BaseFreeGameAdditionalSequenceView)
};

COMPONENT(OutlawJackExpSymbolView)
COMPONENT(OutlawJackMachineView)
COMPONENT(OutlawJackReelView)
COMPONENT(OutlawJackResultsRenderer)
COMPONENT(OutlawJackAdditionalSpinsSequenceView)

}
