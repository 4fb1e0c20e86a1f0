/*
 * Computes how far a movement has come from the fraction of its time that has passed. `Eased`
 * settles both ends itself and picks a formula for what lies between. The Out and InOut forms
 * mirror an In formula, so a change to that formula shows in its whole family.
 */
#include "engine/animation/Ease.h"
#include <cmath>
#include <numbers>

namespace Com::Velquor {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// Each of these is the "In" form of its ease; the "Out" and "InOut" forms follow from it by symmetry.
float Sine(float t) { return 1 - std::cos(t * Pi / 2); }
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
// At 0 the power would still give 2^-10, about 0.001, hence the separate case.
float Expo(float t) { return t <= 0 ? 0 : std::exp2(10 * (t - 1)); }
float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }

float Out(float (*in)(float), float t) { return 1 - in(1 - t); }
// Two half-size copies meet at 0.5. Quad at 0.75 gives 1 - 0.25 / 2 = 0.875.
float InOut(float (*in)(float), float t) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

// Four parabolas, each lowest at its `middle`. Neighbours meet at 1: at x = 1 the second gives
// 0.25 + 0.75.
float Bounce(float t) {
    const auto arc = [x = t * 2.75f](float middle, float lowest) { return (x - middle) * (x - middle) + lowest; };
    if (t < 1 / 2.75f) return arc(0, 0);
    if (t < 2 / 2.75f) return arc(1.5f, 0.75f);
    return t < 2.5f / 2.75f ? arc(2.25f, 0.9375f) : arc(2.625f, 0.984375f);
}

}

float Eased(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    switch (ease) {
    case Ease::Linear: return t;
    case Ease::InSine: return Sine(t);
    case Ease::OutSine: return Out(Sine, t);
    case Ease::InOutSine: return InOut(Sine, t);
    case Ease::InQuad: return Quad(t);
    case Ease::OutQuad: return Out(Quad, t);
    case Ease::InOutQuad: return InOut(Quad, t);
    case Ease::InCubic: return Cubic(t);
    case Ease::OutCubic: return Out(Cubic, t);
    case Ease::InOutCubic: return InOut(Cubic, t);
    case Ease::InExpo: return Expo(t);
    case Ease::OutExpo: return Out(Expo, t);
    case Ease::InOutExpo: return InOut(Expo, t);
    case Ease::InBack: return Back(t);
    case Ease::OutBack: return Out(Back, t);
    case Ease::InOutBack: return InOut(Back, t);
    case Ease::OutBounce: return Bounce(t);
    // At 1 this would give about 1.0005; the check above returns exactly 1 instead.
    case Ease::OutElastic: return 1 + std::exp2(-10 * t) * std::sin((t * 10 - 0.75f) * 2 * Pi / 3);
    case Ease::Step: return 0;
    }
    return t;
}

}
