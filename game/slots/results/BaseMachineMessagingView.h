#pragma once

#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A line in which a machine says something short. It starts empty.
class BaseMachineMessagingView : public BaseViewComponent {
public:
    void SetMessage(std::string_view text) { messageText->SetText(text); }
    void ClearMessage() { SetMessage(""); }

protected:
    void OnComponentReady() override { ClearMessage(); }

private:
    Ref<Label> messageText;

    FIELDS(BaseMachineMessagingView, BaseViewComponent, messageText)
};

}
