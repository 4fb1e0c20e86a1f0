/*
 * Registers the puzzle's window with the lobby, fills its three tabs and switches between them.
 * `Populate` starts loading the picture as a routine and goes on with the other views, so the
 * board may get its pieces later than the milestones and scores appear. If the picture can't be
 * had, the routine closes the window.
 */
#include "game/features/puzzle/window/PuzzleView.h"

#include "engine/render/Sprite.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/features/puzzle/PuzzleManager.h"
#include "game/lobby/windows/LobbyWindow.h"

namespace Com::Velquor::Corvane {

COMPONENT(PuzzleView)

namespace {

const LobbyWindow window("Puzzle", {.assetId = "$PuzzleAssetId",
                                    .firstUse = {"$PuzzleFUEAssetId", "$PuzzleFUEKey", FirstUse::AtAnyLevel},
                                    .traits = LobbyWindow::MadeAnew | LobbyWindow::SilentRefresh,
                                    .fill = LobbyWindow::Populate<PuzzleView>,
                                    .isActive = [] { return GameEngine::HasService<PuzzleManager>() && Puzzle().IsEventActive(); },
                                    .refresh = [](const JsonValue&, Delegate<void(bool)> done) { Puzzle().Refresh(std::move(done)); }});

// An unclaimed milestone outranks the board, even if there are pieces to place. The board also
// comes first once all milestones are claimed, with or without pieces left.
PuzzleView::State FirstTab() {
    const bool isBoardWanted = Puzzle().HasUnplacedPieces() || Puzzle().HasClaimedAllMilestones();
    return isBoardWanted && !Puzzle().HasUnclaimedMilestones() ? PuzzleView::State::Assembly : PuzzleView::State::Milestones;
}

}

void PuzzleView::Populate(Ref<PlayerHomeView>) {
    const Ptr<PuzzleEvent> event = Puzzle().ActivePuzzleInfo()->PuzzleEvent;
    AddTab(puzzleTab, {this, [this] { SetState(State::Assembly); }});
    AddTab(milestonesTab, {this, [this] { SetState(State::Milestones); }});
    AddTab(scoringTab, {this, [this] { SetState(State::Scoring); }});
    Start(LoadPicture(event->PuzzleVO()->PuzzleAssetId));
    // Remembers the points on which the views below are based, as `IsOutdated` compares them with
    // the current ones.
    shownPoints = Puzzle().Points();
    milestoneListView->Populate();
    scoringListView->Populate();
    ShowCountdown(event->Time().end);
    countdownAnimator->SetBoolIfActive("IsVisible", true);
    SetState(FirstTab());
}

bool PuzzleView::IsOutdated() const { return Base::IsOutdated() || (Puzzle().ActivePuzzleInfo() && Puzzle().Points() != shownPoints); }

// Takes the id by value, so that the routine keeps its own copy across the waits.
Routine PuzzleView::LoadPicture(std::string assetId) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (Answer<> ended; !assets->IsAssetLoaded(assetId)) {
        // The spinner is held by a local variable, so it stays until this block is left, through
        // the wait below.
        const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner();
        const LoadAssetDelegate goOn(this, [onEnded = Delegate<void()>(ended)] { onEnded(); });
        // Success and failure both call the same delegate, which just ends the wait. Whether it
        // worked is found out afterwards by asking for the asset again.
        assets->LoadAsset(assetId, goOn, goOn, true, true);
        if (!assetId.empty()) co_await ended;
    }
    if (const Ptr<Sprite> picture = assets->IsAssetLoaded(assetId) ? assets->GetLoadedAsset<Sprite>(assetId) : nullptr)
        co_return assemblyView->Populate(picture);
    GameEngine::LogError("Unable to load puzzle image");
    co_await NextFrame(); // waits a frame, as a window can't be closed while the lobby is still opening it
    Close();
}

void PuzzleView::SetState(State state) {
    // Indexed by the value of `State`, so the order must match the enum; `None` has an empty
    // reference.
    const Ref<WindowTab> tabOfState[] = {{}, puzzleTab, milestonesTab, scoringTab};
    ShowAsOpen(tabOfState[int(state)]);
    assemblyView->ToggleVisibility(state == State::Assembly);
    milestoneListView->ToggleVisibility(state == State::Milestones);
    scoringListView->ToggleVisibility(state == State::Scoring);
}

}
