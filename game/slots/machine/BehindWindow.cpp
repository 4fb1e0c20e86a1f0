#include "game/slots/machine/BehindWindow.h"

#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Camera.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

// Every window keeps the finger off the spin button, and no toast lies there.
bool IsBehindWindow(const BaseSlotsMachineView& machine) {
    const Ref<BaseSlotsHomeView> screen = machine.OwnerHomeView();
    if (!screen || machine.IsInCompetitiveGame()) return false;
    const Ref<PlayerTopBarView> bar = screen->TopBarHostcomponent()->TopBarView();
    if (machine.IsCovered()) return true;
    const Ref<SceneObject> top = Pointer::ObjectAt(Camera::ScreenCenterOf(machine.SpinButton()->OwnerSceneObject()));
    return top && (!top->IsInside(screen->OwnerSceneObject()) || (bar && top->IsInside(bar->OwnerSceneObject())) ||
                   top->GetInParent<BaseSlotsInfoScreenView>());
}

void WhenInSight(Ref<BaseSlotsMachineView> machine, Delegate<void()> show) {
    constexpr double GlanceSeconds = 0.3;
    if (!IsBehindWindow(*machine)) return show();
    machine->NoteProgress(); // it is no hang, however long the window stays
    CallAfter(GlanceSeconds, {machine.Get(), [=] { WhenInSight(machine, show); }});
}

}
