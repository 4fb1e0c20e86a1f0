#include "game/slots/machine/SpinPrice.h"

#include "engine/scene/SceneHooks.h"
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

bool SpinPrice::StillMeansStop() const { return stopFrame > SceneHooks::FrameBefore(framesToSeeStop); }

void SpinPrice::Refresh(const BaseSlotsMachineView& machine) {
    if (std::exchange(wasAuto, machine.IsAutoSpin()) && !wasAuto) isLastOfAutoSpins = !hasEndedAutoSpins;
    if (std::exchange(wasSpinning, machine.IsSpinning()) && !wasSpinning) {
        stopFrame = Clock::Frame();
        framesToSeeStop = Taps::FramesToReact + (std::exchange(isLastOfAutoSpins, false) ? ExtraFramesAfterAutoSpins : 0);
    }
    const bool isDue = IsDue(machine);
    if (isDue && machine.IsSpinning()) return; // perhaps the last one that is free
    if (!std::exchange(wasDue, isDue) && isDue) Taps::Renew(OwnerSceneObject());
}

void SpinPrice::NotePress(const BaseSlotsMachineView& machine) {
    const bool endsAutoSpins = machine.IsAutoSpin() && !machine.IsShowingWinnings();
    const bool saysStop = machine.IsSpinning() || StillMeansStop() || endsAutoSpins;
    const bool tapsOn =
        std::exchange(pressFrame, Clock::Frame()) > SceneHooks::FrameBefore(int(Taps::SecondsToPause * Clock::FramesPerSecond));
    const bool saysItAgain = hasEndedAutoSpins && tapsOn;
    hasEndedAutoSpins = saysItAgain || (endsAutoSpins && machine.IsInStandardGame());
    isMeant = !saysStop && !saysItAgain && IsDue(machine);
}

}
