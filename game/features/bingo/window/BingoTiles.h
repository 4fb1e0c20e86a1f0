#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/bingo/BingoRecords.h"

namespace Com::Velquor {
class Animator;
class Label;
class Template;
}

namespace Com::Velquor::Corvane {

// A tile with one number, on the player's card or on the sheet of all numbers.
class BingoNumberTileView : public BaseViewComponent {
public:
    // A `number` below 1 gives a tile without a number.
    void Populate(int number, bool isHit);
    void SetMarked(bool isMarked);
    void SetWinner(bool isWinner);

private:
    Ref<Label> numberText;
    Ref<Animator> animator;
    // The animator's parameters for a marked and for a winning tile. `winTrigger` is empty if the tile can't win.
    std::string animationTrigger, winTrigger;

    FIELDS(BingoNumberTileView, BaseViewComponent, numberText, animator, animationTrigger, winTrigger)
};

// A grid of tiles with numbers: the player's card, or the sheet of all numbers.
class BingoTileGrid : public BaseViewComponent {
protected:
    void AddTile(int number, bool isHit);
    int TileCount() const { return numberTileViewList.Count(); }
    // The tile at that index. If there is none, as the backend has sent a wrong index, logs an error and returns null.
    Ref<BingoNumberTileView> TileAt(int index) const;

private:
    List<Ref<BingoNumberTileView>> numberTileViewList;

    Ptr<Template> numberTileTemplate;
    Ref<SceneObject> tilesContainer;

    FIELDS(BingoTileGrid, BaseViewComponent, numberTileTemplate, tilesContainer)
};

// The player's bingo card. While he spins, numbers are drawn (they "drop"). Each is marked here when the window shows its ball.
class BingoCardView : public BingoTileGrid {
public:
    // Shows the card's numbers, and marks those that have dropped. `newNumbers` are marked later, when the window shows their balls. If the
    // card has no numbers yet, its tiles are empty.
    void Populate(const BingoCardTO& card, const List<int>& newNumbers, bool isLive);
    void UpdateMessageText();
    void SetMessageAnimator(bool isExpired);

    // The index of the number's cell; -1 if the card doesn't have that number.
    int NumberIndex(int number) const { return number < 1 ? -1 : cells.IndexOf(number); }
    void SetNumberHit(int index) { TileAt(index)->SetMarked(true); }
    Vec2 WorldPositionOf(int index) const { return TileAt(index)->OwnerSceneObject().WorldPosition(); }
    void SetWinningTiles(const List<int>& indices);

private:
    List<int> cells;

    Ref<Animator> expiredAnimator;
    Ref<Label> messageText;

    FIELDS(BingoCardView, BingoTileGrid, expiredAnimator, messageText)
};

// The sheet of all numbers of the game. Those whose balls have been shown are marked.
class BingoCallSheetView : public BingoTileGrid {
public:
    void Populate(const BingoCardTO& card, const List<int>& newNumbers);
    // Marks the tile at that index. The number 1 has the index 0.
    void SetNumberTileCalled(int index);

    FIELDS(BingoCallSheetView, BingoTileGrid)
};

}
