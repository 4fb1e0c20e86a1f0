#include "game/slots/blocks/Counter.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Corvane {

void Counter::Bind(Ref<Label> target, CountForm form) {
    label = std::move(target);
    style.form = form;
}

void Counter::PunchWith(Ref<Animator> animator) { punch = std::move(animator); }

void Counter::Set(std::int64_t value) {
    Stop();
    if (punch && value > shown) punch->SetTrigger("Increase");
    Show(value);
}

void Counter::CountTo(std::int64_t value, float seconds, Delegate<void()> done) {
    Set(shown);
    tween = Tween::Count(shown, value, seconds, {this, &Counter::Show}).OnComplete(std::move(done));
}

void Counter::Clear() {
    Stop();
    shown = 0;
    if (label) label->SetText("");
}

void Counter::Stop() { std::exchange(tween, {}).Kill(); }

void Counter::Show(std::int64_t value) {
    shown = value;
    text.clear();
    AppendCount(text, value, style);
    if (label) label->SetText(text);
}

}
