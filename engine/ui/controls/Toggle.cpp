#include "engine/ui/controls/Toggle.h"

#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Image.h"

namespace Com::Velquor {

COMPONENT(Toggle)
COMPONENT(ToggleGroup)

void Toggle::OnWake() {
    Base::OnWake();
    ShowMarks();
}

void Toggle::OnPointerClick(const PointerEvent&) {
    const Ref<ToggleGroup> group = OwnerSceneObject().GetInParent<ToggleGroup>();
    if (!CanBeUsed() || (isOn && group && !group->AllowsSwitchOff())) return;
    Taps::Renew(OwnerSceneObject());
    SetIsOn(!isOn);
}

void Toggle::Set(bool on, bool notify) {
    if (isOn == on) return;
    isOn = on;
    ShowMarks();
    if (const Ref<ToggleGroup> group = OwnerSceneObject().GetInParent<ToggleGroup>(); on && group)
        for (const Ref<Toggle>& other : group->Toggles())
            if (other && other.Get() != this) other->Set(false, notify);
    if (notify) onValueChanged(on);
}

void Toggle::ShowMarks() {
    if (checkmark) checkmark->SetActive(isOn);
    if (offMark) offMark->SetActive(!isOn);
}

List<Ref<Toggle>> ToggleGroup::Toggles() const {
    List<Ref<Toggle>> members;
    for (const Ref<Toggle>& toggle : OwnerSceneObject().GetAllInChildren<Toggle>(Search::IncludeInactive))
        if (toggle->OwnerSceneObject().GetInParent<ToggleGroup>().Get() == this) members.Add(toggle);
    return members;
}

}
