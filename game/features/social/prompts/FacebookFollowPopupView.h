#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Asks the player to follow the game's page. It gives way, unanswered, to the reward of a link.
class FacebookFollowPopupView : public BaseWindowView {
public:
    static constexpr const char* AssetId = "FacebookFollowPopup";

    void Populate(Delegate<void(bool isAccepted)> onAnswer);

protected:
    void OnComponentDestroyed() override { Listen(false); }

private:
    void Listen(bool isOn);

    Ref<Button> followButton;

    FIELDS(FacebookFollowPopupView, BaseWindowView, followButton)
};

}
