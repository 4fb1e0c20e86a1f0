#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/puzzle/window/PuzzlePieceViews.h"

namespace Com::Velquor::Corvane {

// The board, and a tray with the pieces to place. They lie in a pile, of which only the top piece can be moved.
class PuzzleAssemblyView : public BaseViewComponent {
public:
    void Populate(const Ptr<Sprite>& picture);

    // Places the piece if it belongs on `dropTarget`. Returns false if not.
    bool AttemptDrop(Ref<PuzzlePieceView> piece, const PuzzlePieceDropTargetView& dropTarget);
    // Highlights only the cell with this index, or none for -1.
    void SetDropTargetIndex(int index);
    void RefreshPlaceablePieceInteractivity(bool popPiece);

    const Ref<SceneObject>& DragParent() const { return dragParent; }
    const Ref<SceneObject>& PlaceablePieceParent() const { return placeablePiecesParent; }

protected:
    bool IsValidComponent() override;

private:
    Ref<PuzzlePieceView> MakePiece(int index, bool isPlaceable, Ref<SceneObject> parent);
    void OnPuzzleTOUpdated();
    void InstantiatePlaceablePieces();
    void SetProgressText();

    List<Ptr<Sprite>> puzzleSprites;
    List<Ref<PuzzlePieceView>> spawnedPlaceablePieces;

    Ref<Label> puzzlePieceProgressTextField, hintText;
    List<Ref<SceneObject>> boardPuzzleParents;
    List<Ref<PuzzlePieceDropTargetView>> puzzleDropTargets;
    Ptr<Template> placeablePiecesTemplate;
    Ref<SceneObject> placeablePiecesParent, dragParent;
    List<Ref<Image>> wholePictures;
    List<Ref<SceneObject>> visibleWhenCompleted;

    FIELDS(PuzzleAssemblyView, BaseViewComponent, puzzlePieceProgressTextField, hintText, boardPuzzleParents, puzzleDropTargets,
           placeablePiecesTemplate, placeablePiecesParent, dragParent, wholePictures, visibleWhenCompleted)
};

}
