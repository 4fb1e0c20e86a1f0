#include "game/casino/registry/Machine.h"
#include "game/machines/cash/CloudPups/CloudPupsMachineView.h"
#include "game/machines/cash/CloudPups/CloudPupsSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::CloudPups {

// Tells analytics which of the four free games is played.
class CloudPupsFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override { return Data<CloudPupsSlotDataSTO>()->FreeGameMode; }
};

MACHINE(CloudPups, CloudPupsFreeGameLogicController)

// The message that begins the free game. For `FG_MODE_MEGAHAT`, the picture of the giant hat replaces the reels while the message hides
// them.
class CloudPupsFreeIntroSequence : public BaseFreeGameIntroSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        const auto machine = Cast<CloudPupsMachineView>(OwnerMachineView());
        if (machine->Record()->FreeGameMode == CloudPupsSlotDataSTO::FG_MODE_MEGAHAT)
            rows.Insert(0, {Step::Message, At(StageVeil::ClosedTime), {machine.Get(), &CloudPupsMachineView::ShowMegahat}});
        return rows;
    }

    FIELDS(CloudPupsFreeIntroSequence, BaseFreeGameIntroSequenceView)
};

COMPONENT(CloudPupsFreeIntroSequence)

}
