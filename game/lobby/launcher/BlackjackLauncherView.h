#pragma once
#include "engine/scene/Template.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/lobby/launcher/LauncherBetLevelButton.h"

namespace Com::Velquor::Corvane {

// The button for one table, with its minimum bet.
class BlackjackLauncherButton : public BaseBetButton {
    FIELDS(BlackjackLauncherButton, BaseBetButton)
};

// The choice of blackjack tables. It is destroyed when the player closes it or chooses a table.
class BlackjackLauncherView : public BaseWindowView {
public:
    void Populate();

private:
    void OpenTable(int betLevelIndex);

    Ptr<Template> buttonTemplate;
    Ref<SceneObject> buttonsContainer;

    FIELDS(BlackjackLauncherView, BaseWindowView, buttonTemplate, buttonsContainer)
};

}
