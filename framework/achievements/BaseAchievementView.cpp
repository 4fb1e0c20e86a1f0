#include "framework/achievements/BaseAchievementView.h"

#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/achievements/BaseAchievementEvent.h"
#include "framework/achievements/BaseAchievementTile.h"
#include "framework/achievements/IAchievementsManager.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/buttons/BaseButtonsGroup.h"

namespace Com::Velquor::Pelmont {

void BaseAchievementView::OnComponentReady() {
    closeButton->OnClick().Add({this, &BaseAchievementView::OnCloseButtonClick});
    completedTabNoEntriesText->SetText(GetLocalizedString(NoCompletedAchievementsMsgKey));
    ongoingTabNoEntriesText->SetText(GetLocalizedString(NoOngoingAchievementsMsgKey));
    GameEngine::AddEventListener(BaseAchievementsManagerEvent::OnAchievementsListUpdate,
                                 {this, &BaseAchievementView::OnAchievementsListUpdate});
}

void BaseAchievementView::Populate(Delegate<void()> onClose) {
    onCloseCallback = std::move(onClose);
    ongoingTilesContainer->RemoveAllChildren();
    completedTilesContainer->RemoveAllChildren();
    for (const Ptr<IAchievementVO>& row : GameEngine::GetService<IAchievementsManager>()->UnlockedAchievements()) {
        const auto tile = tileTemplate->Instantiate<BaseAchievementTile>(ongoingTilesContainer);
        tile->OwnerSceneObject().SetName(row->VOId());
        tile->Populate(row, {this, &BaseAchievementView::OnTileCollected});
        if (tile->IsCollected()) tile->OwnerSceneObject().SetParentAndResetTransform(completedTilesContainer);
    }
    tabsButtonsGroup->SetToggleRequestListener({this, &BaseAchievementView::ToggleTab});
    if (!activeTabButton) activeTabButton = ongoingTabButton;
    ShowActiveTab();
}

void BaseAchievementView::ToggleTab(Ref<Button> tabButton) {
    if (std::exchange(activeTabButton, tabButton) == tabButton) return;
    PlayButtonSound();
    ShowActiveTab();
}

void BaseAchievementView::ShowActiveTab() {
    const bool isOngoing = activeTabButton == ongoingTabButton;
    ongoingTabContent->SetActive(isOngoing);
    completedTabContent->SetActive(!isOngoing);
    ongoingTabNoEntriesText->OwnerSceneObject().SetActive(isOngoing && ongoingTilesContainer->ChildCount() == 0);
    completedTabNoEntriesText->OwnerSceneObject().SetActive(!isOngoing && completedTilesContainer->ChildCount() == 0);
}

void BaseAchievementView::OnTileCollected(Ref<BaseAchievementTile> tile) {
    tile->OwnerSceneObject().SetParentAndResetTransform(completedTilesContainer);
    RefreshTiles(ongoingTilesContainer, true);
    RefreshTiles(completedTilesContainer, false);
    ShowActiveTab();
}

void BaseAchievementView::RefreshTiles(const Ref<SceneObject>& parent, bool removeCollected) {
    for (const Ref<BaseAchievementTile>& tile : parent->GetAllInChildren<BaseAchievementTile>(Search::IncludeInactive)) {
        if (removeCollected && tile->IsCollected()) tile->Destroy();
        else tile->Populate(tile->AchievementVO(), {this, &BaseAchievementView::OnTileCollected});
    }
}

void BaseAchievementView::OnCloseButtonClick() {
    PlayClosePopupSound();
    Hide();
    onCloseCallback();
}

}
