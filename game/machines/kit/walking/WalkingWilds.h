#pragma once
#include "engine/core/Routine.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

// Wilds that lie over the reels and walk one row down at the start of each spin. Their animations and sounds are left to the machine.
class WalkingWilds : public Object {
public:
    static constexpr float DelaySeconds = 0.25f, StepSeconds = 0.5f;

    struct Steps {
        SymbolViews walking, leaving;
    };

    explicit WalkingWilds(BaseSlotsMachineView& machine) : machine(machine) {}

    // Moves all wilds one row down. Call it in `StartSpin`, before the base. The wilds in the bottom row leave. The others slide into their
    // next row, or without `isSlide` stand there at once.
    Steps Walk(bool isSlide = true);
    // Calls `step` as soon as no wild is moving any more. Use it in `OnSpinResultReadyEvent`, and call the base's version in `step`.
    void AfterWalk(Delegate<void()> step);
    // Adds a wild to each of these cells that has none yet. Returns the new ones.
    SymbolViews Add(const List<Rules::Cell>& cells, std::string_view id);
    void Clear();
    // Replaces symbols of the reels by the walking wilds that lie over them. Scatters stay, and appear again. Call this before a free game,
    // which lays wilds of its own over the reels.
    void LeaveOnStrips();

private:
    void OnWalked();

    BaseSlotsMachineView& machine;
    Running delay;
    Delegate<void()> onWalked;
    bool isWalking = false;
};

}
