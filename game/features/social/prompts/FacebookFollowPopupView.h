#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class FacebookFollowPopupView : public BaseWindowView {
public:
    static constexpr const char* AssetId = "FacebookFollowPopup";

    void Populate(Delegate<void(bool isAccepted)> onAnswer);

private:
    Ref<Button> followButton;

    FIELDS(FacebookFollowPopupView, BaseWindowView, followButton)
};

}
