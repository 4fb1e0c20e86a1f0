#include "game/slots/machine/HangWatch.h"

#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/machine/OfferedControls.h"

namespace Com::Velquor::Corvane {

void HangWatch::Begin(Ref<BaseSlotsMachineView> watched, Ref<Holds> itsHolds) {
    machine = std::move(watched);
    holds = std::move(itsHolds);
    furniture = OfferedControls();
    watching.Stop();
    watching = Start(Watch());
}

Routine HangWatch::Watch() {
    std::optional<int> patience;
    do {
        co_await Seconds{1};
        if (!machine->ActiveController()) co_return;
        // If `Look` throws, the machine counts as making no progress in this second.
        if (!Guarded([&] { patience = Look(); })) patience = PatienceWithReels;
    } while (!patience || ++stalledSeconds < *patience);
    GiveUp();
}

std::optional<int> HangWatch::Look() {
    if (WaitsForPlayer()) {
        holds->NotePlayersTurn();
        NoteProgress();
        return {};
    }
    // Turning reels make progress, however slowly, as long as the number of frames that they still have to turn falls.
    int turning = 0, framesLeft = 0;
    for (const auto& reel : machine->Reels()) {
        turning += reel->IsSpinning();
        framesLeft += std::max(reel->RemainingSpinFrames(), 0);
    }
    const std::string seen =
        Format("{0} {1} {2} {3}", machine->WaitsFor(), turning, framesLeft, machine->ResultsRenderer()->WinMeter().Shown());
    if (std::exchange(lastSeen, seen) != seen) NoteProgress();

    if (machine->IsRequestUnderWay()) {
        holds->NoteProgress(); // waiting for a reply is no standstill, as the gateway has time limits of its own
        return {};
    }
    return machine->IsSpinning() && !machine->IsHeld() && machine->IsResultReceived() ? PatienceWithReels : Patience;
}

bool HangWatch::WaitsForPlayer() const {
    if (machine->IsHeld()) return holds->WaitsForPlayer() && HasSomethingToPress();
    if (machine->IsSpinning() && machine->IsResultReceived()) return false;
    // An idle machine waits for the player if its spin button works. In a battle, the button may be off while the machine waits for the
    // other players or for the connection.
    const bool mayRest = machine->IsInCompetitiveGame() || (machine->IsReadyToSpin() && machine->SpinButton()->Interactable());
    if (mayRest && machine->CurrentMachineState() == BaseSlotsMachineView::MachineState::Idle) return true;
    // In these two steps, the player may have to close a window that lies in the top bar. `HasSomethingToPress` doesn't look there.
    const ResultStepEnum step = machine->ResultsRenderer()->CurrentResultStep();
    return step == ResultStepEnum::CheckRateUs || step == ResultStepEnum::LowCoinsCheck || HasSomethingToPress();
}

bool HangWatch::HasSomethingToPress() const {
    return machine->IsCovered() || IsBehindWindow(*machine) ||
           OfferedControls().Any([&](const Ref<Selectable>& control) { return !furniture.Contains(control); });
}

void HangWatch::GiveUp() const {
    Guarded([&] { GameEngine::LogError("[{0}] hangs: it waits for {1}", machine->Title(), machine->WaitsFor()); });
    machine->ActiveController()->OnGameError();
    CorvaneGameModulesManger::ShowGlobalErrorPopup();
}

}
