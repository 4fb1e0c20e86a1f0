#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveReels.h"

#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSettings.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

COMPONENT(MooseMaxTroveReelSymbolView)
COMPONENT(MooseMaxTroveReelView)

namespace {
constexpr float EHS_SYMBOL_FADING_DUR = 1;
}

void MooseMaxTroveReelSymbolView::FadeInAsSticky() {
    const auto show = [this](float alpha) {
        for (const auto& image : {backgroundVFX, symbolImage}) image->SetColor(image->GetColor().WithAlpha(alpha));
        ToggleBacking(alpha >= 1);
    };
    show(0);
    backgroundVFX->OwnerSceneObject().SetActive(true);
    fade = Tween::Value(0, 1, EHS_SYMBOL_FADING_DUR, {this, show});
}

void MooseMaxTroveReelSymbolView::OnReturnedToPool() {
    fade.Kill();
    backgroundVFX->OwnerSceneObject().SetActive(false);
    Base::OnReturnedToPool();
}

void MooseMaxTroveReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    ShowCoveredSymbols();
    Covers().TurnAway();
}

void MooseMaxTroveReelView::ClearAllStickySymbols() {
    ShowCoveredSymbols();
    Covers().Release();
}

void MooseMaxTroveReelView::ShowCoveredSymbols() {
    for (const auto& cover : Covers().Views())
        if (const auto covered = CurrentResultSymbols().At(cover->ResultIndex())) covered->Show();
}

// Hides the symbols that lie behind the side bet's extra symbols, but still plays their landing sounds.
void MooseMaxTroveReelView::OnBounceSequenceDone() {
    for (const auto& view : CurrentResultSymbols())
        if (Covers().At(view->ResultIndex())) view->Hide();
    Base::OnBounceSequenceDone();
    for (const auto& view : CurrentResultSymbols())
        if (const auto symbol = Cast<LandingSymbolView>(view))
            symbol->Land(GameSettings().MooseMaxTroveLandingSoundDict().Get(view->SymbolId()));
}

}
