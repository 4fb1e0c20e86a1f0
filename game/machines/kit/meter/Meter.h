#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// How a meter's fill grows: `Bar` to the right, `Column` upwards, and `Filled` by the fill amount of its image, as in a ring.
ENUM(MeterShape, Bar, Column, Filled)

// Shows how far a value is on its way to a maximum, by a fill, a row of lamps, a label, or several of these. The value may be set while the
// meter is hidden.
class Meter : public BaseViewComponent {
public:
    // Sets the maximum, and the value from which each lamp is lit. Without `newThresholds`, these values are spread evenly up to the
    // maximum.
    void SetScale(float newMaximum, List<float> newThresholds = {});

    // `Show`, `Raise` and `Lap` first end a movement that is still running, and call its `done`.
    void Show(float newValue);
    // Moves up or down to the value. This takes `seconds` even if the value stays the same.
    void Raise(float newValue, Delegate<void()> done = {});
    // For a meter that gets full and starts again: fills up, empties at once and rises to the new value, all in `seconds`.
    void Lap(float newValue, Delegate<void()> done = {});
    using BaseViewComponent::Show;

    // The value that is shown now. It may lie beyond the maximum.
    float Value() const { return value; }
    // The filled part, from 0 to 1.
    float Fill() const;
    bool IsFull() const { return Fill() >= 1; }
    int LitLamps() const;

    // Called with the index of each lamp that `Raise` or `Lap` lights. `Show` lights lamps without this call.
    Listeners<int> onLampLit;

protected:
    void OnTemplateBuilt() override { Draw(); }

private:
    Tween Movement(float from, float to, float duration);
    void Move(float newValue);
    void Finish();
    void Draw();

    float value = 0, target = 0;
    Tween movement;
    Delegate<void()> onArrived;

    float maximum = 1;
    List<float> thresholds;
    float seconds = 1;
    Ease ease = Ease::OutQuad;
    MeterShape shape = MeterShape::Bar;
    Ref<SceneObject> fill;
    // Lamps that light up one after the other as the value rises. A lamp's object is active while it is lit.
    List<Ref<SceneObject>> lamps;
    Ref<Label> valueText;
    // The text of the label: {0} is the value, rounded down, and {1} the maximum.
    std::string format = "{0}";

    OPTIONAL(fill, lamps, valueText)
    FIELDS(Meter, BaseViewComponent, maximum, thresholds, seconds, ease, shape, fill, lamps, valueText, format)
};

}
