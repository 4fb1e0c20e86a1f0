/*
 * Makes the tweens that change objects, graphics, sounds and other values. A factory usually pairs
 * a reader, which packs the present value into up to four floats, with a writer, which sets the
 * value for a given progress. `Make` puts both into a new state, has the end values filled in and
 * launches it. The reader runs when the tween starts, the writer at each step. Both are plain
 * function pointers without captures, so whatever they need must be in the state.
 */
#include "engine/animation/Skeleton.h"
#include "engine/animation/TweenState.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"

namespace Com::Velquor {
namespace {

using State = TweenState;
using Values = TweenState::Values;

Values Pack(float value) { return {value}; }
Values Pack(Vec2 value) { return {value.x, value.y}; }
Values Pack(Color value) { return {value.r, value.g, value.b, value.a}; }

void Unpack(const State& state, float progress, float& value) { value = state.At(progress); }
void Unpack(const State& state, float progress, Vec2& value) { value = state.VectorAt(progress); }
void Unpack(const State& state, float progress, Color& value) {
    value = {state.At(progress, 0), state.At(progress, 1), state.At(progress, 2), state.At(progress, 3)};
}

// Makes a tween for the target and starts it. `prepare` sets its end values. Returns an empty handle if the target is gone.
template <class Prepare> Tween Make(const Object* target, float seconds, State::Reader read, State::Writer write, Prepare prepare) {
    // A state with a null target counts as one that belongs to nobody, so none must be made for a
    // target that is gone.
    if (!target) return {};
    const Ptr<State> state = State::New(target, seconds, read, write);
    // Must come before `Launch`, which may write the end value at once, and before the reader
    // runs, as one reader of `Rotate` uses the end value.
    prepare(*state);
    return State::Launch(state);
}

template <auto get, auto set, class T, class V> Tween Property(const Ref<T>& target, V to, float seconds) {
    const auto read = [](State& state) { return Pack((state.Target<T>().*get)()); };
    const auto write = [](State& state, float progress) {
        V value;
        Unpack(state, progress, value);
        (state.Target<T>().*set)(value);
    };
    return Make(target.Get(), seconds, read, write, [&](State& state) { state.to = Pack(to); });
}

// Changes a vector along one axis only, so that another tween can change it along another axis at the same time.
template <auto get, auto set, auto axis> void WriteAxis(State& state, float progress) {
    // The vector is read afresh at each step, which keeps what others did to the other axis.
    auto value = (state.Target<SceneObject>().*get)();
    value.*axis = state.At(progress);
    (state.Target<SceneObject>().*set)(value);
}

template <auto get, auto set, auto axis> Tween Axis(const Ref<SceneObject>& object, float to, float seconds) {
    const auto read = [](State& state) { return Pack((state.Target<SceneObject>().*get)().*axis); };
    return Make(object.Get(), seconds, read, WriteAxis<get, set, axis>, [&](State& state) { state.to = {to}; });
}

// The point at `progress` on a smooth curve (Catmull-Rom) through `points`. The speed is about the same everywhere.
Vec2 PointOnPath(const List<Vec2>& points, float progress) {
    if (progress == 1 || points.Count() == 1) return points.Last();
    // The curve needs a neighbour on both sides of a segment. At the ends, the outermost point
    // serves twice: index -1 gives point 0.
    const auto point = [&](int index) { return points[std::clamp(index, 0, points.Count() - 1)]; };
    const auto length = [&](int segment) { return (point(segment + 1) - point(segment)).Length(); };
    // Turns the progress into a distance along the straight lines between the points. With lengths
    // 3 and 1, a progress of 0.9 gives 3.6. The loop takes off 3, and the remaining 0.6 of the
    // second line makes `t` 0.6.
    float left = 0;
    for (int i = 0; i + 1 < points.Count(); ++i) left += length(i) * progress;
    int i = 0;
    for (; i + 2 < points.Count() && left > length(i); ++i) left -= length(i);
    const float t = length(i) > 0 ? left / length(i) : 0;
    const Vec2 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
    // At `t` 0 this is `b`, and at 1 the terms add up to `c`, so the segments meet at the points.
    return b + (c - a + (2 * a - 5 * b + 4 * c - d + (3 * (b - c) + d - a) * t) * t) * (t / 2);
}

Tween Refuse(const Ref<Component>& target, const char* what) {
    if (target) Log::Error(target->GetClass().Name() + " on " + target->OwnerSceneObject().Path() + " has no " + what + " to tween.");
    return {};
}

using S = SceneObject;
constexpr void (S::*SetBothScales)(Vec2) = &S::SetScale;

}

Tween Tween::Move(Ref<S> object, Vec2 to, float seconds) { return Property<&S::LocalPosition, &S::SetLocalPosition>(object, to, seconds); }
Tween Tween::MoveX(Ref<S> object, float to, float seconds) {
    return Axis<&S::LocalPosition, &S::SetLocalPosition, &Vec2::x>(object, to, seconds);
}
Tween Tween::MoveY(Ref<S> object, float to, float seconds) {
    return Axis<&S::LocalPosition, &S::SetLocalPosition, &Vec2::y>(object, to, seconds);
}

Tween Tween::MoveAnchored(Ref<S> object, Vec2 to, float seconds) {
    return Property<&S::AnchoredPosition, &S::SetAnchoredPosition>(object, to, seconds);
}
Tween Tween::MoveAnchoredX(Ref<S> object, float to, float seconds) {
    return Axis<&S::AnchoredPosition, &S::SetAnchoredPosition, &Vec2::x>(object, to, seconds);
}
Tween Tween::MoveAnchoredY(Ref<S> object, float to, float seconds) {
    return Axis<&S::AnchoredPosition, &S::SetAnchoredPosition, &Vec2::y>(object, to, seconds);
}

Tween Tween::MoveWorld(Ref<S> object, Vec2 to, float seconds) {
    return Property<&S::WorldPosition, &S::SetWorldPosition>(object, to, seconds);
}
Tween Tween::MoveWorldX(Ref<S> object, float to, float seconds) {
    return Axis<&S::WorldPosition, &S::SetWorldPosition, &Vec2::x>(object, to, seconds);
}
Tween Tween::MoveWorldY(Ref<S> object, float to, float seconds) {
    return Axis<&S::WorldPosition, &S::SetWorldPosition, &Vec2::y>(object, to, seconds);
}

Tween Tween::Path(Ref<S> object, const List<Vec2>& worldPoints, float seconds) {
    const auto read = [](State& state) { return Pack(state.points.First() = state.Target<S>().WorldPosition()); };
    const auto write = [](State& state, float progress) { state.Target<S>().SetWorldPosition(PointOnPath(state.points, progress)); };
    return Make(object.Get(), seconds, read, write, [&](State& state) {
        // The state may still have the points of an earlier tween. This leaves one place, which
        // the reader fills with the object's position when the tween starts.
        state.points.Resize(1);
        state.points.AddRange(worldPoints);
    });
}

Tween Tween::Scale(Ref<S> object, float to, float seconds) { return Scale(object, Vec2{to, to}, seconds); }
Tween Tween::Scale(Ref<S> object, Vec2 to, float seconds) { return Property<&S::Scale, SetBothScales>(object, to, seconds); }

Tween Tween::Punch(Ref<S> object, float amount, float seconds, int swings) {
    // If an earlier punch is still swinging, this one starts from the scale that the object had before that punch.
    const auto read = [](State& state) {
        const State* earlier = state.Rival();
        return earlier ? earlier->from : Pack(state.Target<S>().Scale());
    };
    const auto write = [](State& state, float progress) {
        // `to` holds the amount and the number of bows, which is `swings` + 1. With amount 0.2 and
        // 1 swing there are 2 bows: at progress 0.25 the scale is larger by 0.2, and at 0.75
        // `fading` is 0.5 and the sine -1, so it is smaller by 0.1.
        const float bows = state.to[1], fading = 1 - std::floor(progress * bows) / bows;
        const float swell = progress == 1 ? 0 : state.to[0] * fading * std::sin(progress * bows * std::numbers::pi_v<float>);
        state.Target<S>().SetScale(Vec2{state.from[0] + swell, state.from[1] + swell});
    };
    return Make(object.Get(), seconds, read, write, [&](State& state) { state.to = {amount, float(std::max(swings, 0) + 1)}; });
}

Tween Tween::Rotate(Ref<S> object, float degrees, float seconds, Turn turn) {
    const State::Reader numeric = [](State& state) {
        const float angle = state.Target<S>().Rotation();
        // An angle of -90 becomes 270, so a turn to 0 goes down through 270 degrees.
        return Pack(angle - 360 * std::floor(angle / 360));
    };
    const State::Reader shortest = [](State& state) {
        // Shifts the start by full turns, not the end, so the object stops at exactly `degrees`.
        // From 10 to 350, the remainder of -340 is 20, so the tween starts at 370 and turns back
        // by 20 degrees.
        return Pack(state.to[0] + std::remainder(state.Target<S>().Rotation() - state.to[0], 360.0f));
    };
    const auto write = [](State& state, float progress) { state.Target<S>().SetRotation(state.At(progress)); };
    return Make(object.Get(), seconds, turn == Turn::Numeric ? numeric : shortest, write, [&](State& state) { state.to = {degrees}; });
}

Tween Tween::Size(Ref<S> object, Vec2 to, float seconds) { return Property<&S::SizeDelta, &S::SetSizeDelta>(object, to, seconds); }
Tween Tween::AnchorMin(Ref<S> object, Vec2 to, float seconds) { return Property<&S::AnchorMin, &S::SetAnchorMin>(object, to, seconds); }
Tween Tween::AnchorMax(Ref<S> object, Vec2 to, float seconds) { return Property<&S::AnchorMax, &S::SetAnchorMax>(object, to, seconds); }
Tween Tween::Pivot(Ref<S> object, Vec2 to, float seconds) { return Property<&S::Pivot, &S::SetPivot>(object, to, seconds); }

Tween Tween::Fade(Ref<Component> target, float alpha, float seconds) {
    if (const auto graphic = Cast<Graphic>(target)) return Property<&Graphic::Alpha, &Graphic::SetAlpha>(graphic, alpha, seconds);
    if (const auto group = Cast<CanvasGroup>(target)) return Property<&CanvasGroup::Alpha, &CanvasGroup::SetAlpha>(group, alpha, seconds);
    if (const auto skeleton = Cast<Skeleton>(target)) return Property<&Skeleton::Alpha, &Skeleton::SetAlpha>(skeleton, alpha, seconds);
    return Refuse(target, "alpha");
}

// This sets alpha as well. If a `Fade` of the same target runs at the same time, the one that
// steps later wins.
Tween Tween::Tint(Ref<Component> target, Color to, float seconds) {
    if (const auto graphic = Cast<Graphic>(target)) return Property<&Graphic::GetColor, &Graphic::SetColor>(graphic, to, seconds);
    if (const auto skeleton = Cast<Skeleton>(target)) return Property<&Skeleton::GetColor, &Skeleton::SetColor>(skeleton, to, seconds);
    return Refuse(target, "colour");
}

Tween Tween::Fill(Ref<Image> image, float amount, float seconds) {
    return Property<&Image::FillAmount, &Image::SetFillAmount>(image, amount, seconds);
}

Tween Tween::MaterialFloat(const Ptr<Material>& material, std::string_view name, float to, float seconds) {
    if (!material) return {};
    const auto read = [](State& state) { return Pack(state.material->GetFloat(state.name)); };
    const auto write = [](State& state, float progress) { state.material->SetFloat(state.name, state.At(progress)); };
    // `Make` isn't used, as it refuses a null target, and there is no object here to watch.
    // Instead, the state holds on to the material until the tween ends, and has its own copy of
    // the name, whose characters may belong to the caller.
    const Ptr<State> state = State::New(nullptr, seconds, read, write);
    state->material = material;
    state->name = name;
    state->to = {to};
    return State::Launch(state);
}

Tween Tween::Volume(Ref<AudioSource> source, float to, float seconds) {
    return Property<&AudioSource::Volume, &AudioSource::SetVolume>(source, to, seconds);
}
Tween Tween::Pitch(Ref<AudioSource> source, float to, float seconds) {
    return Property<&AudioSource::Pitch, &AudioSource::SetPitch>(source, to, seconds);
}

Tween Tween::Value(float from, float to, float seconds, Delegate<void(float)> set) {
    const auto write = [](State& state, float progress) { state.setValue(state.At(progress)); };
    // The tween belongs to the owner of `set`. If that is null, `Make` returns an empty handle and
    // `set` is never called. There is no reader, as the start value is given.
    return Make(set.OwnerObject(), seconds, nullptr, write,
                [&](State& state) { state.from = {from}, state.to = {to}, state.setValue = set; });
}

Tween Tween::Count(std::int64_t from, std::int64_t to, float seconds, Delegate<void(std::int64_t)> set) {
    const auto write = [](State& state, float progress) {
        // Multiplies in whole numbers, as a float would lose the last digits of a large distance. `share` is the progress in 32 bits. The
        // distance may have 64, so its upper and its lower half are multiplied one after the other.
        const bool rises = state.wholeTo >= state.wholeFrom;
        // Unsigned, as the distance from the smallest to the largest number doesn't fit into a
        // signed one. If the value falls, the distance is taken the other way round and later
        // subtracted.
        const auto begin = std::uint64_t(state.wholeFrom), end = std::uint64_t(state.wholeTo), distance = rises ? end - begin : begin - end;
        // Limited to the range from 0 to 1, as a larger share could overflow the products below.
        // An ease that overshoots therefore stays at the end value here.
        const auto share = std::uint64_t(double(progress > 0 ? std::min(progress, 1.0f) : 0) * 0x1p32);
        // At progress 1, `share` is 2^32, and the two parts add up to the whole distance. At 0.5
        // it is 2^31, and a distance of 10 gives 10 * 2^31 >> 32 = 5.
        const std::uint64_t gone = (distance >> 32) * share + ((distance & 0xFFFFFFFF) * share >> 32);
        state.setWhole(std::int64_t(rises ? begin + gone : begin - gone));
    };
    return Make(set.OwnerObject(), seconds, nullptr, write,
                [&](State& state) { state.wholeFrom = from, state.wholeTo = to, state.setWhole = set; });
}

}
