#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

// Welcomes a new player when he sees his first machine, and shows how many coins he has. The code that opens the popup also destroys it.
class FUEPopupView : public BaseViewComponent {
public:
    // A preference for scripted sessions: if it is set, the player isn't treated as new.
    static constexpr const char* IsSeasonedKey = "FUEPopup.IsSeasoned";

    void Populate(Delegate<void()> onClick);

private:
    void OnLoadingScreenHidden();
    void OnPlayButtonClick();

    Delegate<void()> PopupClickAction;

    Ref<Button> letsGoButton;
    Ref<Label> coinsText;

    FIELDS(FUEPopupView, BaseViewComponent, letsGoButton, coinsText)
};

}
