#include "game/features/bingo/window/BingoTiles.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/features/bingo/BingoManager.h"
#include "game/features/bingo/window/BingoView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BingoNumberTileView)
COMPONENT(BingoTileGrid)
COMPONENT(BingoCardView)
COMPONENT(BingoCallSheetView)

void BingoNumberTileView::Populate(int number, bool isHit) {
    SetMarked(isHit);
    SetWinner(false);
    numberText->OwnerSceneObject().SetActive(number >= 1);
    numberText->SetText(std::to_string(number));
}

void BingoNumberTileView::SetMarked(bool isMarked) { animator->SetBool(animationTrigger, isMarked); }

void BingoNumberTileView::SetWinner(bool isWinner) {
    if (!winTrigger.empty()) animator->SetBool(winTrigger, isWinner);
}

void BingoTileGrid::AddTile(int number, bool isHit) {
    const auto tile = numberTileTemplate->Instantiate<BingoNumberTileView>(tilesContainer);
    tile->OwnerSceneObject().SetName(Format("tile{0}", TileCount()));
    numberTileViewList.Add(tile)->Populate(number, isHit);
}

Ref<BingoNumberTileView> BingoTileGrid::TileAt(int index) const {
    if (!numberTileViewList.HasIndex(index)) GameEngine::LogError("[{0}] has no tile [{1}]", OwnerSceneObject().Name(), index);
    return numberTileViewList.At(index);
}

void BingoCardView::Populate(const BingoCardTO& card, const List<int>& newNumbers, bool isLive) {
    cells = card.CardConfigCells;
    if (!isLive) UpdateMessageText();
    SetMessageAnimator(!isLive);

    const List<int> hits = ParseBingoNumbers(card.HitIndices);
    for (int i = 0; i < cells.Count(); ++i) AddTile(cells[i], hits.Contains(i) && !newNumbers.Contains(cells[i]));
    const int size = BingoView::Manager()->BingoConfigTo()->Size;
    while (cells.IsEmpty() && TileCount() < size * size) AddTile(0, false);
}

void BingoCardView::UpdateMessageText() {
    const Ref<BingoManager> bingo = BingoView::Manager();
    const char* key = bingo->CurrentBingoCardTo()->IsWon || bingo->IsPrizeAwarded() ? "BingoCardWon"
                      : bingo->IsCooldownEnded() || cells.IsEmpty()                 ? "BingoSpin"
                      : bingo->IsRoundExpired()                                     ? "BingoExpired"
                                                                                    : nullptr;
    messageText->SetText(key ? GetLocalizedString(key) : "");
}

void BingoCardView::SetMessageAnimator(bool isExpired) { expiredAnimator->SetBool("IsExpired", isExpired); }

void BingoCardView::SetWinningTiles(const List<int>& indices) {
    for (const int index : indices)
        if (const auto tile = TileAt(index)) tile->SetWinner(true);
}

void BingoCallSheetView::Populate(const BingoCardTO& card, const List<int>& newNumbers) {
    const List<int> called = ParseBingoNumbers(card.DroppedNumbers);
    for (int number = 1, last = BingoView::Manager()->BingoConfigTo()->MaxNumber; number <= last; ++number)
        AddTile(number, called.Contains(number) && !newNumbers.Contains(number));
}

void BingoCallSheetView::SetNumberTileCalled(int index) {
    if (const auto tile = TileAt(index)) tile->SetMarked(true);
}

}
