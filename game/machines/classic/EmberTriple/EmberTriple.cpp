/*
 * Registers the machine with the plain slot record, and defines how its view lights up and how
 * closely its reels set their rows. The view accepts only a template with the exact numbers of
 * lights, and adds them to the inherited `lights` after the base is ready. The reel view corrects
 * the bounds that its base has calculated.
 */
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/EmberTriple/EmberTripleReelView.h"
#include "game/machines/classic/EmberTriple/EmberTripleSettings.h"
#include "game/slots/blocks/Lights.h"

namespace Com::Velquor::Corvane::EmberTriple {

using EmberTripleSlotDataSTO = BaseSlotDataSTO;
MACHINE(EmberTriple)

class EmberTripleMachineView : public LitMachineView {
public:
    bool IsValidComponent() override {
        return dividerAnimators.Count() == 4 && pinLightAnimators.Count() == 6 && fireSkeletons.Count() == 2 && Base::IsValidComponent();
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        lights.Add(dividerAnimators);
        lights.Add(pinLightAnimators, {nullptr, "Idle", "Win"});
        lights.Add(fireSkeletons);
    }

private:
    List<Ref<Animator>> dividerAnimators, pinLightAnimators;
    List<Ref<Skeleton4AnimationControllerComponent>> fireSkeletons;

    FIELDS(EmberTripleMachineView, LitMachineView, dividerAnimators, pinLightAnimators, fireSkeletons)
};

void EmberTripleReelView::CalculateBounds() {
    Base::CalculateBounds();
    // Both bounds move by the same -20, so the distance between them stays.
    upperBound += EmberTripleConstants::BOUND_OFFSET;
    lowerBound += EmberTripleConstants::BOUND_OFFSET;
    // 100 * 0.55 makes a row 55 high.
    symbolHeight = EmberTripleConstants::SYMBOL_HEIGHT * EmberTripleConstants::SYMBOL_EFFECTIVE_HEIGHT_MULT;
}

COMPONENT(EmberTripleMachineView)
COMPONENT(EmberTripleReelView)

}
