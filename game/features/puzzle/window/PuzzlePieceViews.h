#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/OutlineMask.h"
#include "engine/ui/graphics/Polyline.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

// A piece, the hand that moves it, and the places where it may be put down.
namespace Com::Velquor::Corvane {

class PuzzleAssemblyView;

// Lets the piece on its object follow the pointer. Unless a place takes it, the piece goes back on top of the tray.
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

// One piece, in the tray or on the board. Its object is as large as its cell, and its tabs reach beyond that.
class PuzzlePieceView : public BaseViewComponent {
public:
    void Populate(Ref<PuzzleAssemblyView> owner, bool placeable, int pieceIndex, Ptr<Sprite> sprite);
    int Index() const { return index; }

    // Call this only for a piece in the tray. One that must wait lies dimmed and askew.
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

// One cell of the board. It draws the outline of its piece, and lights up under any piece that is held over it.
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
