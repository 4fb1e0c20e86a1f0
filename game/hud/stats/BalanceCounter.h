#pragma once
#include "engine/animation/Tween.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// One number in the top bar. If it rises, it counts up; if it falls, it changes at once.
class BalanceCounter : public Object {
public:
    void SetLabel(Ref<Label> text) { label = std::move(text); }
    std::int64_t Shown() const { return shown; }
    void CountTo(std::int64_t number, float seconds);
    void Finish() { CountTo(end, 0); }

private:
    void Show(std::int64_t number);

    Ref<Label> label;
    Tween count;
    std::int64_t shown = 0, end = 0;
};

}
