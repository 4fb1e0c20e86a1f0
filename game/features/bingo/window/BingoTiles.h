#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/bingo/BingoRecords.h"

namespace Com::Velquor {
class Animator;
class Label;
class Template;
}

namespace Com::Velquor::Corvane {

// One number of the card or of the call sheet.
class BingoNumberTileView : public BaseViewComponent {
public:
    // Below 1 it shows no number.
    void Populate(int number, bool isHit);
    void SetMarked(bool isMarked);
    void SetWinner(bool isWinner);

private:
    Ref<Label> numberText;
    Ref<Animator> animator;
    std::string animationTrigger, winTrigger; // the animator's bools; a tile that cannot win has only the first

    FIELDS(BingoNumberTileView, BaseViewComponent, numberText, animator, animationTrigger, winTrigger)
};

// Tiles in the order in which they were added.
class BingoTileGrid : public BaseViewComponent {
protected:
    void AddTile(int number, bool isHit);
    int TileCount() const { return numberTileViewList.Count(); }
    // Empty, with an error, for an index that the backend should not have sent.
    Ref<BingoNumberTileView> TileAt(int index) const;

private:
    List<Ref<BingoNumberTileView>> numberTileViewList;

    Ptr<Template> numberTileTemplate;
    Ref<SceneObject> tilesContainer;

    FIELDS(BingoTileGrid, BaseViewComponent, numberTileTemplate, tilesContainer)
};

// The player's card. A cell stays unmarked until the ball that hit it has been called.
class BingoCardView : public BingoTileGrid {
public:
    // A card without cells is an empty grid.
    void Populate(const BingoCardTO& card, const List<int>& newNumbers, bool isLive);
    void UpdateMessageText();
    void SetMessageAnimator(bool isExpired);

    // -1 for a number that is not on it.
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

// All numbers of the game, of which those are marked that have been called.
class BingoCallSheetView : public BingoTileGrid {
public:
    void Populate(const BingoCardTO& card, const List<int>& newNumbers);
    // The tile of the number 1 has the index 0.
    void SetNumberTileCalled(int index);

    FIELDS(BingoCallSheetView, BingoTileGrid)
};

}
