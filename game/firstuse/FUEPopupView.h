#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
}

namespace Com::Velquor::Corvane {

// Welcomes a new player at his first machine. Its owner destroys it.
class FUEPopupView : public BaseViewComponent {
public:
    // A preference of scripted runs, whose player is no newcomer.
    static constexpr const char* IsSeasonedKey = "FUEPopup.IsSeasoned";

    void Populate(Delegate<void()> onClick);

private:
    void OnPlayButtonClick();

    Delegate<void()> PopupClickAction;

    Ref<Button> letsGoButton;

    FIELDS(FUEPopupView, BaseViewComponent, letsGoButton)
};

}
