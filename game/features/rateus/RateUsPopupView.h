#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// Asks the player to rate the game in the app store. If he closes the popup, that counts as "maybe later".
class RateUsPopupView : public BaseWindowView {
public:
    // Creates the popup. Returns null, with a warning in the log, if the asset isn't loaded.
    static Ref<RateUsPopupView> InstantiatePopup(const std::string& assetId);

    // Once the popup has closed, `action` is called with the player's answer.
    void Populate(Delegate<void(bool hasRated)> action);
    void Close() override { OnAnswer(false); }

private:
    void OnComponentDestroyed() override;
    void OnAnswer(bool hasRated);

    Delegate<void(bool)> popupClickAction;

    Ref<Button> rateUsButton, maybeLaterButton;
    Ref<Label> contentText;

    OPTIONAL(contentText)
    FIELDS(RateUsPopupView, BaseWindowView, rateUsButton, maybeLaterButton, contentText)
};

}
