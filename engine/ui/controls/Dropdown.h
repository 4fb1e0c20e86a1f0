#pragma once
#include "engine/ui/controls/Form.h"
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

class Button;
class Label;

// One of several texts, chosen from a menu that a click opens and any other press closes. Up and Down go to the previous and the next text,
// and typing goes to the first that begins with the typed letters.
class Dropdown : public Selectable, public IFormEntry {
public:
    const List<std::string>& Options() const { return options; }
    // Replaces the options. Keeps the chosen index if there are still enough of them, and otherwise chooses the last. Doesn't call the
    // listeners.
    void SetOptions(List<std::string> to);
    int Value() const { return value; }
    void SetValue(int index) { Set(index, true); }
    void SetValueWithoutNotify(int index) { Set(index, false); }
    Listeners<int>& OnValueChanged() { return onValueChanged; }

    bool IsOpen() const;
    void Open();
    void Close();

    void OnPointerClick(const PointerEvent& event) override;
    void OnKey(const KeyStroke& stroke) override;
    void OnDeselect() override;
    bool TakeTurn() override;

protected:
    void OnWake() override;
    void OnDisable() override;

private:
    void Set(int index, bool notify);
    void GoToTyped(const std::string& letters);
    void ShowChosenRow();
    Routine CloseOnPressOutside();

    Listeners<int> onValueChanged;
    List<Ref<SceneObject>> rows;
    Running watching;
    std::string typed;
    double lastTypingTime = 0;

    List<std::string> options;
    int value = 0;
    Ref<Label> label;
    Ref<SceneObject> menu;
    Ref<Button> item; // copied for each row of the menu; its child "chosenMark", if any, shows in the chosen row

    FIELDS(Dropdown, Selectable, options, value, label, menu, item)
};

}
