#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/text/Format.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Label;
}

namespace Com::Velquor::Corvane {

// A label with a number that can count up. `Shown` returns the number, so that nobody reads it back from the text. Make it a plain member
// of a view, so that a running count ends with the view.
class Counter : public Object {
public:
    // Shows the number on the label `target`. Without one, the counter still counts, and `CountTo` still calls its `done`.
    void Bind(Ref<Label> target, CountForm form = CountForm::Separators);
    // Sets the trigger "Increase" of `animator` whenever `Set` raises the number.
    void PunchWith(Ref<Animator> animator);

    std::int64_t Shown() const { return shown; }
    // The number at which a running count ends, or else the number shown.
    std::int64_t Target() const { return IsCounting() ? target : shown; }
    bool IsCounting() const { return tween.IsActive(); }

    // Each function from here on ends a running count without calling its `done`.
    void Set(std::int64_t value);
    // Counts from the shown number to `value`. With CountForm::Short, the numbers in between are rounded.
    void CountTo(std::int64_t value, float seconds, Delegate<void()> done = {});
    // Empties the label and sets the number to 0.
    void Clear();
    // Stop leaves the number that is shown now. Finish shows the one at which the count would have ended.
    void Stop();
    void Finish();

private:
    void Write(std::int64_t value);

    Ref<Label> label;
    Ref<Animator> punch;
    CountStyle style;
    std::int64_t shown = 0, target = 0;
    std::string text;
    Tween tween;
};

}
