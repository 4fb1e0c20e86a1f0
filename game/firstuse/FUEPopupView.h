#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

// Welcomes a new player as soon as he sees his first machine, and shows what he has to play with. Its owner destroys it.
class FUEPopupView : public BaseViewComponent {
public:
    // A preference of scripted runs, whose player is no newcomer.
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
