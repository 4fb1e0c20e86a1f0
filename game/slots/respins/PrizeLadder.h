#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// Says during the respins what each named prize is worth. Its rungs are named after the prizes; one that the machine lacks is left out.
class PrizeLadder : public BaseViewComponent {
public:
    void Open(const Backend::BaseRespinSlotDataSTO& record);
    void Close();

private:
    void Toggle(bool isOpen);

    Ref<SceneObject> ladder;
    // What steps aside for the ladder.
    Ref<SceneObject> covered;

    OPTIONAL(covered)
    FIELDS(PrizeLadder, BaseViewComponent, ladder, covered)
};

}
