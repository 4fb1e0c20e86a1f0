#include "game/machines/cash/FalconDisc/FalconDiscReels.h"

#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/cash/FalconDisc/FalconDiscMachineView.h"
#include "game/machines/cash/FalconDisc/FalconDiscSettings.h"

namespace Com::Velquor::Corvane::FalconDisc {

COMPONENT(FalconDiscReelSymbolView)
COMPONENT(FalconDiscReelView)

bool FalconDiscReelSymbolView::IsValidComponent() {
    const bool hasOrbParts = creditText && multiplierText && jackpotText && multiplierContainer && orbAnimator;
    return hasOrbParts == isOrb && Base::IsValidComponent();
}

void FalconDiscReelSymbolView::SetOrbDisplay(const FalconDiscTransferSymbol& shown) {
    DisableAllOrbTextVisibility();
    if (shown.Type == ORB_TYPE_CREDIT) {
        creditText->SetText(GetLocalizedString("FalconDiscCoins"));
        creditText->OwnerSceneObject().SetActive(true);
    } else if (shown.Type == ORB_TYPE_MULTIPLIER) {
        multiplierText->SetText(Format("x{0}", shown.Multiplier));
        multiplierContainer->SetActive(true);
    } else if (shown.Type == ORB_TYPE_JACKPOT) {
        jackpotText->OwnerSceneObject().SetActive(true);
    } else return;
    orb = shown;
}

void FalconDiscReelSymbolView::SetNonWinOrbDisplay() {
    const int multiplier = Random::Shared().Pick(List{0, 2, 3, 5});
    SetOrbDisplay({.Type = multiplier == 0 ? ORB_TYPE_JACKPOT : ORB_TYPE_MULTIPLIER, .Multiplier = multiplier});
}

void FalconDiscReelSymbolView::DisableAllOrbTextVisibility() {
    creditText->OwnerSceneObject().SetActive(false);
    multiplierContainer->SetActive(false);
    jackpotText->OwnerSceneObject().SetActive(false);
}

void FalconDiscReelSymbolView::OnReturnedToPool() {
    if (isOrb) PlayOrbAnimation("Idle");
    Base::OnReturnedToPool();
}

bool FalconDiscReelView::ShouldDimSymbols() const {
    return OwnerMachineView()->IsInFreeGame() && (Record()->IsFeatureTrigger || Record()->FreeGameMode == FG_MODE_FREE_SPINS);
}

// The orb at an index of the reel strip. If orbs stick, the reply also lists those of earlier spins, whose indices are out of date. So only
// the present spin's orbs are searched.
Ptr<FalconDiscTransferSymbol> FalconDiscReelView::OrbAt(int symbolIndex) const {
    const auto data = Record();
    return ShouldDimSymbols() ? data->GetTransferSymbolByIndex(ReelNumber(), symbolIndex,
                                                               OwnerMachineView()->FreeGameLogicController()->CurrentNumberOfSpins())
                              : data->GetTransferSymbolByIndex(ReelNumber(), symbolIndex);
}

Ref<BaseReelSymbolComponent> FalconDiscReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const auto view = Cast<FalconDiscReelSymbolView>(Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap));
    if (!view) return {};
    view->ToggleSymbolDimmer(ShouldDimSymbols());
    if (!view->IsOrb()) return view;
    if (const auto orb = OrbAt(symbolIndex)) view->SetOrbDisplay(*orb);
    else view->SetNonWinOrbDisplay();
    return view;
}

SymbolViews FalconDiscReelView::LandingSymbols() const {
    const List<std::string> ids = Cast<FalconDiscMachineView>(OwnerMachineView())->LandingSymbolIds();
    return CurrentResultSymbols().Where(
        [&](const auto& view) { return ids.Contains(view->SymbolId()) && GetSymbolView(view->ResultIndex()) == view; });
}

void FalconDiscReelView::OnBounceDownComplete() {
    if (CurrentResultSymbols().Any([](const auto& view) { return Cast<FalconDiscReelSymbolView>(view)->IsOrb(); }))
        AudioUtils::PlayAudioClip(GameSettings().FalconDiscOrbLandingSoundId());
    PlayLandingAnimation();
    Base::OnBounceDownComplete();
}

void FalconDiscReelView::PlayLandingAnimation() {
    if (LandingSymbols().IsEmpty()) return;
    Cast<FalconDiscMachineView>(OwnerMachineView())->SwitchLandingAnimatedSymbols("Landing", false);
    ToggleLandingSymbolAnimation(true);
}

void FalconDiscReelView::ToggleLandingSymbolAnimation(bool isOn) {
    for (const auto& view : LandingSymbols()) view->ToggleAnimation(isOn);
}

void FalconDiscReelView::PlayScatterWinAnimation() {
    for (const auto& view : LandingSymbols()) view->ToggleAnimation(view->IsScatterSymbol());
}

void FalconDiscReelView::UpdateStickySymbols() {
    for (int row = 0; row < NumberOfDisplayedSymbols(); ++row) {
        const auto orb = Record()->GetTransferSymbol(ReelNumber(), row);
        if (!orb || Covers().At(row)) continue;
        const auto cover = Cast<FalconDiscReelSymbolView>(Covers().Stick(row, GameSettings().FalconDiscOrbSymbolId()));
        cover->SetOrbDisplay(*orb);
        cover->ToggleAnimation(true);
    }
}

void FalconDiscReelView::UndimSymbols() {
    for (const auto& view : CurrentDisplayedSymbolsList()) Cast<FalconDiscReelSymbolView>(view)->ToggleSymbolDimmer(false);
}

}
