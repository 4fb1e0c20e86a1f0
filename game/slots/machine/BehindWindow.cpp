#include "game/slots/machine/BehindWindow.h"

#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Camera.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

// The machine's screen also has the windows of its top bar and of its guests, and its own rules.
static bool IsOfWindow(const SceneObject& object, const BaseSlotsMachineView& machine) {
    const BaseSlotsHomeView& screen = *machine.OwnerHomeView();
    const Ref<PlayerTopBarView> topBar = screen.TopBarHostcomponent()->TopBarView();
    const Ref<BottomBarView> bottomBar = machine.BottomBarView();
    const bool isOfGuest = bottomBar && object.IsInside(*screen.GuestLayer()) && !object.IsInside(bottomBar->OwnerSceneObject());
    return !object.IsInside(screen.OwnerSceneObject()) || (topBar && object.IsInside(topBar->OwnerSceneObject())) || isOfGuest ||
           object.GetInParent<BaseSlotsInfoScreenView>();
}

// Looks at what lies over the spin button: every window covers it, and no toast does.
bool IsBehindWindow(const BaseSlotsMachineView& machine) {
    if (!machine.OwnerHomeView() || machine.IsInCompetitiveGame()) return false;
    if (machine.IsCovered()) return true;
    const Ref<SceneObject> top = Pointer::ObjectAt(Camera::ScreenCenterOf(machine.SpinButton()->OwnerSceneObject()));
    return top && IsOfWindow(*top, machine);
}

void WhenInSight(Ref<BaseSlotsMachineView> machine, Delegate<void()> show) {
    constexpr double GlanceSeconds = 0.3;
    if (!IsBehindWindow(*machine)) return show();
    machine->NoteProgress(); // it is no hang, however long the window stays
    CallAfter(GlanceSeconds, {machine.Get(), [=] { WhenInSight(machine, show); }});
}

}
