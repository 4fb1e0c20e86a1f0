#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

// Shows a player's id. The player can copy his own id, to tell it to the support.
class PlayerIdView : public BaseViewComponent {
public:
    void Populate(const std::string& id);

protected:
    void OnDisable() override;

private:
    void OnCopyPlayerIdButtonClick();
    void ShowPlayerId();
    void ShowText(const std::string& text, bool isCopied);

    std::string playerId;
    Running copied; // while the button tells that the id was copied

    Ref<Label> playerIdText;
    Ref<Button> copyPlayerIdButton;
    Ref<SceneObject> copyPlayerIdCheckmark;

    FIELDS(PlayerIdView, BaseViewComponent, playerIdText, copyPlayerIdButton, copyPlayerIdCheckmark)
};

}
