#include "engine/ui/controls/Taps.h"

#include "engine/core/Clock.h"
#include "engine/platform/Screen.h"
#include "engine/scene/SceneHooks.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/controls/TapWatch.h"

namespace Com::Velquor {

COMPONENT(WeightyTap)

namespace {

constexpr int FramesToSee = int(Taps::SecondsToSee * Clock::FramesPerSecond + 0.5);
constexpr int FramesToNotice = int(Taps::SecondsToNotice * Clock::FramesPerSecond + 0.5);
// A second tap within this distance was meant for the same place.
constexpr float TapSpread = 3 * TapWatch::FingertipRadius;

// The latest tap that wasn't ignored. If another tap soon follows at the same place, but would hit another control, it is ignored.
struct Tap {
    Vec2 place;
    std::int64_t frame = -FramesToNotice - 1;
    Ref<SceneObject> control; // empty if the tap hit no control
} latestTap;

bool Counts(const SceneObject& control, Vec2 place) {
    if (!Taps::HasBeenSeen(control)) return false;
    if ((place - latestTap.place).Length() > TapSpread * Screen::Scale()) return true;
    const int wait = control.Get<WeightyTap>() ? FramesToNotice : FramesToSee;
    // The control that was tapped last can be tapped again at once. But if it was hidden and shown again meanwhile, it waits like any
    // other, as it may now do something else.
    const bool isSame = latestTap.control.Get() == &control && !SceneHooks::HasJustAppeared(control, wait);
    return isSame || latestTap.frame <= SceneHooks::FrameBefore(wait);
}

}

bool TapWatch::NotePress(const Ref<SceneObject>& control, Vec2 place) {
    if (control && !Counts(*control, place)) return false;
    latestTap = {place, Clock::Frame(), control};
    return true;
}
void TapWatch::NoteRelease() { latestTap.frame = Clock::Frame(); }
void TapWatch::Forget() { latestTap = {}; }

bool Taps::HasBeenSeen(const SceneObject& object) { return !SceneHooks::HasJustAppeared(object, FramesToSee); }

bool Taps::Count(Vec2 screenPoint) {
    const Ref<SceneObject> control = Pointer::ControlAt(screenPoint);
    return !control || Counts(*control, screenPoint);
}

void Taps::Renew(const SceneObject& control) { SceneHooks::NoteAppearance(control); }

}
