#pragma once

#include "engine/scene/Template.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/blocks/TimedCall.h"

namespace Com::Velquor::Corvane {

class BaseSlotsHomeView;

// Shows a machine's big-win animation for a while. The game does not wait for it.
class BaseBigWinPopupView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return bool(offScreenTemplate); }

    void Populate(Ref<BaseSlotsHomeView> homeView);
    void StartSequence();
    void EndSequence();

protected:
    void OnComponentDestroyed() override { fadeOutTask.Cancel(); }

private:
    void Toggle(bool isShown);

    Ref<BaseSlotsHomeView> ownerHomeView;
    TimedCall fadeOutTask;

    Ptr<Template> offScreenTemplate;

    FIELDS(BaseBigWinPopupView, BaseViewComponent, offScreenTemplate)
};

}
