#pragma once
#include "engine/core/Delegate.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Pelmont {

// A score that counts up evenly and can be given a new target on the way. It is no tween, so it outlasts Tween::KillAll.
class TweenedNumber : public Object {
public:
    using Formatter = Delegate<std::string(std::int64_t)>;

    TweenedNumber(Ref<Label> txt, Formatter formatter, std::int64_t startingValue);

    // Counts up to the target within `duration` seconds. If the target is lower than the present number, shows it at once.
    void TweenTo(std::int64_t newTarget, float duration);
    void Set(std::int64_t value);
    // Stops counting; the text stays.
    void Destroy();

private:
    void OnUpdate(float seconds);
    void Show();

    Ref<Label> txt;
    Formatter numberFormatter;
    std::int64_t current, target = 0;
    double secondsLeft = 0, fraction = 0;
};

}
