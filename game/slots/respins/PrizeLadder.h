#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// Shows during the respins what each jackpot is worth. The children of `ladder` are named after the jackpots; those that the machine
// doesn't have are hidden.
class PrizeLadder : public BaseViewComponent {
public:
    void Open(const Backend::BaseRespinSlotDataSTO& record);
    void Close();

private:
    void Toggle(bool isOpen);

    Ref<SceneObject> ladder;
    // A part of the screen that is hidden while the ladder is shown.
    Ref<SceneObject> covered;

    OPTIONAL(covered)
    FIELDS(PrizeLadder, BaseViewComponent, ladder, covered)
};

}
