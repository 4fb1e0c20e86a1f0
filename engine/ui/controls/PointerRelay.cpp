#include "engine/ui/controls/PointerRelay.h"

#include "engine/scene/SceneObject.h"

namespace Com::Velquor {

COMPONENT(PointerRelay)
COMPONENT(DragRelay)

void TellWhyOff(const Ref<Selectable>& control, Delegate<void()> tell) {
    const auto tellIfOff = [selectable = control.Get(), tell = std::move(tell)] {
        if (!selectable->Interactable()) tell();
    };
    control->OwnerSceneObject().GetOrAdd<PointerRelay>()->Down.Add({control.Get(), tellIfOff});
}

}
