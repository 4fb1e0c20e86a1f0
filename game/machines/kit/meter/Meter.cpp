#include "game/machines/kit/meter/Meter.h"

#include "engine/core/text/Format.h"
#include "engine/core/values/Saturate.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Corvane {

COMPONENT(Meter)

void Meter::SetScale(float newMaximum, List<float> newThresholds) {
    maximum = newMaximum;
    thresholds = std::move(newThresholds);
    Draw();
}

float Meter::Fill() const { return maximum > 0 && value > 0 ? std::min(value / maximum, 1.0f) : 0; }

int Meter::LitLamps() const {
    int lit = 0;
    for (; lit < lamps.Count(); ++lit) {
        const float threshold = thresholds.IsEmpty() ? maximum * float(lit + 1) / float(lamps.Count()) : thresholds.At(lit, HUGE_VALF);
        if (value <= 0 || value < threshold) break;
    }
    return lit;
}

void Meter::Show(float newValue) {
    Finish();
    value = target = newValue;
    Draw();
}

void Meter::Raise(float newValue, Delegate<void()> done) {
    Finish();
    target = newValue;
    onArrived = std::move(done);
    movement = Movement(value, target, seconds).OnComplete({this, &Meter::Finish});
}

void Meter::Lap(float newValue, Delegate<void()> done) {
    Finish();
    target = newValue;
    onArrived = std::move(done);
    movement = Movement(value, maximum, seconds / 2).OnComplete({this, [this] {
                                                                     Move(0);
                                                                     movement = Movement(0, target, seconds / 2);
                                                                     movement.OnComplete({this, &Meter::Finish});
                                                                 }});
}

Tween Meter::Movement(float from, float to, float duration) { return Tween::Value(from, to, duration, {this, &Meter::Move}).Ease(ease); }

void Meter::Move(float newValue) {
    const int litBefore = LitLamps();
    value = newValue;
    Draw();
    for (int lamp = litBefore; lamp < LitLamps(); ++lamp) onLampLit(lamp);
}

void Meter::Finish() {
    std::exchange(movement, {}).Kill();
    Move(target);
    std::exchange(onArrived, {})();
}

void Meter::Draw() {
    const int lit = LitLamps();
    for (int i = 0; i < lamps.Count(); ++i) lamps[i]->SetActive(i < lit);
    if (valueText) valueText->SetText(Format(format, Saturate::ToInt(value), Saturate::ToInt(maximum)));
    if (!fill) return;
    // Hides an empty fill, as a sliced sprite of no length would still show its ends.
    fill->SetActive(Fill() > 0);
    if (shape == MeterShape::Filled) fill->Get<Image>()->SetFillAmount(Fill());
    else fill->SetAnchorMax(shape == MeterShape::Bar ? Vec2{Fill(), 1} : Vec2{1, Fill()});
}

}
