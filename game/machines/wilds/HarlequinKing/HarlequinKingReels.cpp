#include "game/machines/wilds/HarlequinKing/HarlequinKingReels.h"

namespace Com::Velquor::Corvane::HarlequinKing {

COMPONENT(HarlequinKingReelSymbolView)

void HarlequinKingReelSymbolView::Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<BaseReelView> ownerReel) {
    Base::Populate(symbolVo, std::move(ownerReel));
    const std::string id(offScreenFgWinHighlighterTemplate->Id());
    if (Machine()->GetOffScreenAnimationSceneObject(id)) return;
    Machine()->PopulateOffScreenAnimation(id, offScreenFgWinHighlighterTemplate);
    Machine()->ToggleOffScreenAnimation(id, false);
}

void HarlequinKingReelSymbolView::ToggleHighlight(bool highlighted, std::string_view color, float opacity) {
    const bool winsInFreeGame = highlighted && Machine()->IsInFreeGame();
    if (winsInFreeGame) ExchangeWinHighlighters();
    Base::ToggleHighlight(highlighted, color, opacity);
    if (winsInFreeGame) ExchangeWinHighlighters();
    else fgWinHighlighter->SetActive(false);
}

void HarlequinKingReelSymbolView::ExchangeWinHighlighters() {
    std::swap(winHighlighter, fgWinHighlighter);
    std::swap(offScreenWinHighlighterTemplate, offScreenFgWinHighlighterTemplate);
}

void HarlequinKingReelSymbolView::OnReturnedToPool() {
    Base::OnReturnedToPool();
    HideWinHighlighters();
}

void HarlequinKingReelSymbolView::HideWinHighlighters() {
    winHighlighter->SetActive(false);
    fgWinHighlighter->SetActive(false);
}

}
