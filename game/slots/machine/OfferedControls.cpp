#include "game/slots/machine/OfferedControls.h"

#include "engine/scene/Scene.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/controls/AwakeControls.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

List<Ref<Selectable>> OfferedControls() {
    return AwakeControls().Where([](const Ref<Selectable>& control) {
        const SceneObject& object = control->OwnerSceneObject();
        if (!control->CanBeUsed() || object.GetInParent<BottomBarView>() || object.GetInParent<SlotsTopBarHostcomponent>()) return false;
        const auto sequence = object.GetInParent<BaseSlotGameUISequenceView>();
        return !sequence || !sequence->Ignores(*control);
    });
}

// The script command "accept" presses one of the controls that a machine's feature offers, and another one the next time. While the machine
// waits for a paid spin, it presses nothing. It then notes which controls the machine always has, and ignores them from then on.
static const ScriptCommand accept("accept", [](ScriptPlayer& player, std::string_view) {
    static List<Ref<Selectable>> furniture;
    static int presses;
    const auto machine = Scene::Root().GetInChildren<BaseSlotsMachineView>();
    if (!machine) throw ScriptFailure("there is no machine");
    List<Ref<Selectable>> offered = OfferedControls();
    const bool isFree = machine->ActiveController()->IsFreeOfCharge();
    if (machine->IsAtRest() && !isFree) return void(furniture = std::move(offered));
    offered = offered.Where(
        [&](const Ref<Selectable>& control) { return !furniture.Contains(control) && ScriptPlayer::CanTap(control->OwnerSceneObject()); });
    if (!offered.IsEmpty()) player.Tap(offered[presses++ % offered.Count()]->OwnerSceneObject());
    else if ((machine->IsNextButtonMode() || machine->IsAtRest()) && ScriptPlayer::CanTap("spinButton")) player.Tap("spinButton");
});

}
