#include "game/machines/respins/CrimsonCount/CrimsonCountReels.h"

#include "game/machines/respins/CrimsonCount/CrimsonCountSettings.h"

namespace Com::Velquor::Corvane::CrimsonCount {

COMPONENT(CrimsonCountReelSymbolView)
COMPONENT(CrimsonCountLargeReelView)
COMPONENT(CrimsonCountIndependentReelView)

void CrimsonCountReelSymbolView::ToggleStickyOverlay(bool isShown) {
    if (stickyOverlay) stickyOverlay->SetActive(isShown);
}

void CrimsonCountReelSymbolView::RestartStickyAnim() {
    if (!stickyOverlay || !stickyOverlay->IsActive()) return;
    ToggleStickyOverlay(false);
    ToggleStickyOverlay(true);
}

void CrimsonCountReelSymbolView::OnReturnedToPool() {
    ToggleStickyOverlay(false);
    if (isRespinSymbol) Base::SetDisplayedRespinSymbolValue("");
    Base::OnReturnedToPool();
}

bool CrimsonCountLargeReelView::HasBatSymbol() const {
    return currentResultSymbols.Any([](const auto& view) { return view->SymbolId() == GameSettings().CrimsonCountBatSymbolId(); });
}

void CrimsonCountLargeReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    vampireVFX->SetActive(false);
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
}

void CrimsonCountLargeReelView::SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) {
    vampireVFX->SetActive(false);
    Base::SetReelDisplayedSymbols(index, symbolsSet);
}

void CrimsonCountLargeReelView::StartVampireEffect() {
    const auto darken = [this] {
        dramaticOverlay->SetAlpha(0);
        dramaticOverlay->OwnerSceneObject().SetActive(true);
        Tween::Fade(dramaticOverlay, 1, VAMPIRE_REVEAL_STEP_DUR);
    };
    Sequence::New(this)
        .AppendInterval(VAMPIRE_PRE_REVEAL_DUR)
        .AppendCallback({this, darken})
        .AppendInterval(VAMPIRE_REVEAL_STEP_DUR)
        .AppendCallback({this, &CrimsonCountLargeReelView::ShowVampire})
        .AppendInterval(VAMPIRE_REVEAL_STEP_DUR)
        .AppendCallback({this, [this] { dramaticOverlay->OwnerSceneObject().SetActive(false); }});
}

void CrimsonCountLargeReelView::ShowVampire() {
    for (int row = 0; row < NumberOfDisplayedSymbols(); ++row)
        SwapSymbol(row + BufferSize() / 2, ActiveController()->SlotsConfigVO()->WildSymbolsVOs().First()->Id, true);
    vampireVFX->SetActive(true);
    skeletonController->Play("animation", {}, {}, true);
    Tween::Fade(dramaticOverlay, 0, VAMPIRE_REVEAL_STEP_DUR);
}

Ref<BaseReelSymbolComponent> CrimsonCountIndependentReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex,
                                                                                 bool forSymbolSwap) {
    const auto view = Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
    const auto bat = Cast<CrimsonCountReelSymbolView>(view);
    if (!bat || !bat->IsRespinSymbol() || !IsRespinSymbol()) return view;
    const auto info = GetCurrentSymbolInfo();
    const std::int64_t bet = ActiveController()->PlayerBet();
    bat->SetBatMultiplier(info && bet > 0 ? info->Value / bet : 0);
    return view;
}

}
