#include "framework/ui/animation/TweenedNumber.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

TweenedNumber::TweenedNumber(Ref<Label> txt, Formatter formatter, std::int64_t startingValue)
    : txt(std::move(txt)), numberFormatter(std::move(formatter)), current(startingValue) {
    Show();
}

void TweenedNumber::TweenTo(std::int64_t newTarget, float duration) {
    if (newTarget < current || !(duration > 0)) return Set(newTarget);
    GameEngine::AddOnUpdateListener({this, &TweenedNumber::OnUpdate});
    target = newTarget;
    secondsLeft = duration;
}

void TweenedNumber::Set(std::int64_t value) {
    Destroy();
    current = value;
    fraction = 0;
    Show();
}

void TweenedNumber::Destroy() { GameEngine::RemoveOnUpdateListener({this, &TweenedNumber::OnUpdate}); }

void TweenedNumber::OnUpdate(float seconds) {
    constexpr double Slack = 1e-4; // frame times don't add up exactly
    if (seconds + Slack >= secondsLeft || current == target) return Set(target);
    // The distance is computed unsigned, as it may need all 64 bits. The fraction of a step is kept for the next frame, or the number would
    // never cover a small distance.
    const double gain = fraction + (double(std::uint64_t(target) - std::uint64_t(current)) - fraction) * seconds / secondsLeft;
    const auto whole = std::uint64_t(gain);
    fraction = gain - double(whole);
    secondsLeft -= seconds;
    current = std::int64_t(std::uint64_t(current) + whole);
    Show();
}

void TweenedNumber::Show() {
    if (txt) txt->SetText(numberFormatter(current));
}

}
