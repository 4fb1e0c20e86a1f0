#include "engine/ui/controls/Taps.h"

#include "engine/core/Clock.h"
#include "engine/platform/Screen.h"
#include "engine/scene/SceneHooks.h"
#include "engine/ui/controls/AwakeControls.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/controls/TapWatch.h"
#include "engine/ui/graphics/Afterimage.h"
#include "engine/ui/graphics/CanvasScaler.h"

namespace Com::Velquor {

COMPONENT(WeightyTap)
COMPONENT(PatientTap)
COMPONENT(LightTap)

static bool HasBeenThereFor(const SceneObject& control, float seconds) {
    return seconds > 0 && !SceneHooks::HasJustCome(control, int(seconds * Clock::FramesPerSecond));
}
bool WeightyTap::IsAwaited() const { return HasBeenThereFor(OwnerSceneObject(), awaitedSeconds); }
bool PatientTap::AwaitsPause() const { return awaitsPause && !HasBeenThereFor(OwnerSceneObject(), awaitedSeconds); }

namespace {

// Within which a second tap was meant for the same place.
constexpr float TapSpread = 3 * TapWatch::FingertipRadius;
constexpr int FramesToSee = int(Taps::SecondsToSee * Clock::FramesPerSecond + 0.5);
constexpr int FramesToNotice = int(Taps::SecondsToNotice * Clock::FramesPerSecond + 0.5);
constexpr int FramesToPause = int(Taps::SecondsToPause * Clock::FramesPerSecond + 0.5);
constexpr int FramesToRest = int(Taps::SecondsToRest * Clock::FramesPerSecond + 0.5);
constexpr int FramesToRead = int(Taps::SecondsToRead * Clock::FramesPerSecond + 0.5);

bool IsApart(Vec2 place, Vec2 other) { return (place - other).Length() > TapSpread * Screen::Scale(); }

// Or the screen, if it lies in none.
const SceneObject& WindowAround(const SceneObject& object) {
    const Ref<SceneObject> parent = object.Parent();
    return !parent || object.Get<Afterimage>() || object.Get<CanvasScaler>() ? object : WindowAround(*parent);
}

bool HasComeBack(const SceneObject& control) {
    const auto window = WindowAround(control).Get<Afterimage>();
    return window && window->HasComeBack();
}

Ref<PatientTap> PatienceOf(const SceneObject& control) {
    const auto patience = control.Get<PatientTap>();
    return patience && patience->IsActiveAndEnabled() ? patience : nullptr;
}

// Whether it hears nobody who taps on.
bool AwaitsPause(const SceneObject& control) {
    const auto patience = PatienceOf(control);
    return patience && patience->AwaitsPause();
}

// Where he has tapped last, in which window, and whether his finger has come to rest since.
class RestlessFinger {
public:
    bool IsAt(const SceneObject& control, Vec2 place) const {
        if (HasMet(control) || latestFrame <= SceneHooks::FrameBefore(framesToRest)) return false;
        return !IsApart(place, latestPlace) || Pointer::ControlAt(latestPlace).Get() == &control;
    }
    bool TapsOnAt(Vec2 place) const { return latestFrame > SceneHooks::FrameBefore(FramesToPause) && !IsApart(place, latestPlace); }
    bool HasMet(const SceneObject& control) const { return met.Get() == &control; }
    bool IsInAnotherWindowThan(const SceneObject& control) const {
        return window ? window.Get() != &WindowAround(control) : state == WindowState::Gone;
    }
    bool HasWindowJustGone() const { return state == WindowState::Gone && goneFrame > SceneHooks::FrameBefore(FramesToRead); }
    // He has tapped on at one place ever since it went.
    bool StillMeansGoneWindow() const { return stillMeansGoneWindow; }

    void Add(const Ref<SceneObject>& control, Vec2 place) {
        stillMeansGoneWindow &= !control && TapsOnAt(place);
        met = control, latestPlace = place, latestFrame = Clock::Frame();
        if (control) window = const_cast<SceneObject*>(&WindowAround(*control)), state = WindowState::There;
    }
    // Before he has used anything: a loading screen, which will be gone when something hears him.
    void MeetNothing() {
        if (state == WindowState::Unknown) state = WindowState::Gone;
    }
    // To rest is to pause for longer than before the latest tap, or a calm rhythm would do.
    void KeepTime(Vec2 place) {
        const int pause = int((Clock::RealTime() - latestTapTime) * Clock::FramesPerSecond);
        const bool isRhythm = pause < FramesToRead && !IsApart(place, latestPlace);
        framesToRest = isRhythm ? std::max(FramesToRest, pause * 6 / 5) : FramesToRest;
        latestTapTime = Clock::RealTime();
    }
    void Forget(const SceneObject& control) {
        if (met && met->IsInside(control)) GoOn();
    }
    // He taps on for what was there.
    void GoOn() {
        met = {};
        latestFrame = Clock::Frame();
    }
    // When the window goes, he may have meant it still.
    void Watch() {
        if (state != WindowState::There || (window && window->IsActiveInHierarchy())) return;
        window = {}, state = WindowState::Gone;
        goneFrame = Clock::Frame();
        stillMeansGoneWindow = true;
        GoOn();
    }

private:
    Ref<SceneObject> met; // by the last tap that counted
    Vec2 latestPlace;
    std::int64_t latestFrame = -FramesToRest;
    double latestTapTime = -FramesToRest;
    int framesToRest = FramesToRest;
    enum class WindowState { Unknown, There, Gone } state = WindowState::Unknown;
    Ref<SceneObject> window; // of the last control that heard him
    std::int64_t goneFrame = 0;
    bool stillMeansGoneWindow = false;
};

// The taps at one place, and the control that they are for: the one that was there when they began.
class TapSeries {
public:
    bool Counts(const SceneObject& control, Vec2 place) const {
        if (!Taps::HasBeenSeen(control)) return false;
        if (const auto weighty = control.Get<WeightyTap>())
            return !SceneHooks::HasJustCome(control, FramesToNotice) && (!finger.IsAt(control, place) || weighty->IsAwaited());
        if (IsUnread(control, place)) return false;
        const int wait = control.Get<LightTap>() ? FramesToSee : FramesToNotice;
        return !GoesOnAt(place, wait) || meant.Get() == &control || HasStayed();
    }
    // Whether it counts.
    bool Add(const Ref<SceneObject>& control, Vec2 place) {
        const bool counts = !control || Counts(*control, place);
        Note(control, place, counts);
        if (!counts && (AwaitsPause(*control) || control->Get<WeightyTap>() || StillMeansGoneWindow()))
            ShowAsDeaf(refused = control->Get<Selectable>());
        return counts;
    }
    void Forget(const SceneObject& control) {
        finger.Forget(control);
        if (!meant || !meant->IsInside(control)) return;
        meant = {};
        Prolong();
    }
    void Watch(Vec2 latestPress) {
        finger.Watch();
        if (refused && Counts(refused->OwnerSceneObject(), latestPress)) ShowAsDeaf(refused = {});
    }
    void Prolong() { latestFrame = Clock::Frame(); }
    void End() { latestFrame = LongAgo, finger = {}; }

private:
    static constexpr std::int64_t LongAgo = -FramesToNotice - 1;

    void Note(const Ref<SceneObject>& control, Vec2 place, bool counts) {
        const bool isUnread = !counts && IsUnread(*control, place);
        const bool isMeant = !counts && !SceneHooks::HasJustCome(*control, Taps::FramesToReact);
        finger.KeepTime(place);
        if (isMeant && (isUnread || control->Get<WeightyTap>())) finger.GoOn();
        else finger.Add(counts ? control : nullptr, place);
        if (!control) finger.MeetNothing();
        if (!control || isUnread || (!counts && GoesOnAt(place, FramesToNotice))) return;
        meant = counts ? control : nullptr; // or he meant what has just gone
        meantName = counts ? control->Name() : "";
        latestPlace = place;
        Prolong();
    }

    bool GoesOnAt(Vec2 place, int wait) const { return latestFrame > SceneHooks::FrameBefore(wait) && !IsApart(place, latestPlace); }

    // And has had the time to see that it is gone.
    bool StillMeansGoneWindow() const { return finger.StillMeansGoneWindow() && !finger.HasWindowJustGone(); }

    // Then he taps on where something has come to light that he has yet to read.
    bool IsUnread(const SceneObject& control, Vec2 place) const {
        if (!finger.TapsOnAt(place) || control.Get<WeightyTap>()) return false;
        if (AwaitsPause(control)) return !finger.HasMet(control) || SceneHooks::HasJustCome(control, FramesToPause);
        if (finger.HasMet(control)) return false;
        const bool isOfAnotherWindow = finger.IsInAnotherWindowThan(control) && !HasStayed();
        if (!isOfAnotherWindow && !PatienceOf(control)) return IsUnwanted(control, place);
        if (control.Get<LightTap>()) return SceneHooks::HasJustCome(control, FramesToRest) && !HasComeBack(control);
        if (isOfAnotherWindow && finger.StillMeansGoneWindow() && !control.Get<PatientTap>()) return true;
        return SceneHooks::HasJustCome(control, FramesToRead) || (isOfAnotherWindow && finger.HasWindowJustGone());
    }

    // What he has tapped has made way for something else, which is not the next in a list.
    bool IsUnwanted(const SceneObject& control, Vec2 place) const {
        if (meantName.empty() || meantName == control.Name() || control.Get<PatientTap>() || control.Get<LightTap>()) return false;
        if (meant && meant->IsActiveInHierarchy()) return false;
        return GoesOnAt(place, FramesToRead) || (SceneHooks::HasJustCome(control, FramesToRead) && !IsApart(place, latestPlace));
    }

    // Then he has chosen its neighbour.
    bool HasStayed() const { return meant && Pointer::ControlAt(latestPlace) == meant; }

    Vec2 latestPlace;
    std::int64_t latestFrame = LongAgo;
    Ref<SceneObject> meant; // it may be gone by now
    std::string meantName;
    RestlessFinger finger;
    Ref<Selectable> refused; // until it would hear him
};

TapSeries series;

}

void TapWatch::Step(Vec2 latestPress) { series.Watch(latestPress); }
bool TapWatch::Count(const Ref<SceneObject>& control, Vec2 place) { return series.Add(control, place); }
void TapWatch::Prolong() { series.Prolong(); }
void TapWatch::End() { series.End(); }
void TapWatch::Reset() { series = {}; }

bool Taps::HasBeenSeen(const SceneObject& object) { return !SceneHooks::HasJustCome(object, FramesToSee); }

bool Taps::Count(Vec2 screenPoint) {
    const Ref<SceneObject> control = Pointer::ControlAt(screenPoint);
    return !control || series.Counts(*control, screenPoint);
}

void Taps::Renew(const SceneObject& control) {
    SceneHooks::NoteComing(control);
    series.Forget(control);
}

void Taps::CountOnce(const SceneObject& control) { SceneHooks::NoteComing(control); }

}
