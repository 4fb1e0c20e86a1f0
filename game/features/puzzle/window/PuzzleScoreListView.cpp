/*
 * Fills the puzzle's scoring tab with a row for each active requirement. The list creates the rows
 * from a template and hands over the requirement, from which a row takes its picture, text and
 * points.
 */
#include "game/features/puzzle/window/PuzzleScoreListView.h"

#include "framework/services/assets/views/AssetExtensions.h"
#include "game/features/puzzle/PuzzleManager.h"
#include "game/features/puzzle/PuzzleSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(PuzzleScoringView)
COMPONENT(PuzzleScoreListView)

void PuzzleScoringView::Populate(const QuestItemVO& requirement) {
    OwnerSceneObject().SetName(requirement.Id);
    if (!requirement.ThumbId.empty()) ImageExtension::LoadSprite(thumb, requirement.ThumbId);
    descriptionText->SetText(GetLocalizedString(requirement.Description()));
    amountText->SetText(FormatCount(GetPointRewards(requirement)));
}

int PuzzleScoringView::GetPointRewards(const QuestItemVO& requirement) {
    const std::string pointId = GameSettings<PuzzleSettings>().PuzzlePointsId();
    if (requirement.RewardId1 == pointId) return requirement.RewardAmount1;
    if (requirement.RewardId2 == pointId) return requirement.RewardAmount2;
    // The three reward slots are tried in order and the first match wins, so amounts in several
    // matching slots aren't added up.
    return requirement.RewardId3 == pointId ? requirement.RewardAmount3 : 0;
}

void PuzzleScoreListView::Populate() {
    scoreViewParent->RemoveAllChildren();
    for (const Ptr<QuestItemVO>& rule : Puzzle().ActiveRequirements()) {
        // Relies on the container being emptied above: the first row gets no separator, so three
        // rules give row, separator, row, separator, row.
        if (scoreViewParent->ChildCount() > 0) separatorTemplate->Instantiate(scoreViewParent);
        scoreViewTemplate->Instantiate<PuzzleScoringView>(scoreViewParent)->Populate(*rule);
    }
}

}
