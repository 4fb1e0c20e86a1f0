#include "game/slots/machine/SpinPrice.h"

#include "engine/scene/SceneHooks.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/machine/LentSpinButton.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

SpinPrice& SpinPrice::Of(const BaseSlotsMachineView& machine) { return *machine.SpinButton()->OwnerSceneObject().GetOrAdd<SpinPrice>(); }

bool SpinPrice::IsInRespins(const BaseSlotsMachineView& machine) {
    const auto logic = machine.ActiveController();
    const bool isInSpin = machine.CurrentMachineState() != BaseSlotsMachineView::MachineState::Idle || machine.IsHeld();
    return logic->IsFreeOfCharge() && !(isInSpin && logic->WasBetDeducted());
}

bool SpinPrice::IsDue(const BaseSlotsMachineView& machine) {
    return machine.IsInStandardGame() && !machine.IsInCompetitiveGame() && machine.ActiveController() && !IsInRespins(machine);
}

bool SpinPrice::StillMeansStop() const { return stopFrame > SceneHooks::FrameBefore(Taps::FramesToReact); }

void SpinPrice::Refresh(const BaseSlotsMachineView& machine) {
    if (std::exchange(wasSpinning, machine.IsSpinning()) && !wasSpinning) stopFrame = Clock::Frame();
    const bool isDue = IsDue(machine) && !machine.IsAutoSpin();
    if (isDue && (machine.IsSpinning() || !machine.IsResultReceived())) return; // perhaps the last one that is free or automatic
    if (!std::exchange(wasDue, isDue) && isDue) Taps::Renew(OwnerSceneObject());
}

void SpinPrice::NotePress(const BaseSlotsMachineView& machine) {
    isMeant = !machine.IsAutoSpin() && !machine.IsSpinning() && !StillMeansStop();
    if (machine.IsInStandardGame() && !machine.IsNextButtonMode() && !LentSpinButton::Of(machine).IsLent()) {
        if (machine.IsSpinning() || (machine.IsAutoSpin() && !machine.IsShowingWinnings())) hasEndedSpins = true;
        else if (isMeant && IsDue(machine)) hasEndedSpins = false;
    }
    if (isMeant || machine.IsAutoSpin()) OwnerSceneObject().Get<PatientTap>()->SetEnabled(!isMeant);
    hasEndedAutoSpins = machine.IsAutoSpin() && IsDue(machine) && !machine.IsNextButtonMode() && !LentSpinButton::Of(machine).IsLent();
    if (!hasEndedAutoSpins) return;
    machine.OwnerHomeView()->TopBarHostcomponent()->EndAutoSpins();
    Taps::Renew(OwnerSceneObject());
}

}
