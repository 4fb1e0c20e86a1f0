#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Button;
class Label;
class Template;
}

namespace Com::Velquor::Pelmont {

class BaseAchievementTile;
class BaseButtonsGroup;

// The unlocked achievements in two tabs: ongoing and collected ones. Closing only hides the view.
class BaseAchievementView : public BaseViewComponent {
public:
    static constexpr const char* NoCompletedAchievementsMsgKey = "NoCompletedAchievementsMsg";
    static constexpr const char* NoOngoingAchievementsMsgKey = "NoOngoingAchievementsMsg";

    // Fills both tabs. The open tab stays open.
    void Populate(Delegate<void()> onClose);

protected:
    void OnComponentReady() override;
    virtual void PlayClosePopupSound() {}
    virtual void PlayButtonSound() {}

private:
    void ToggleTab(Ref<Button> tabButton);
    void ShowActiveTab();
    void OnTileCollected(Ref<BaseAchievementTile> tile);
    void RefreshTiles(const Ref<SceneObject>& parent, bool removeCollected);
    void OnAchievementsListUpdate() { Populate(onCloseCallback); }
    void OnCloseButtonClick();

    Ref<Button> activeTabButton;
    Delegate<void()> onCloseCallback;

    Ref<Button> closeButton, ongoingTabButton, completedTabButton;
    Ref<BaseButtonsGroup> tabsButtonsGroup;
    Ref<SceneObject> ongoingTabContent, completedTabContent, ongoingTilesContainer, completedTilesContainer;
    Ptr<Template> tileTemplate;
    Ref<Label> ongoingTabNoEntriesText, completedTabNoEntriesText;

    FIELDS(BaseAchievementView, BaseViewComponent, closeButton, ongoingTabButton, completedTabButton, tabsButtonsGroup, ongoingTabContent,
           completedTabContent, ongoingTilesContainer, completedTilesContainer, tileTemplate, ongoingTabNoEntriesText,
           completedTabNoEntriesText)
};

}
