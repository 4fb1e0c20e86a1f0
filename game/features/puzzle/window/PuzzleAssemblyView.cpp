#include "game/features/puzzle/window/PuzzleAssemblyView.h"

#include "framework/core/GameEngine.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/puzzle/PuzzleManager.h"
#include "game/features/puzzle/window/PuzzleUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(PuzzleAssemblyView)

namespace {

bool IsPictureWhole() { return Puzzle().PlacedPieceIndexes().Count() == PuzzleManager::TotalNumberOfPieces; }

}

bool PuzzleAssemblyView::IsValidComponent() {
    return Base::IsValidComponent() && placeablePiecesTemplate && boardPuzzleParents.Count() == PuzzleManager::TotalNumberOfPieces &&
           puzzleDropTargets.Count() == PuzzleManager::TotalNumberOfPieces;
}

void PuzzleAssemblyView::Populate(const Ptr<Sprite>& picture) {
    puzzleSprites = PuzzleUtils::GenerateSprites(*picture);
    for (const Ref<Image>& image : wholePictures) image->SetSprite(picture);
    for (int i = 0; i < puzzleDropTargets.Count(); ++i) puzzleDropTargets[i]->Populate(this, i);

    for (const Ref<SceneObject>& slot : boardPuzzleParents) slot->RemoveAllChildren();
    for (const int index : Puzzle().PlacedPieceIndexes())
        if (puzzleSprites.HasIndex(index)) MakePiece(index, false, boardPuzzleParents[index]);
    InstantiatePlaceablePieces();
    SetProgressText();

    GameEngine::AddEventListener(PuzzleGameEvent::PuzzlePiecePlaced, {this, &PuzzleAssemblyView::SetProgressText});
    GameEngine::AddEventListener(PuzzleGameEvent::PuzzleTOUpdated, {this, &PuzzleAssemblyView::OnPuzzleTOUpdated});
    RefreshPlaceablePieceInteractivity(false);
}

Ref<PuzzlePieceView> PuzzleAssemblyView::MakePiece(int index, bool isPlaceable, Ref<SceneObject> parent) {
    const auto piece = placeablePiecesTemplate->Instantiate<PuzzlePieceView>(std::move(parent));
    piece->Populate(this, isPlaceable, index, puzzleSprites[index]);
    return piece;
}

// Rebuilds the tray only if its pieces have changed. Otherwise each reply would interrupt a player who already drags the next piece.
void PuzzleAssemblyView::OnPuzzleTOUpdated() {
    if (spawnedPlaceablePieces.Select([](const auto& piece) { return piece->Index(); }) == Puzzle().UnplacedPieceIndexes()) return;
    InstantiatePlaceablePieces();
    RefreshPlaceablePieceInteractivity(false);
}

void PuzzleAssemblyView::InstantiatePlaceablePieces() {
    for (const Ref<PuzzlePieceView>& piece : std::exchange(spawnedPlaceablePieces, {})) piece->Destroy();
    SetDropTargetIndex(-1);
    for (const int index : Puzzle().UnplacedPieceIndexes())
        if (puzzleSprites.HasIndex(index)) spawnedPlaceablePieces.Add(MakePiece(index, true, placeablePiecesParent));
}

void PuzzleAssemblyView::RefreshPlaceablePieceInteractivity(bool popPiece) {
    for (const Ref<PuzzlePieceView>& piece : spawnedPlaceablePieces) {
        const bool isOnTop = piece->OwnerSceneObject().IsLastSibling();
        piece->SetInteractive(isOnTop);
        if (isOnTop && popPiece) piece->PlayPopAnimation();
    }
    hintText->SetText(GetLocalizedString(IsPictureWhole()                   ? "PuzzleHintDone"
                                         : spawnedPlaceablePieces.IsEmpty() ? "PuzzleHintEarn"
                                                                            : "PuzzleHintDrag"));
}

void PuzzleAssemblyView::SetProgressText() {
    puzzlePieceProgressTextField->SetText(
        Format(GetLocalizedString("PuzzleProgressAmount"), Puzzle().PlacedPieceIndexes().Count(), PuzzleManager::TotalNumberOfPieces));
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenCompleted, IsPictureWhole());
}

void PuzzleAssemblyView::SetDropTargetIndex(int index) {
    for (const Ref<PuzzlePieceDropTargetView>& target : puzzleDropTargets) target->SetHover(target->Index() == index);
}

bool PuzzleAssemblyView::AttemptDrop(Ref<PuzzlePieceView> piece, const PuzzlePieceDropTargetView& dropTarget) {
    SetDropTargetIndex(-1);
    if (piece->Index() != dropTarget.Index()) return false;
    spawnedPlaceablePieces.Remove(piece);
    Puzzle().PlacePiece(piece->Index());
    piece->PlacePiece(boardPuzzleParents[piece->Index()]);
    AudioUtils::PlayAudioClip("puzzleSnapSound");
    if (IsPictureWhole()) AudioUtils::PlayAudioClip("fanfareSound");
    RefreshPlaceablePieceInteractivity(true);
    return true;
}

}
