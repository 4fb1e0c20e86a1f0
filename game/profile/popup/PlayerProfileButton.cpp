/*
 * Pairs a fixed row of buttons with a list of actions by index, so the order of the list decides
 * which button gets which action.
 */
#include "game/profile/popup/PlayerProfileButton.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayerProfileButton)

void PlayerProfileButton::SetupButtons(const List<Ref<PlayerProfileButton>>& buttons, const List<Params>& actions) {
    // Actions beyond the last button are dropped silently.
    for (int i = 0; i < buttons.Count(); ++i) {
        buttons[i]->ToggleVisibility(i < actions.Count());
        // A hidden button keeps its old text and click handler.
        if (i < actions.Count()) buttons[i]->Populate(actions[i]);
    }
}

void PlayerProfileButton::Populate(const Params& params) {
    label->SetText(GetLocalizedString(params.locKey));
    button->SetOnClick(params.action);
    backgroundImage->SetColor(params.color);
}

}
