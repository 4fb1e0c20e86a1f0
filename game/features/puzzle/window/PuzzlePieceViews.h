#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/OutlineMask.h"
#include "engine/ui/graphics/Polyline.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

// The puzzle's pieces, how the player drags them, and the cells of the board.
namespace Com::Velquor::Corvane {

class PuzzleAssemblyView;

// Lets the player drag a piece. If he drops it anywhere but on its own cell, it returns to the top of the tray.
class PuzzlePiecePlacementView : public BaseViewComponent, public IDragHandler {
public:
    void Populate(Ref<PuzzleAssemblyView> owner) { board = std::move(owner); }

    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override;

private:
    Ref<PuzzleAssemblyView> board;

    FIELDS(PuzzlePiecePlacementView, BaseViewComponent)
};

// A piece in the tray or on the board. Its scene object is as large as a cell of the board; its tabs reach into the neighbouring cells.
class PuzzlePieceView : public BaseViewComponent {
public:
    void Populate(Ref<PuzzleAssemblyView> owner, bool placeable, int pieceIndex, Ptr<Sprite> sprite);
    int Index() const { return index; }

    // Sets whether the player can move this piece of the tray. If not, it is dimmed and tilted.
    void SetInteractive(bool isInteractive);
    void PlacePiece(Ref<SceneObject> boardPuzzleParent);
    void PlayPopAnimation() { animator->SetTriggerIfActive("Pop"); }

private:
    int index = 0;
    bool isPlaceable = false;

    Ref<Animator> animator;
    Ref<PuzzlePiecePlacementView> dragTarget;
    Ref<OutlineMask> mask;
    Ref<Image> puzzleImage;
    Ref<SceneObject> dimmer;
    List<Ref<Polyline>> rims;
    List<Ref<SceneObject>> visibleWhenPlaceable;

    FIELDS(PuzzlePieceView, BaseViewComponent, animator, dragTarget, mask, puzzleImage, dimmer, rims, visibleWhenPlaceable)
};

// A cell of the board. It shows the outline of its piece, and is highlighted while any piece is dragged over it.
class PuzzlePieceDropTargetView : public BaseViewComponent, public IDropHandler {
public:
    void Populate(Ref<PuzzleAssemblyView> owner, int pieceIndex);
    int Index() const { return index; }
    void SetHover(bool isActive);

    void OnDrop(const PointerEvent& event) override;

private:
    Ref<PuzzleAssemblyView> board;
    int index = 0;

    List<Ref<Polyline>> rims;
    List<Ref<SceneObject>> enableOnCorrectMouseOver;

    FIELDS(PuzzlePieceDropTargetView, BaseViewComponent, rims, enableOnCorrectMouseOver)
};

}
