#include "game/machines/wilds/HarlequinKing/HarlequinKingReels.h"

namespace Com::Velquor::Corvane::HarlequinKing {

COMPONENT(HarlequinKingReelView)
COMPONENT(HarlequinKingReelSymbolView)

std::int64_t WildMultiplierOf(const ISlotsLogicController& logic) {
    return GameSettings().HarlequinKingWildMultipliersList().At(logic.AdditionalBetIndex(), 1);
}

std::string TargetWildSymbolId(const ISlotsLogicController& logic) { return Format("HK_WR_{0}X", WildMultiplierOf(logic)); }

void HarlequinKingReelView::Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index,
                                     const ReelStrip& strip) {
    GameEngine::AddEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged, {this, &HarlequinKingReelView::RefreshWildSymbols});
    Base::Populate(number, row, std::move(machine), index, strip);
}

void HarlequinKingReelView::OnComponentDestroyed() {
    GameEngine::RemoveEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged, {this, &HarlequinKingReelView::RefreshWildSymbols});
    Base::OnComponentDestroyed();
}

void HarlequinKingReelView::RefreshWildSymbols() {
    const std::string target = TargetWildSymbolId(*ActiveController());
    for (int place = 0; place < CurrentDisplayedSymbolsList().Count(); ++place)
        if (CurrentDisplayedSymbolsList()[place]->SymbolId().ends_with('X')) SwapSymbol(place, target, true);
}

void HarlequinKingReelSymbolView::Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<IReelView> ownerReel) {
    Base::Populate(symbolVo, std::move(ownerReel));
    const std::string id(offScreenFgWinHighlighterTemplate->Id());
    if (Machine()->GetOffScreenAnimationSceneObject(id)) return;
    Machine()->PopulateOffScreenAnimation(id, offScreenFgWinHighlighterTemplate);
    Machine()->ToggleOffScreenAnimation(id, false);
}

void HarlequinKingReelSymbolView::ToggleHighlight(bool highlighted, std::string_view color, float opacity) {
    Base::ToggleHighlight(highlighted, color, opacity);
    if (UseCollectionWinbox()) return;
    const bool winsInFreeGame = highlighted && Machine()->IsInFreeGame();
    fgWinHighlighter->SetActive(winsInFreeGame);
    if (!winsInFreeGame) return;
    winHighlighter->SetActive(false);
    Machine()->ToggleOffScreenAnimation(offScreenFgWinHighlighterTemplate->Id(), true);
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
