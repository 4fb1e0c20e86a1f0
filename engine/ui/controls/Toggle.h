#pragma once
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

class Toggle : public Selectable {
public:
    bool IsOn() const { return isOn; }
    void SetIsOn(bool on) { Set(on, true); }
    void SetIsOnWithoutNotify(bool on) { Set(on, false); }
    Listeners<bool>& OnValueChanged() { return onValueChanged; }

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnWake() override;

private:
    void Set(bool on, bool notify);
    void ShowMarks();

    Listeners<bool> onValueChanged;

    bool isOn = false;
    Ref<SceneObject> checkmark;
    Ref<SceneObject> offMark;

    OPTIONAL(checkmark, offMark)
    FIELDS(Toggle, Selectable, isOn, checkmark, offMark)
};

// Keeps one of the toggles inside its object on: turning one on turns the others off first.
class ToggleGroup : public Component {
public:
    List<Ref<Toggle>> Toggles() const;
    bool AllowsSwitchOff() const { return allowSwitchOff; }

private:
    bool allowSwitchOff = false;

    FIELDS(ToggleGroup, Component, allowSwitchOff)
};

}
