#pragma once
#include "game/features/puzzle/window/PuzzleAssemblyView.h"
#include "game/features/puzzle/window/PuzzleMilestoneViews.h"
#include "game/features/puzzle/window/PuzzleScoreListView.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The puzzle's window. It opens at the milestones if the player can claim one, and otherwise at the board if he can place a piece.
class PuzzleView : public FeatureWindowView {
public:
    enum class State { None, Assembly, Milestones, Scoring };

    void Populate(Ref<PlayerHomeView>);
    void SetState(State state);
    bool IsOutdated() const override;

private:
    Routine LoadPicture(std::string assetId);

    std::int64_t shownPoints = 0;

    Ref<WindowTab> puzzleTab, milestonesTab, scoringTab;
    Ref<Animator> countdownAnimator;
    Ref<PuzzleAssemblyView> assemblyView;
    Ref<PuzzleMilestoneListView> milestoneListView;
    Ref<PuzzleScoreListView> scoringListView;

    FIELDS(PuzzleView, FeatureWindowView, puzzleTab, milestonesTab, scoringTab, countdownAnimator, assemblyView, milestoneListView,
           scoringListView)
};

}
