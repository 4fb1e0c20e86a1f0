#pragma once
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

class Button;
class Label;

// One of several texts, chosen from a menu that a click opens and any other press closes.
class Dropdown : public Selectable {
public:
    const List<std::string>& Options() const { return options; }
    // Keeps the value as far as the new options reach, without telling the listeners.
    void SetOptions(List<std::string> to);
    int Value() const { return value; }
    void SetValue(int index) { Set(index, true); }
    void SetValueWithoutNotify(int index) { Set(index, false); }
    Listeners<int>& OnValueChanged() { return onValueChanged; }

    bool IsOpen() const;
    void Open();
    void Close();

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnWake() override;
    void OnDisable() override;

private:
    void Set(int index, bool notify);
    Routine CloseOnPressOutside();

    Listeners<int> onValueChanged;
    List<Ref<SceneObject>> rows;
    Running watching;

    List<std::string> options;
    int value = 0;
    Ref<Label> label;
    Ref<SceneObject> menu;
    Ref<Button> item;

    FIELDS(Dropdown, Selectable, options, value, label, menu, item)
};

}
