#pragma once
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

class Slider : public Selectable, public IDragHandler {
public:
    Slider() { pressScale = 1; }

    float Value() const { return value; }
    void SetValue(float to) { Set(to, true); }
    void SetValueWithoutNotify(float to) { Set(to, false); }
    float NormalizedValue() const;
    void SetNormalizedValue(float share);
    // Sets the lowest and highest value. If the present value lies outside, it changes without a call of the listeners.
    void SetRange(float min, float max);
    Listeners<float>& OnValueChanged() { return onValueChanged; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

protected:
    void OnWake() override;

private:
    void Set(float to, bool notify);

    Listeners<float> onValueChanged;

    float minValue = 0, maxValue = 1, value = 0;
    bool wholeNumbers = false, vertical = false;
    Ref<SceneObject> fill;
    Ref<SceneObject> handle;

    OPTIONAL(fill, handle)
    FIELDS(Slider, Selectable, minValue, maxValue, value, wholeNumbers, vertical, fill, handle)
};

}
