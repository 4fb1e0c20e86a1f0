#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/text/Format.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Label;
}

namespace Com::Velquor::Corvane {

// A label together with the number it shows, so that nobody reads a number back from a text. A plain member of its view.
class Counter : public Object {
public:
    // Without a label it still counts and reports.
    void Bind(Ref<Label> target, CountForm form = CountForm::Separators);
    // The animator gets the trigger "Increase" whenever Set raises the number.
    void PunchWith(Ref<Animator> animator);

    std::int64_t Shown() const { return shown; }
    // The number that it shows, or counts to.
    std::int64_t Target() const { return IsCounting() ? target : shown; }
    bool IsCounting() const { return tween.IsActive(); }

    // Each of these ends a running count, whose `done` is let go without a call.
    void Set(std::int64_t value);
    // In the short form, the numbers on the way are round ones.
    void CountTo(std::int64_t value, float seconds, Delegate<void()> done = {});
    // Empties the label; the number is 0.
    void Clear();
    // Ends a count at the number that is shown, or at its end.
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
