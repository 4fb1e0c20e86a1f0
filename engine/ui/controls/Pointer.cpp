#include "engine/ui/controls/Pointer.h"

#include "engine/core/FrameLoop.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneHooks.h"
#include "engine/ui/controls/AwakeControls.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Afterimage.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/CanvasScaler.h"
#include "engine/ui/graphics/Painter.h"

#include <cmath>
#include <numbers>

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

constexpr float FingertipRadius = 24; // canvas units
// Within which a second tap was meant for the same place.
constexpr float TapSpread = 3 * FingertipRadius;
constexpr int FramesToSee = int(Taps::SecondsToSee * Clock::FramesPerSecond + 0.5);
constexpr int FramesToNotice = int(Taps::SecondsToNotice * Clock::FramesPerSecond + 0.5);
constexpr int FramesToPause = int(Taps::SecondsToPause * Clock::FramesPerSecond + 0.5);
constexpr int FramesToRest = int(Taps::SecondsToRest * Clock::FramesPerSecond + 0.5);
constexpr int FramesToRead = int(Taps::SecondsToRead * Clock::FramesPerSecond + 0.5);

template <class Handler> List<Ref<Component>> HandlersOn(const SceneObject& object) {
    List<Ref<Component>> handlers;
    for (Component* component : object.Components())
        if (component->IsActiveAndEnabled() && dynamic_cast<Handler*>(component)) handlers.Add(component);
    return handlers;
}

template <class Handler> Ref<SceneObject> NearestWith(Ref<SceneObject> object) {
    while (object && HandlersOn<Handler>(*object).IsEmpty()) object = object->Parent();
    return object;
}

// A handler may destroy, hide or disable those after it.
template <class Handler, class... P, class... A> void Send(const Ref<SceneObject>& to, void (Handler::*hook)(P...), const A&... arguments) {
    if (!to) return;
    for (const Ref<Component>& component : HandlersOn<Handler>(*to)) {
        if (component && component->IsActiveAndEnabled()) Guarded([&] { (dynamic_cast<Handler&>(*component).*hook)(arguments...); });
    }
}

Ref<SceneObject> TopObjectAt(Vec2 point, const SceneObject* skipped) {
    const Ref<Graphic> graphic = Painter::TopGraphicAt(point, skipped);
    return graphic ? &graphic->OwnerSceneObject() : nullptr;
}

// Who gets a press at that point, where `top` lies. A fingertip is wider than a small button: where it lands on none, the one beside it is
// meant.
Ref<SceneObject> PressedAt(Vec2 point, const Ref<SceneObject>& top) {
    Ref<SceneObject> found = NearestWith<IPressHandler>(top);
    if (Input::IsMousePresent()) return found;
    for (const float reach : {FingertipRadius / 2, FingertipRadius})
        for (int eighth = 0; eighth < 8 && !found; ++eighth) {
            const float angle = float(eighth) * std::numbers::pi_v<float> / 4;
            found =
                NearestWith<IPressHandler>(TopObjectAt(point + Vec2{std::cos(angle), std::sin(angle)} * reach * Screen::Scale(), nullptr));
        }
    return found;
}

// The nearest object that wants a drag in this direction; when none does, the nearest that takes drags at all.
Ref<SceneObject> DragTakerOf(const Ref<SceneObject>& from, Vec2 direction) {
    for (auto object = from; object; object = object->Parent())
        for (const Ref<Component>& component : HandlersOn<IDragHandler>(*object))
            if (dynamic_cast<IDragHandler&>(*component).TakesDrag(direction)) return object;
    return NearestWith<IDragHandler>(from);
}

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

bool IsCaught(const List<Ref<SceneObject>>& hovered) {
    bool isCaught = false;
    for (const Ref<SceneObject>& object : hovered)
        for (const Ref<Component>& component : HandlersOn<IDragHandler>(*object))
            isCaught |= dynamic_cast<IDragHandler&>(*component).CatchesPress();
    return isCaught;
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
        return !IsApart(place, latestPlace) || PressedAt(latestPlace, TopObjectAt(latestPlace, nullptr)).Get() == &control;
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
    void Add(const Ref<SceneObject>& control, Vec2 place) {
        const bool counts = !control || Counts(*control, place);
        const bool isUnread = !counts && IsUnread(*control, place);
        const bool isMeant = !counts && !SceneHooks::HasJustCome(*control, Taps::FramesToReact);
        finger.KeepTime(place);
        if (isMeant && (isUnread || control->Get<WeightyTap>())) finger.GoOn();
        else finger.Add(counts ? control : nullptr, place);
        if (!control || isUnread || (!counts && GoesOnAt(place, FramesToNotice))) return;
        meant = counts ? control : nullptr; // or he meant what has just gone
        latestPlace = place;
        Prolong();
    }
    void Forget(const SceneObject& control) {
        finger.Forget(control);
        if (!meant || !meant->IsInside(control)) return;
        meant = {};
        Prolong();
    }
    void Watch() { finger.Watch(); }
    // And has had the time to see that it is gone.
    bool StillMeansGoneWindow() const { return finger.StillMeansGoneWindow() && !finger.HasWindowJustGone(); }
    void Prolong() { latestFrame = Clock::Frame(); }
    void End() { latestFrame = LongAgo, finger = {}; }

private:
    static constexpr std::int64_t LongAgo = -FramesToNotice - 1;

    bool GoesOnAt(Vec2 place, int wait) const { return latestFrame > SceneHooks::FrameBefore(wait) && !IsApart(place, latestPlace); }

    // Then he taps on where something has come to light that he has yet to read.
    bool IsUnread(const SceneObject& control, Vec2 place) const {
        if (!finger.TapsOnAt(place) || control.Get<WeightyTap>()) return false;
        if (AwaitsPause(control)) return !finger.HasMet(control) || SceneHooks::HasJustCome(control, FramesToPause);
        if (finger.HasMet(control)) return false;
        const bool isOfAnotherWindow = finger.IsInAnotherWindowThan(control) && !HasStayed();
        if (!isOfAnotherWindow && !PatienceOf(control)) return false;
        if (control.Get<LightTap>()) return SceneHooks::HasJustCome(control, FramesToRest) && !HasComeBack(control);
        if (isOfAnotherWindow && finger.StillMeansGoneWindow() && !control.Get<PatientTap>()) return true;
        return SceneHooks::HasJustCome(control, FramesToRead) || (isOfAnotherWindow && finger.HasWindowJustGone());
    }

    // Then he has chosen its neighbour.
    bool HasStayed() const { return meant && PressedAt(latestPlace, TopObjectAt(latestPlace, nullptr)) == meant; }

    Vec2 latestPlace;
    std::int64_t latestFrame = LongAgo;
    Ref<SceneObject> meant; // it may be gone by now
    RestlessFinger finger;
};

class PointerSystem final : public FrameSystem {
public:
    PointerSystem() : FrameSystem(FramePhase::Pointer) {}

    void Step() override {
        taps.Watch();
        if (refused && taps.Counts(refused->OwnerSceneObject(), event.pressPosition)) ShowAsDeaf(refused = {});
        event.delta = Input::PointerPosition() - event.position;
        event.position = Input::PointerPosition();
        event.wheel = Input::Wheel();
        if (Input::WasPointerPressed()) Press();
        else if (event.delta != Vec2{}) Move();
        if (Input::WasPointerReleased()) Release();
        if (event.wheel != Vec2{}) Send(NearestWith<IWheelHandler>(Pointer::ObjectAt(event.position)), &IWheelHandler::OnWheel, event);
        for (const KeyStroke& stroke : Input::KeyStrokes()) Send(selected, &ISelectHandler::OnKey, stroke);
    }

    void Reset() override {
        event = {};
        touched = pressed = selected = {};
        refused = {};
        taps = {};
    }

    Ref<SceneObject> selected;
    TapSeries taps;

private:
    Ref<SceneObject> Hover() {
        const Ref<SceneObject> top = TopObjectAt(event.position, event.dragged.Get());
        event.hovered.Clear();
        for (auto object = top; object; object = object->Parent()) event.hovered.Add(object);
        return top;
    }

    void Press() {
        event.pressPosition = event.position;
        event.delta = {};
        touched = Hover();
        if (IsCaught(event.hovered)) return;
        const Ref<SceneObject> control = PressedAt(event.position, touched);
        const bool counts = !control || taps.Counts(*control, event.position);
        taps.Add(control, event.position);
        if (!counts) {
            const bool awaitsPause = AwaitsPause(*control) || control->Get<WeightyTap>() || taps.StillMeansGoneWindow();
            if (awaitsPause) ShowAsDeaf(refused = control->Get<Selectable>());
            return;
        }
        pressed = control;
        // One that begins on a grey button doesn't mean what that has become by its end.
        const Ref<Selectable> selectable = control ? control->Get<Selectable>() : nullptr;
        mayClick = !selectable || selectable->CanBeUsed();
        Pointer::SetSelected(NearestWith<ISelectHandler>(touched));
        Send(pressed, &IPressHandler::OnPointerDown, event);
    }

    void Move() {
        const Vec2 way = event.position - event.pressPosition;
        if (touched && way.Length() >= float(Pointer::DragThreshold)) BeginDrag(DragTakerOf(std::exchange(touched, {}), way));
        if (!event.dragged) return;
        Hover();
        Send(event.dragged, &IDragHandler::OnDrag, event);
    }

    void BeginDrag(const Ref<SceneObject>& taker) {
        if (!taker) return;
        event.dragged = taker;
        if (pressed != taker) Send(std::exchange(pressed, {}), &IPressHandler::OnPointerUp, event);
        Send(taker, &IDragHandler::OnBeginDrag, event);
    }

    void Release() {
        touched = {};
        if (event.dragged) taps.End();
        else if (pressed) taps.Prolong();
        const Ref<SceneObject> top = Hover(), held = std::exchange(pressed, {});
        const bool isClick = mayClick && !event.dragged && !Input::WasPointerLost() && PressedAt(event.position, top) == held;
        Send(held, &IPressHandler::OnPointerUp, event);
        if (isClick) Send(held, &IPressHandler::OnPointerClick, event);
        if (event.dragged && !Input::WasPointerLost()) Send(NearestWith<IDropHandler>(top), &IDropHandler::OnDrop, event);
        Send(event.dragged, &IDragHandler::OnEndDrag, event);
        event.dragged = {};
    }

    PointerEvent event;
    Ref<SceneObject> touched; // under the press, until that has moved far enough to be a drag
    Ref<SceneObject> pressed;
    Ref<Selectable> refused; // until it would hear him
    bool mayClick = false;
};

PointerSystem pointer;

}

Vec2 PointerEvent::LocalPosition(const SceneObject& object) const { return Camera::ScreenToLocalPoint(object, position); }

Ref<SceneObject> Pointer::ObjectAt(Vec2 screenPoint) { return TopObjectAt(screenPoint, nullptr); }
Ref<SceneObject> Pointer::PressHandlerOf(Ref<SceneObject> object) { return NearestWith<IPressHandler>(std::move(object)); }

bool Taps::HasBeenSeen(const SceneObject& object) { return !SceneHooks::HasJustCome(object, FramesToSee); }

bool Taps::Count(Vec2 screenPoint) {
    const Ref<SceneObject> control = PressedAt(screenPoint, Pointer::ObjectAt(screenPoint));
    return !control || pointer.taps.Counts(*control, screenPoint);
}

void Taps::Renew(const SceneObject& control) {
    SceneHooks::NoteComing(control);
    pointer.taps.Forget(control);
}

void Taps::CountOnce(const SceneObject& control) { SceneHooks::NoteComing(control); }

Ref<SceneObject> Pointer::Selected() { return pointer.selected; }

void Pointer::SetSelected(Ref<SceneObject> object) {
    if (object == pointer.selected) return;
    Send(std::exchange(pointer.selected, object), &ISelectHandler::OnDeselect);
    if (object == pointer.selected) Send(object, &ISelectHandler::OnSelect);
}

}
