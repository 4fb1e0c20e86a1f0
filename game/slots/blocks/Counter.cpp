#include "game/slots/blocks/Counter.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

namespace Com::Velquor::Corvane {

namespace {

// Rounds a number that is shown only for a moment during a count, as to 1.8K, 18.5K or 185K.
std::int64_t RoundOff(std::int64_t value) {
    std::int64_t unit = 1;
    while (value / unit > 999) unit *= 1000;
    return value - value % (value / unit > 99 ? unit : std::max<std::int64_t>(unit / 10, 1));
}

}

void Counter::Bind(Ref<Label> target, CountForm form) {
    label = std::move(target);
    style.form = form;
}

void Counter::PunchWith(Ref<Animator> animator) { punch = std::move(animator); }

void Counter::Set(std::int64_t value) {
    Stop();
    if (punch && value > shown) punch->SetTrigger("Increase");
    shown = value;
    Write(value);
}

void Counter::CountTo(std::int64_t value, float seconds, Delegate<void()> done) {
    Set(shown);
    const auto show = [=, this, least = std::min(shown, value)](std::int64_t passing) {
        shown = passing;
        Write(style.form != CountForm::Short || passing == value ? passing : std::max(RoundOff(passing), least));
    };
    target = value;
    tween = Tween::Count(shown, value, seconds, {this, show}).OnComplete(std::move(done));
}

void Counter::Clear() {
    Stop();
    shown = 0;
    if (label) label->SetText("");
}

void Counter::Stop() { std::exchange(tween, {}).Kill(); }

void Counter::Finish() {
    if (IsCounting()) Set(target);
}

void Counter::Write(std::int64_t value) {
    text.clear();
    AppendCount(text, value, style);
    if (label) label->SetText(text);
}

}
