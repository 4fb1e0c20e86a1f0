#pragma once
#include "game/features/puzzle/window/PuzzleAssemblyView.h"
#include "game/features/puzzle/window/PuzzleMilestoneViews.h"
#include "game/features/puzzle/window/PuzzleScoreListView.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The puzzle's window. It opens with the board if there are pieces to place and no milestone to claim.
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
