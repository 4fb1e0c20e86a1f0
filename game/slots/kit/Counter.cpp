#include "game/slots/kit/Counter.h"

#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Corvane {

void Counter::Bind(Ref<Label> target, CountForm form) {
    label = std::move(target);
    style.form = form;
}

void Counter::Set(std::int64_t value) {
    Stop();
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
