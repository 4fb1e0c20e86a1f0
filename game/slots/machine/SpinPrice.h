#pragma once
#include "engine/ui/controls/Taps.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Beside the spin button: whether its player means to pay for a spin. He doesn't when he pressed STOP, be it a blink after the reels had
// stopped, or was hurrying free spins on. Nor while he taps on after he has ended auto spins: he isn't sure that he was heard.
class SpinPrice : public Component {
public:
    static SpinPrice& Of(const BaseSlotsMachineView& machine);
    // Or about to begin them. The spin that has won them is a paid one, with all of its shows, also behind its win.
    static bool IsInRespins(const BaseSlotsMachineView& machine);
    // As the machine stands now: in a battle, the stake has paid for all spins.
    static bool IsDue(const BaseSlotsMachineView& machine);

    // Whenever the button may have changed its meaning.
    void Refresh(const BaseSlotsMachineView& machine);
    // On the button, or on a great win that has come over it. It ends auto spins at once, whatever the machine is showing.
    void NotePress(const BaseSlotsMachineView& machine);
    bool IsMeant() const { return isMeant; }
    // Since he pressed STOP, or a way out, he has asked for no other: whatever a feature brings back, no spin takes a bet.
    bool HasEndedSpins() const { return hasEndedSpins; }
    void SetHasEndedSpins(bool value) { hasEndedSpins = value; }
    // By the latest press, which may last.
    bool HasEndedAutoSpins() const { return hasEndedAutoSpins; }
    // Nobody has seen yet that it has turned from STOP into SPIN.
    bool StillMeansStop() const;

private:
    bool wasDue = true, wasSpinning = false, isMeant = false, hasEndedSpins = false, hasEndedAutoSpins = false;
    std::int64_t stopFrame = -Taps::FramesToReact;

    FIELDS(SpinPrice, Component)
};

}
