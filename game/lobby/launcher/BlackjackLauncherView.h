#pragma once
#include "engine/scene/Template.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/lobby/launcher/LauncherBetLevelButton.h"

namespace Com::Velquor::Corvane {

// One table, by its minimum bet.
class BlackjackLauncherButton : public BaseBetButton {
    FIELDS(BlackjackLauncherButton, BaseBetButton)
};

// The choice of blackjack tables. It lives until it is closed or a table is chosen.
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
