#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/MintPress/MintPressSettings.h"
#include "game/machines/classic/MintPress/MintPressSlotDataSTO.h"
#include "game/slots/blocks/Lights.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::MintPress {

// Respins cost nothing, and the reply says what the pay entry of its win is worth.
class MintPressBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    bool IsFreeOfCharge() const override { return Spin() && Spin()->RemainingRespins > 0; }
    bool IsRespinTriggered() const { return IsFreeOfCharge() && !Spin()->IsRespin; }
    bool IsRespinRetriggered() const { return IsFreeOfCharge() && Spin()->IsRespin; }
    bool IsAllRespinsDone() const { return Spin() && Spin()->IsRespin && !IsFreeOfCharge(); }

    void SetRespinResumeSTO(const Ptr<BaseSlotDataSTO>& record) {
        SetCurrentSpinData(record);
        SetCurrentSpinBetMultiplier(record->BetMultiplier);
        RefreshCurrentReelsSymbols(record, true);
    }

protected:
    void PayMatchesWins(const SlotPayResults& payResults) override {
        if (payResults.IsEmpty()) return;
        SlotsPayTableEntryVO& entry = *payResults.First()->PayEntryVO;
        entry.RewardAmount1 = Spin()->PayTableEntryReward;
        entry.MatchSymbol = Spin()->PayTableEntryMatchSymbol;
        BaseGameLogicController::PayMatchesWins(payResults);
    }

private:
    Ptr<MintPressSlotDataSTO> Spin() const { return Data<MintPressSlotDataSTO>(); }
};

MACHINE(MintPress, MintPressBaseGameLogicController)

// A press that prints its wins, and plays its respins by itself.
class MintPressMachineView : public LitMachineView {
public:
    bool IsLockedReel(int reel) const { return Logic()->IsFreeOfCharge() && !Spin()->RespinSymbolMap.At(reel, true); }

    void StartSpin() override {
        payoutText->SetText("");
        multiplierText->SetText("");
        FadeMusic(GameSettings().MintPressBGMusicMinVol());
        Base::StartSpin();
    }

    void OnAllReelsStopped() override {
        ShowPrintedWin();
        FadeMusic(GameSettings().MintPressBGMusicMaxVol());
        isInRespins |= Logic()->IsFreeOfCharge();
        Base::OnAllReelsStopped();
    }

    void OnResultRenderCompleted() override {
        if (Logic()->IsRespinTriggered()) return StartRespins();
        if (Logic()->IsAllRespinsDone()) return EndRespins();
        Base::OnResultRenderCompleted();
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        const auto record = Cast<MintPressSlotDataSTO>(reply->CurrentGameSTO);
        if (record->RemainingRespins < 1) return;
        Logic()->SetRespinResumeSTO(record);
        PopulateBettingView();
        ShowLastFace(*this);
        ShowPrintedWin();
        ChangeMode(true, {});
        GameEngine::AudioManager()->ChangeMusicLoop(MusicId(), 0.5f);
    }

    bool BlockCriticalButtons() const override { return isInRespins; }
    bool HasAutomaticRespins() const override { return true; }
    void ToggleBettingControlsActiveState(bool isActive) override { Base::ToggleBettingControlsActiveState(isActive && !isInRespins); }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (Spin()->IsRespin) RecordSpinResultAnalyticsWithGameId(ActiveSlotsConfigVO()->Id + "_RESPIN", "BG_RESPIN");
        else Base::RecordSpinResultAnalytics(featureGameType);
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        lights.Add({leftDecorationLightAnimator, rightDecorationLightAnimator}, {nullptr, "LinesSpin", "LinesWin"});
        lights.Add({lightSetAnimator}, {nullptr, "LightSetSpin", "LightSetWin"});
        for (const auto& light : {leftEdgeLight, rightEdgeLight}) lights.Add(light);
    }

    void SetMachineState(MachineStates state) override {
        Base::SetMachineState(state);
        if (state == MachineStates::Win && Spin()->ProgressivesWins > 0)
            for (const auto& light : {leftEdgeLight, rightEdgeLight}) light->Play("Win2", {}, {}, true);
    }

private:
    Ref<MintPressBaseGameLogicController> Logic() const { return Cast<MintPressBaseGameLogicController>(BaseGameLogicController()); }
    Ptr<MintPressSlotDataSTO> Spin() const { return Data<MintPressSlotDataSTO>(); }
    std::string MusicId() const { return ActiveSlotsConfigVO()->AudioConfigVO()->MusicLoopId; }
    void FadeMusic(float volume) const { MusicDuck::Fade(MusicId(), volume, GameSettings().MintPressBGMusicFadeDuration()); }

    void ShowPrintedWin() {
        const std::int64_t multiplier = Spin()->BetMultiplier;
        payoutText->SetText(FormatCount(multiplier == 0 ? 0 : Spin()->MatchesWins / multiplier));
        multiplierText->SetText(FormatCount(multiplier));
    }

    void StartRespins() {
        AudioUtils::PlayAudioClip(GameSettings().MintPressRespinIntroSoundId());
        ChangeMode(true, {this, [this] { Base::OnResultRenderCompleted(); }});
    }

    void EndRespins() {
        AudioUtils::PlayAudioClip(GameSettings().MintPressRespinOutroSoundId());
        ChangeMode(false, {this, [this] {
                               ToggleSpinButtonInteraction(true);
                               GiveControlsBack();
                               RefreshBettingControls();
                               Base::OnResultRenderCompleted();
                           }});
    }

    void ChangeMode(bool toRespins, Delegate<void()> then) {
        isInRespins = toRespins;
        AddUpWins(toRespins);
        logoTitleAnimator->ResetTrigger(toRespins ? "Normal" : "Respin");
        logoTitleAnimator->SetTrigger(toRespins ? "Respin" : "Normal");
        respinAnimator->SetBool("IsAnimating", toRespins);
        for (int reel = 0; reel < heldMarks.Count(); ++reel) heldMarks[reel]->SetActive(IsLockedReel(reel));
        ToggleSpinButtonInteraction(false);
        ToggleBettingControlsActiveState(false);
        ToggleTopBarCriticalButtons(false);
        CallAfter(GameSettings().MintPressRespinSequenceDelay() / 1000.0, Hold("the respins' sign", std::move(then)));
    }

    // The win meter goes on from respin to respin, and keeps their sum.
    void AddUpWins(bool isOn) {
        const auto renderer = ResultsRenderer();
        renderer->OnGameChanged(isOn);
        renderer->KeepWinsTextAt(renderer->AccumulatedWinnings());
    }

    bool isInRespins = false;

    Ref<Animator> leftDecorationLightAnimator, rightDecorationLightAnimator, lightSetAnimator, logoTitleAnimator, respinAnimator;
    Ref<SkeletonAnimationControllerComponent> leftEdgeLight, rightEdgeLight;
    Ref<Label> payoutText, multiplierText;
    List<Ref<SceneObject>> heldMarks;

    FIELDS(MintPressMachineView, LitMachineView, leftDecorationLightAnimator, rightDecorationLightAnimator, lightSetAnimator,
           logoTitleAnimator, respinAnimator, leftEdgeLight, rightEdgeLight, payoutText, multiplierText, heldMarks)
};

// A reel that counts as stopped at once while it is held.
class MintPressReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        if (!Cast<MintPressMachineView>(OwnerMachineView())->IsLockedReel(ReelNumber()))
            return Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
        ToggleAllSymbolsAnimations(false);
        OnBounceSequenceDone();
    }

    FIELDS(MintPressReelView, BaseReelView)
};

// A printed win need not start on the left or be unbroken, so the reply names its reels.
class MintPressResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    std::int64_t PreviousSpinAccumulatedWinnings() const override { return AccumulatedWinnings() - Logic()->AllWinnings(); }

    void HighlightAllWinningSymbols(bool playSounds) override {
        const Ptr<SlotPayResult> win = CurrentPayResult().At(0);
        const List<bool>& isWinning = parentMachineView->Data<MintPressSlotDataSTO>()->WinningSymbolMap;
        if (win && (!win->LineVO || isWinning.Count() < CurrentReels().Count()))
            GameEngine::LogError("A printed win lacks its line or reels");
        for (const auto& reel : CurrentReels()) {
            const int row = win && win->LineVO ? win->LineVO->Reels.At(reel->ReelNumber(), -1) : -1;
            if (row < 0 || !isWinning.At(reel->ReelNumber())) continue;
            HighlightSymbol(*reel, row, false);
            AnimateWinningSymbol(*reel, row, *win, playSounds);
        }
        if (parentMachineView->HasJackpotWins()) ToggleJackpotSymbols(true, true, playSounds);
    }

    FIELDS(MintPressResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(MintPressMachineView)
COMPONENT(MintPressReelView)
COMPONENT(MintPressResultsRenderer)

}
