#pragma once
#include "engine/animation/Tween.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

// The covers of a machine as wilds that walk one row down at the start of each spin. How they look and sound is the machine's matter.
class WalkingWilds : public Object {
public:
    static constexpr float DelaySeconds = 0.25f, StepSeconds = 0.5f;

    struct Steps {
        SymbolViews walking, leaving;
    };

    explicit WalkingWilds(BaseSlotsMachineView& machine) : machine(machine) {}

    // Call it before the base step of StartSpin. The wilds in the bottom row leave. The others slide, or stand in their next row at once.
    Steps Walk(bool isSlide = true);
    // For OnSpinResultReadyEvent: runs its base step, under a hold while wilds are still walking.
    void AfterWalk(Delegate<void()> step);
    // Adds the wilds that are missing, and gives them.
    SymbolViews Add(const List<Rules::Cell>& cells, std::string_view id);
    void Clear();
    // Call it as a feature starts: the strips take the wilds over, lit as they are, until its message hides the reels. Of what they cover,
    // only scatters come to light.
    void LeaveOnStrips();

private:
    void OnWalked();

    BaseSlotsMachineView& machine;
    Tween delay;
    Delegate<void()> onWalked;
    bool isWalking = false;
};

}
