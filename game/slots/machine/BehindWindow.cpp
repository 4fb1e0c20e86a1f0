#include "game/slots/machine/BehindWindow.h"

#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Camera.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

// Whether the object belongs to a window. Some windows are part of the machine's own screen: the info screen, and those of the top bar and
// of features.
static bool IsOfWindow(const SceneObject& object, const BaseSlotsMachineView& machine) {
    const BaseSlotsHomeView& screen = *machine.OwnerHomeView();
    const Ref<PlayerTopBarView> topBar = screen.TopBarHostcomponent()->TopBarView();
    const Ref<BottomBarView> bottomBar = machine.BottomBarView();
    const bool isOfGuest = bottomBar && object.IsInside(*screen.GuestLayer()) && !object.IsInside(bottomBar->OwnerSceneObject());
    return !object.IsInside(screen.OwnerSceneObject()) || (topBar && object.IsInside(topBar->OwnerSceneObject())) || isOfGuest ||
           object.GetInParent<BaseSlotsInfoScreenView>();
}

// Whether a window covers the machine. Looks at what lies over the spin button, as every window covers it, and toasts never do.
bool IsBehindWindow(const BaseSlotsMachineView& machine) {
    if (!machine.OwnerHomeView() || machine.IsInCompetitiveGame()) return false;
    if (machine.IsCovered()) return true;
    const Ref<SceneObject> top = Pointer::ObjectAt(Camera::ScreenCenterOf(machine.SpinButton()->OwnerSceneObject()));
    return top && IsOfWindow(*top, machine);
}

void WhenInSight(Ref<BaseSlotsMachineView> machine, Delegate<void()> show) {
    constexpr double GlanceSeconds = 0.3;
    if (!IsBehindWindow(*machine)) return show();
    machine->NoteProgress(); // so that a window may stay open for long without the machine being taken for one that hangs
    CallAfter(GlanceSeconds, {machine.Get(), [=] { WhenInSight(machine, show); }});
}

}
