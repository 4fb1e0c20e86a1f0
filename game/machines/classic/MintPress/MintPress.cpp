#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/MintPress/MintPressSettings.h"
#include "game/machines/classic/MintPress/MintPressSlotDataSTO.h"
#include "game/slots/blocks/Lights.h"

namespace Com::Velquor::Corvane::MintPress {

// Takes the amount of a win from the reply. The machine pays the number that the digits on its line form, and the pay table has only
// examples of these numbers.
class MintPressBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

protected:
    void PayMatchesWins(const SlotPayResults& payResults) override {
        if (payResults.IsEmpty()) return;
        SlotsPayTableEntryVO& entry = *payResults.First()->PayEntryVO;
        entry.RewardAmount1 = Spin()->PayTableEntryReward;
        entry.MatchSymbol = Spin()->PayTableEntryMatchSymbol;
        BaseGameLogicController::PayMatchesWins(payResults);
    }

private:
    Ptr<const MintPressSlotDataSTO> Spin() const { return Data<MintPressSlotDataSTO>(); }
};

MACHINE(MintPress, MintPressBaseGameLogicController)

// A money press, on which the player wins the number that the digits on the pay line form. Zeros may be held for a respin.
class MintPressMachineView : public LitMachineView {
public:
    bool IsLockedReel(int reel) const { return Run().left > 0 && !Spin()->RespinSymbolMap.At(reel, true); }

    void StartSpin() override {
        payoutText->SetText("");
        multiplierText->SetText("");
        FadeMusic(GameSettings().MintPressBGMusicMinVol());
        Base::StartSpin();
    }

    void OnAllReelsStopped() override {
        ShowPrintedWin();
        FadeMusic(GameSettings().MintPressBGMusicMaxVol());
        Base::OnAllReelsStopped();
    }

    void OnResultRenderCompleted() override {
        if (!Run().IsWon() && !Run().IsOver()) return Base::OnResultRenderCompleted();
        AudioUtils::PlayAudioClip(Run().IsWon() ? GameSettings().MintPressRespinIntroSoundId()
                                                : GameSettings().MintPressRespinOutroSoundId());
        ChangeMode({this, [this] { Base::OnResultRenderCompleted(); }});
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        if (Run().left < 1) return;
        ShowPrintedWin();
        ChangeMode({});
        GameEngine::AudioManager()->ChangeMusicLoop(MusicId(), 0.5f);
    }

    bool HasAutomaticRespins() const override { return true; }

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
    Ptr<const MintPressSlotDataSTO> Spin() const { return Data<MintPressSlotDataSTO>(); }
    std::string MusicId() const { return ActiveSlotsConfigVO()->AudioConfigVO()->MusicLoopId; }
    void FadeMusic(float volume) const { MusicDuck::Fade(MusicId(), volume, GameSettings().MintPressBGMusicFadeDuration()); }

    void ShowPrintedWin() {
        const std::int64_t multiplier = Spin()->BetMultiplier;
        payoutText->SetText(FormatCount(multiplier == 0 ? 0 : Spin()->MatchesWins / multiplier));
        multiplierText->SetText(FormatCount(multiplier));
    }

    void ChangeMode(Delegate<void()> then) {
        const bool toRespins = Run().left > 0;
        logoTitleAnimator->ResetTrigger(toRespins ? "Normal" : "Respin");
        logoTitleAnimator->SetTrigger(toRespins ? "Respin" : "Normal");
        respinAnimator->SetBool("IsAnimating", toRespins);
        for (int reel = 0; reel < heldMarks.Count(); ++reel) heldMarks[reel]->SetActive(IsLockedReel(reel));
        CallAfter(GameSettings().MintPressRespinSequenceDelay() / 1000.0, Hold("the respins' sign", std::move(then)));
    }

    Ref<Animator> leftDecorationLightAnimator, rightDecorationLightAnimator, lightSetAnimator, logoTitleAnimator, respinAnimator;
    Ref<SkeletonAnimationControllerComponent> leftEdgeLight, rightEdgeLight;
    Ref<Label> payoutText, multiplierText;
    List<Ref<SceneObject>> heldMarks;

    FIELDS(MintPressMachineView, LitMachineView, leftDecorationLightAnimator, rightDecorationLightAnimator, lightSetAnimator,
           logoTitleAnimator, respinAnimator, leftEdgeLight, rightEdgeLight, payoutText, multiplierText, heldMarks)
};

// A reel that can be held during a respin. Then it doesn't spin, but reports at once that it has stopped.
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

// Highlights the digits that form the won number. The reply says on which reels they are, as the number may begin on any reel and have
// gaps.
class MintPressResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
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
