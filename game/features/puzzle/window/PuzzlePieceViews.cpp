#include "game/features/puzzle/window/PuzzlePieceViews.h"

#include "engine/platform/Input.h"
#include "framework/core/GameEngine.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/puzzle/window/PuzzleAssemblyView.h"
#include "game/features/puzzle/window/PuzzleUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(PuzzlePiecePlacementView)
COMPONENT(PuzzlePieceView)
COMPONENT(PuzzlePieceDropTargetView)

namespace {

void TraceOutline(const List<Ref<Polyline>>& rims, List<Vec2> outline) {
    outline.Add(outline.First());
    for (const Ref<Polyline>& rim : rims) rim->SetPoints(outline);
}

// The angle at which a piece lies in the pile: 9 to 24 degrees to either side, always the same for each piece.
float TiltInPile(int piece) { return float(9 + piece * 7 % 16) * (piece % 2 ? 1.f : -1.f); }

}

void PuzzlePiecePlacementView::OnBeginDrag(const PointerEvent&) {
    OwnerSceneObject().SetParent(board->DragParent());
    AudioUtils::PlayAudioClip("puzzleLiftSound");
}

void PuzzlePiecePlacementView::OnDrag(const PointerEvent& event) {
    const Vec2 place = event.LocalPosition(*board->DragParent());
    const auto text = [](Vec2 point) { return Format("({0}, {1})", point.x, point.y); };
    GameEngine::LogEntry("Drag Data: localPosition: {0}, eventData.Position: {1}, input.MousePos: {2}", text(place), text(event.position),
                         text(Input::PointerPosition()));
    OwnerSceneObject().SetLocalPosition(place);

    int hovered = -1;
    for (const Ref<SceneObject>& object : event.hovered)
        if (const auto target = object->Get<PuzzlePieceDropTargetView>()) hovered = target->Index();
    board->SetDropTargetIndex(hovered);
}

void PuzzlePiecePlacementView::OnEndDrag(const PointerEvent&) {
    OwnerSceneObject().SetParentAndResetTransform(board->PlaceablePieceParent());
    AudioUtils::PlayAudioClip("puzzleReturnSound");
    board->SetDropTargetIndex(-1);
    board->RefreshPlaceablePieceInteractivity(true);
}

void PuzzlePieceView::Populate(Ref<PuzzleAssemblyView> owner, bool placeable, int pieceIndex, Ptr<Sprite> sprite) {
    index = pieceIndex;
    isPlaceable = placeable;
    OwnerSceneObject().SetName(Format("piece{0}", index));
    dragTarget->SetEnabled(false);
    dragTarget->Populate(std::move(owner));
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenPlaceable, isPlaceable);

    const Vec2 cell = OwnerSceneObject().Size();
    const Rect rect = PuzzleUtils::SpriteRectOf(index, cell);
    puzzleImage->SetSprite(std::move(sprite));
    puzzleImage->OwnerSceneObject().SetSize(rect.Size());
    puzzleImage->OwnerSceneObject().SetLocalPosition(rect.Center());
    const List<Vec2> outline = PuzzleUtils::OutlineOf(index, cell);
    mask->SetOutline(outline);
    TraceOutline(rims, outline);
}

void PuzzlePieceView::SetInteractive(bool isInteractive) {
    if (!isPlaceable) return;
    dragTarget->SetEnabled(isInteractive);
    dimmer->SetActive(!isInteractive);
    OwnerSceneObject().SetRotation(isInteractive ? 0 : TiltInPile(index));
}

void PuzzlePieceView::PlacePiece(Ref<SceneObject> boardPuzzleParent) {
    isPlaceable = false;
    OwnerSceneObject().SetParentAndResetTransform(std::move(boardPuzzleParent));
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenPlaceable, false);
    animator->SetTriggerIfActive("Correct");
    dragTarget->SetEnabled(false);
}

void PuzzlePieceDropTargetView::Populate(Ref<PuzzleAssemblyView> owner, int pieceIndex) {
    board = std::move(owner);
    index = pieceIndex;
    TraceOutline(rims, PuzzleUtils::OutlineOf(index, OwnerSceneObject().Size()));
}

void PuzzlePieceDropTargetView::SetHover(bool isActive) {
    SceneObjectExtensions::ToggleVisibilityForEach(enableOnCorrectMouseOver, isActive);
}

void PuzzlePieceDropTargetView::OnDrop(const PointerEvent& event) {
    if (const auto piece = event.dragged->Get<PuzzlePieceView>(); piece && board) board->AttemptDrop(piece, *this);
}

}
