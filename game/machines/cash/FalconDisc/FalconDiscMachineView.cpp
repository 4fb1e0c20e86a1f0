#include "game/machines/cash/FalconDisc/FalconDiscMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/cash/FalconDisc/FalconDiscSettings.h"

namespace Com::Velquor::Corvane::FalconDisc {

COMPONENT(FalconDiscMachineView)

List<Ref<FalconDiscReelView>> FalconDiscMachineView::OrbReels() const {
    return Reels().Select([](const auto& reel) { return Cast<FalconDiscReelView>(reel); });
}

void FalconDiscMachineView::OnPopulate() {
    orbsStack->Populate(this);
    Base::OnPopulate();
}

void FalconDiscMachineView::ShowMode(MachineMode mode) {
    ShowSky(mode == MachineMode::Free);
    if (mode == MachineMode::Free) return;
    for (const auto& reel : OrbReels()) {
        reel->Covers().Release();
        reel->UndimSymbols();
    }
    jackpotMeters->ResetAllMetersState();
    jackpotMeters->ToggleAllMetersVisibility(false);
    orbsStack->ResetStack();
    UpdateKeyArtAnimation("Idle_Base");
}

void FalconDiscMachineView::ShowSky(bool isOfFreeGame) {
    // Starts one animation, and cancels the trigger of the opposite one. Both may be set in one frame, as a resumed machine first shows its
    // base game and then its free game.
    const auto show = [](Animator& sky, bool isShown) {
        sky.ResetTrigger(isShown ? "Disappear" : "Appear");
        sky.SetTrigger(isShown ? "Appear" : "Disappear");
    };
    show(*baseBackgroundAnimator, !isOfFreeGame);
    show(*featureBackgroundAnimator, isOfFreeGame);
}

void FalconDiscMachineView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    Base::ResumeGameSession(reply);
    if (IsInFreeGame() && IsFeature()) ResumeFeature();
    // Shows again the orbs that stick during free spins. Before the first free spin none stick: the reply then lists the orbs that landed
    // in the spin that won the free game.
    if (!IsInFreeGame() || Record()->FreeGameMode != FG_MODE_FREE_SPINS || Record()->CurrentSpin == 0) return;
    for (const auto& reel : OrbReels()) {
        reel->UpdateStickySymbols();
        reel->PlayLandingAnimation();
    }
}

void FalconDiscMachineView::ResumeFeature() {
    orbsStack->ResumeStackedOrbs(Record()->OrbsStack);
    jackpotMeters->ToggleAllMetersVisibility(true);
    jackpotMeters->ResumeMeterState(Record()->JackpotProgressStr);
    if (!orbsStack->IsEmpty()) orbsStack->ResumePopOrb();
}

// In the "orb spins" after the free game, each spin pays the prize of one orb that the player has collected. Takes that orb from the stack
// of orbs before the spin is requested.
bool FalconDiscMachineView::RequestSpin() {
    if (!IsInFreeGame() || !IsReadyToSpin()) return Base::RequestSpin();
    UpdateKeyArtAnimation(IsFeature() ? "OrbCollection" : "Idle_Bonus");
    // If the last request has failed, its orb hasn't been played yet. The request is then sent again without taking another orb.
    if (!IsFeature() || orbsStack->CurrentOrb() || orbsStack->IsEmpty()) return Base::RequestSpin();
    orbsStack->PopOrb(Hold("the next orb", {this, [this] { Base::RequestSpin(); }}));
    return false;
}

void FalconDiscMachineView::StartSpin() {
    if (IsFeatureTrigger())
        for (const auto& reel : Reels()) reel->Covers().Release();
    if (IsInFreeGame() && IsFeature()) jackpotMeters->ToggleAllMetersVisibility(true);
    Base::StartSpin();
}

void FalconDiscMachineView::PreOnAllReelsStopped() {
    if (IsFeatureTrigger() || (IsInFreeGame() && Record()->FreeGameMode == FG_MODE_FREE_SPINS))
        for (const auto& reel : OrbReels()) reel->UpdateStickySymbols();
    Base::PreOnAllReelsStopped();
}

void FalconDiscMachineView::OnAllReelsStopped() {
    if (ResultsRenderer()->HasWins())
        for (const auto& reel : OrbReels()) reel->ToggleLandingSymbolAnimation(false);
    if (IsFreeGameTriggered() && !IsFeature()) {
        SwitchLandingAnimatedSymbols("Win", true);
        for (const auto& reel : OrbReels()) reel->PlayScatterWinAnimation();
    }
    if (orbsStack->CurrentOrb())
        return orbsStack->PlayOrbRewardAnimation(Hold("the orb's award", {this, &FalconDiscMachineView::OnAllReelsStopped}));
    if (!IsFeatureTrigger() && !(IsFreeGameTriggered() && IsFeature())) return Base::OnAllReelsStopped();
    orbsStack->StackOrbs(Record()->TransferSymbols, Hold("the orbs' way to the falcon", {this, [this] { Base::OnAllReelsStopped(); }}));
}

// If new orbs have landed in one of the orb spins, lets them fly to the stack of orbs. Each orb in the stack gives one more spin.
void FalconDiscMachineView::OnResultRenderCompleted() {
    const bool hasNewOrbs = IsInFreeGame() && IsFeature() && !IsFeatureTrigger() && !Record()->TransferSymbols.IsEmpty();
    if (!hasNewOrbs || Record()->CurrentSpin == 0 || IsResuming()) return Base::OnResultRenderCompleted();
    orbsStack->StackOrbs(Record()->TransferSymbols, Hold("the new orbs", {this, [this] { Base::OnResultRenderCompleted(); }}));
}

void FalconDiscMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    Base::RecordSpinResultAnalytics(IsInFreeGame() ? Record()->FreeGameMode : featureGameType);
}

void FalconDiscMachineView::OnFreeGamesSequenceComplete() {
    Base::OnFreeGamesSequenceComplete();
    // Hides the counter of free spins during the orb spins. Each of them takes an orb from a stack, so the stack shows how many are left.
    if (IsFeature()) ToggleFreeGamesContainer(false);
}

void FalconDiscMachineView::OnAdditionalGamesSequenceComplete() {
    if (IsFeature()) ToggleFreeGamesContainer(false);
    Base::OnAdditionalGamesSequenceComplete();
}

void FalconDiscMachineView::UpdateKeyArtAnimation(const std::string& name, bool loops, bool force) {
    if (std::exchange(currentKeyArtAnimation, name) == name && !force) return;
    (IsInFreeGame() ? featureKeyArtSkeleton : baseKeyArtSkeleton)->Play(name, {}, {}, loops);
}

List<std::string> FalconDiscMachineView::LandingSymbolIds() const {
    List<std::string> ids{GameSettings().FalconDiscOrbSymbolId()};
    for (const auto* symbols : {&ActiveSlotsConfigVO()->WildSymbolsVOs(), &ActiveSlotsConfigVO()->ScatterSymbolsVOs()})
        for (const auto& symbol : *symbols) ids.Add(symbol->Id);
    return ids;
}

void FalconDiscMachineView::SwitchLandingAnimatedSymbols(const std::string& name, bool loops) {
    if (std::exchange(currentSymbolLandingAnimation, name) == name) return;
    for (const std::string& id : LandingSymbolIds())
        if (const auto film = GetOffScreenAnimationSceneObject(id))
            film->Get<SkeletonAnimationControllerComponent>()->Play(name, {}, {}, loops);
}

void FalconDiscMachineView::TriggerOrbAnimation(int col, int row, std::string_view name) {
    const auto reel = Reels().At(col);
    if (!reel || !reel->CurrentResultSymbols().HasIndex(row)) return;
    const auto orb = Cast<FalconDiscReelSymbolView>(reel->CurrentResultSymbols()[row]);
    const auto cover = Cast<FalconDiscReelSymbolView>(reel->Covers().At(row));
    if (orb->IsOrb()) {
        orb->DisableAllOrbTextVisibility();
        orb->PlayOrbAnimation(name);
    }
    if (cover && cover->IsOrb()) cover->PlayOrbAnimation(name);
    AudioUtils::PlayAudioClip(GameSettings().FalconDiscOrbDissolveSoundId());
}

}
