#include "game/slots/machine/SpinPrice.h"

#include "engine/ui/controls/Taps.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

namespace {

// He has watched for long, and has yet to see that they are over.
constexpr int ExtraFramesAfterAutoSpins = 6;

}

SpinPrice& SpinPrice::Of(const BaseSlotsMachineView& machine) { return *machine.SpinButton()->OwnerSceneObject().GetOrAdd<SpinPrice>(); }

bool SpinPrice::IsDue(const BaseSlotsMachineView& machine) {
    const auto logic = machine.ActiveController();
    return machine.IsInStandardGame() && !machine.IsInCompetitiveGame() && logic && !logic->IsFreeOfCharge();
}

bool SpinPrice::StillMeansStop() const { return Clock::Frame() - stopFrame < Taps::FramesToReact; }

void SpinPrice::Refresh(const BaseSlotsMachineView& machine) {
    if (std::exchange(wasAuto, machine.IsAutoSpin()) && !wasAuto) isLastOfAutoSpins = !hasEndedAutoSpins;
    if (std::exchange(wasSpinning, machine.IsSpinning()) && !wasSpinning)
        stopFrame = Clock::Frame() + (std::exchange(isLastOfAutoSpins, false) ? ExtraFramesAfterAutoSpins : 0);
    const bool isDue = IsDue(machine);
    if (isDue && machine.IsSpinning()) return; // perhaps the last one that is free
    if (!std::exchange(wasDue, isDue) && isDue) Taps::Renew(OwnerSceneObject());
}

void SpinPrice::NotePress(const BaseSlotsMachineView& machine) {
    const bool endsAutoSpins = machine.IsAutoSpin() && !machine.IsShowingWinnings();
    const bool saysStop = machine.IsSpinning() || StillMeansStop() || endsAutoSpins;
    const std::int64_t pause = Clock::Frame() - std::exchange(pressFrame, Clock::Frame());
    const bool saysItAgain = hasEndedAutoSpins && pause < std::int64_t(Taps::SecondsToPause * Clock::FramesPerSecond);
    hasEndedAutoSpins = saysItAgain || (endsAutoSpins && machine.IsInStandardGame());
    isMeant = !saysStop && !saysItAgain && IsDue(machine);
}

}
