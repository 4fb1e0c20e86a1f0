#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/SkyTalon/SkyTalonSettings.h"
#include "game/machines/wilds/SkyTalon/SkyTalonViews.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::SkyTalon {

MACHINE(SkyTalon, SkyTalonBaseGameLogicController, SkyTalonFreeGameLogicController)
CONFIG_TABLE(SkyTalonFGWildReelWeight, SkyTalonFGWildReelWeightVO)

// Lightning turns one reel wild for a respin. When a free game starts, it strikes all five reels, which become the taller ones of the free
// game. After a large win, an eagle flies.
class SkyTalonMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return ExtendedReelsAnimators.Count() == 5 && Base::IsValidComponent(); }

    bool HasAutomaticRespins() const override { return true; }

    void StartSpin() override {
        if (std::exchange(IsEagleFlyAnimationOn, false)) eagleSkeleton->Play("Idle", {}, {}, true);
        Base::StartSpin();
    }

    // In a spin that has won a respin, no reel turns longer for suspense.
    bool SetAnticipationSounds() override {
        if (!IsRespinPending()) return Base::SetAnticipationSounds();
        extendedReelSpinTimesArr.Clear();
        overrideReelStopSoundArr.Clear();
        return false;
    }

    void OnReelStopped(Ref<BaseReelView> reel) override {
        Cast<SkyTalonReelView>(reel)->UpdateStickySymbols();
        Base::OnReelStopped(std::move(reel));
    }

    void OnAllReelsStopped() override {
        if (!IsRespinPending()) return ShowResults();
        for (const auto& reel : Reels()) {
            const int row = reel->GetFirstResultSymbolIndex(GameSettings().SkyTalonRespinSymbolId(), false);
            if (row < 0) continue;
            // Darkens all symbols on the reels except the bolt that has won the respin. Symbols that are held for the respin lie over the
            // reels, and stay bright.
            const auto bolt = reel->GetSymbolView(row);
            for (const auto& symbol : ResultSymbols(Reels())) symbol->ToggleDim(symbol != bolt);
            bolt->Ring(true);
            const auto& times = IsInFreeGame() ? GameSettings().SkyTalonFGFlashTimeMSArray() : GameSettings().SkyTalonBGFlashTimeMSArray();
            CallAfter(times.At(reel->ReelNumber()) / 1000.0,
                      Hold("the respin symbol", {this, &SkyTalonMachineView::OnRespinSymbolAnimationDone}));
            return;
        }
        OnRespinSymbolAnimationDone();
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (!Record()->IsRespin) return Base::RecordSpinResultAnalytics(featureGameType);
        RecordSpinResultAnalyticsWithGameId(ActiveSlotsConfigVO()->Id + GameSettings().SkyTalonAnalyticsRespinGameIdSuffix(), "RESPIN");
    }

    void ShowMode(MachineMode mode) override {
        MoveFramesOver(mode == MachineMode::Free ? *freeReelsContainer : *reelsContainer);
        sets.Use(mode);
        for (int reel = 0; reel < ExtendedReelsAnimators.Count(); ++reel) AnimateWildReelFrame(reel, false);
    }

    void StartFreeGameSequence() override {
        ToggleHyperBonusOffer(false);
        MoveFramesOver(*reelSwitchReelsContainer);
        baseMachineFitView->onReelExtended = {this, &SkyTalonMachineView::OnSwitchReelExtension};
        baseMachineFitView->onComplete = Hold("the reels' switch", {this, &SkyTalonMachineView::OnSwitchAnimationComplete});
        baseMachineAnimator->SetBool("IsVisible", false);
    }

    void OnFreeGameEnded() override {
        Base::OnFreeGameEnded();
        StickyMap(sets["Free"]).Release();
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        if (!IsRespinPending()) return;
        ShowWildReel();
        for (const auto& reel : Reels()) Cast<SkyTalonReelView>(reel)->UpdateStickySymbols();
    }

protected:
    void PopulateReels() override {
        Base::PopulateReels();
        sets.Add("Base", Reels(), reelsContainer, &baseMachineAnimator->OwnerSceneObject());
        sets.Add("Free", *FreeGameLogicController(), freeReelsContainer, freeMachine);
    }

private:
    Ptr<const SkyTalonSlotDataSTO> Record() const { return Data<SkyTalonSlotDataSTO>(); }
    bool IsRespinPending() const { return Run().left > 0; }

    void OnRespinSymbolAnimationDone() {
        for (const auto& symbol : ResultSymbols(Reels())) {
            symbol->Ring(false);
            symbol->ToggleDim(false);
        }
        AnimateFlash(true, true);
        ShowWildReel();
        ShowResults();
    }

    void ShowWildReel() {
        const int number = Record()->RespinReelIndex;
        if (!Reels().HasIndex(number)) return;
        AnimateWildReelFrame(number, true);
        Reels()[number]->ToggleAllSymbolsAnimations(false);
        Reels()[number]->SetReelDisplayedSymbols(0, WildStripOf(*ActiveController()));
    }

    void ShowResults() {
        if (Record()->IsRespin) AnimateWildReelFrame(Record()->RespinReelIndex, false);
        if (IsInStandardGame() && Saturate::Add(MatchesWinnings(), TotalAdditionalPay()) > WinAnimationThreshold()) {
            eagleSkeleton->Play("Fly");
            AudioUtils::PlayAudioClip(GameSettings().SkyTalonBigWinSoundId());
            IsEagleFlyAnimationOn = true;
        }
        Base::OnAllReelsStopped();
    }

    std::int64_t WinAnimationThreshold() const {
        const auto& logic = BaseGameLogicController();
        const std::int64_t bet = Saturate::Multiply(logic->MinBet(), logic->PendingPlayerBetMultiplier());
        return Saturate::Multiply(bet, std::int64_t(GameSettings().SkyTalonLogoAnimationThreshold()));
    }

    void AnimateFlash(bool playRespinSound, bool playLightningSound) {
        FlashAnimator->SetTrigger("FlashTrigger");
        if (playRespinSound) AudioUtils::PlayAudioClip(GameSettings().SkyTalonRespinSoundId());
        if (playLightningSound) AudioUtils::PlayAudioClip(GameSettings().SkyTalonLightningSoundId());
    }

    void AnimateWildReelFrame(int reel, bool isVisible) {
        if (const auto frame = ExtendedReelsAnimators.At(reel)) frame->SetBool("isVisible", isVisible);
    }

    void MoveFramesOver(const SceneObject& container) { wildReelFrames->SetParentAndResetTransform(container.Parent()); }

    void OnSwitchReelExtension(int number) {
        AnimateFlash(false, number == 0);
        AnimateWildReelFrame(number, true);
        sets["Free"][number]->Transform()->SetParentAndResetTransform(reelSwitchReelsContainer);
    }

    void OnSwitchAnimationComplete() {
        // Normally the symbols that have won a free game fly to its message. Here lightning has already struck them, so the list is empty
        // and none fly.
        StageVeil::Of(*this)->Gather(SymbolViews());
        Base::StartFreeGameSequence();
    }

    ReelSets sets{*this};
    bool IsEagleFlyAnimationOn = false;

    Ref<Animator> baseMachineAnimator, FlashAnimator;
    List<Ref<Animator>> ExtendedReelsAnimators;
    Ref<SceneObject> freeMachine, freeReelsContainer, reelSwitchReelsContainer, wildReelFrames;
    Ref<SkyTalonBaseMachineFitView> baseMachineFitView;
    Ref<Skeleton4AnimationControllerComponent> eagleSkeleton;

    FIELDS(SkyTalonMachineView, BaseSlotsMachineView, baseMachineAnimator, FlashAnimator, freeMachine, ExtendedReelsAnimators,
           freeReelsContainer, reelSwitchReelsContainer, wildReelFrames, baseMachineFitView, eagleSkeleton)
};

COMPONENT(SkyTalonMachineView)
COMPONENT(SkyTalonReelView)
COMPONENT(SkyTalonResultsRenderer)
COMPONENT(SkyTalonBaseMachineFitView)

}
