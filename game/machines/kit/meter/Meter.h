#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// What of a meter's fill follows its value: the right anchor, the upper anchor, or the amount of a filled image, such as a ring.
ENUM(MeterShape, Bar, Column, Filled)

// A value on its way to a maximum, shown by any of a fill, a row of lamps and a label. It may be set while it is hidden.
class Meter : public BaseViewComponent {
public:
    // A lamp is lit from its threshold on. Without thresholds the lamps share the way evenly.
    void SetScale(float newMaximum, List<float> newThresholds = {});

    // Each of these first ends a running movement, whose `done` is called.
    void Show(float newValue);
    // Moves to the value, also downwards. It takes its `seconds` even when nothing changes.
    void Raise(float newValue, Delegate<void()> done = {});
    // For a meter that starts again: fills up, empties at once and goes on to the value, each half in half the time.
    void Lap(float newValue, Delegate<void()> done = {});
    using BaseViewComponent::Show;

    // The value that is shown now. It may lie beyond the maximum.
    float Value() const { return value; }
    // The filled part, from 0 to 1.
    float Fill() const;
    bool IsFull() const { return Fill() >= 1; }
    int LitLamps() const;

    // Called with each lamp that a movement has reached.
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
    // Each is active while it is lit.
    List<Ref<SceneObject>> lamps;
    Ref<Label> valueText;
    // The text for the whole value, {0}, and the maximum, {1}.
    std::string format = "{0}";

    OPTIONAL(fill, lamps, valueText)
    FIELDS(Meter, BaseViewComponent, maximum, thresholds, seconds, ease, shape, fill, lamps, valueText, format)
};

}
