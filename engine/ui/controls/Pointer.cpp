#include "engine/ui/controls/Pointer.h"

#include "engine/core/FrameLoop.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Component.h"
#include "engine/ui/controls/Selectable.h"
#include "engine/ui/controls/TapWatch.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Painter.h"

#include <cmath>
#include <numbers>

namespace Com::Velquor {
namespace {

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

// Calls `hook` of all handlers on the object. Checks each again just before, as one handler may destroy, hide or disable the next ones.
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

// The object that gets a press at `point`, where `top` is the topmost object. If a finger lands beside a small button, the nearest one
// within a fingertip gets the press, unless `top` covers that button, too, as a tooltip may.
Ref<SceneObject> PressTakerAt(Vec2 point, const Ref<SceneObject>& top) {
    const Ref<SceneObject> found = NearestWith<IPressHandler>(top);
    if (found || Input::IsMousePresent()) return found;
    const auto takerOf = [](const Ref<Graphic>& graphic) { return NearestWith<IPressHandler>(&graphic->OwnerSceneObject()); };
    const List<Ref<SceneObject>> covered = Painter::GraphicsAt(point).Select(takerOf);
    for (float reach = 3; reach <= TapWatch::FingertipRadius; reach += 3)
        for (int eighth = 0; eighth < 8; ++eighth) {
            const float angle = float(eighth) * std::numbers::pi_v<float> / 4;
            const Vec2 beside = point + Vec2{std::cos(angle), std::sin(angle)} * reach * Screen::Scale();
            const Ref<SceneObject> taker = NearestWith<IPressHandler>(TopObjectAt(beside, nullptr));
            if (taker && !covered.Contains(taker)) return taker;
        }
    return {};
}

// Returns the nearest object that wants a drag in this direction. If there is none, a short drag counts as a tap that slipped, and returns
// null; a longer one goes to the nearest object that takes drags at all.
Ref<SceneObject> DragTakerOf(const Ref<SceneObject>& from, Vec2 way) {
    for (auto object = from; object; object = object->Parent())
        for (const Ref<Component>& component : HandlersOn<IDragHandler>(*object))
            if (dynamic_cast<IDragHandler&>(*component).TakesDrag(way)) return object;
    return way.Length() < 2 * Pointer::DragThreshold() ? nullptr : NearestWith<IDragHandler>(from);
}

bool IsCaught(const List<Ref<SceneObject>>& hovered) {
    bool isCaught = false;
    for (const Ref<SceneObject>& object : hovered)
        for (const Ref<Component>& component : HandlersOn<IDragHandler>(*object))
            isCaught |= dynamic_cast<IDragHandler&>(*component).CatchesPress();
    return isCaught;
}

class PointerSystem final : public FrameSystem {
public:
    PointerSystem() : FrameSystem(FramePhase::Pointer) {}

    void Step() override {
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
        TapWatch::Forget();
    }

    Ref<SceneObject> selected;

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
        const Ref<SceneObject> control = PressTakerAt(event.position, touched);
        if (!TapWatch::NotePress(control, event.position)) return;
        pressed = control;
        // A press that begins while the button isn't interactable is no click, even if the button is interactable at the end of the press.
        const Ref<Selectable> selectable = control ? control->Get<Selectable>() : nullptr;
        mayClick = !selectable || selectable->CanBeUsed();
        Pointer::SetSelected(NearestWith<ISelectHandler>(control));
        Send(pressed, &IPressHandler::OnPointerDown, event);
    }

    void Move() {
        const Vec2 way = event.position - event.pressPosition;
        if (touched && way.Length() >= Pointer::DragThreshold()) {
            auto taker = DragTakerOf(touched, way);
            // A press can also reach a control a little beside the finger. That control may then take the drag.
            if (!taker) taker = DragTakerOf(pressed, way);
            if (taker) touched = {}, BeginDrag(taker);
        }
        if (!event.dragged) return;
        Hover();
        Send(event.dragged, &IDragHandler::OnDrag, event);
    }

    void BeginDrag(const Ref<SceneObject>& taker) {
        event.dragged = taker;
        if (pressed != taker) Send(std::exchange(pressed, {}), &IPressHandler::OnPointerUp, event);
        Send(taker, &IDragHandler::OnBeginDrag, event);
    }

    void Release() {
        touched = {};
        if (event.dragged) TapWatch::Forget();
        else if (pressed) TapWatch::NoteRelease();
        const Ref<SceneObject> top = Hover(), held = std::exchange(pressed, {});
        const bool isClick =
            mayClick && !event.dragged && !Input::WasPointerLost() && (PressTakerAt(event.position, top) == held || HasRolledOff(held));
        Send(held, &IPressHandler::OnPointerUp, event);
        if (isClick) Send(held, &IPressHandler::OnPointerClick, event);
        if (event.dragged && !Input::WasPointerLost()) Send(NearestWith<IDropHandler>(top), &IDropHandler::OnDrop, event);
        Send(event.dragged, &IDragHandler::OnEndDrag, event);
        event.dragged = {};
    }

    // Whether a finger pressed `held` near its edge and has only rolled off it, which still counts as a click.
    bool HasRolledOff(const Ref<SceneObject>& held) const {
        const bool isNear = (event.position - event.pressPosition).Length() < Pointer::DragThreshold();
        return isNear && !Input::IsMousePresent() && Pointer::ControlAt(event.pressPosition) == held;
    }

    PointerEvent event;
    Ref<SceneObject> touched; // the topmost object at the press; empty once a drag has begun
    Ref<SceneObject> pressed;
    bool mayClick = false;
};

PointerSystem pointer;

}

Vec2 PointerEvent::LocalPosition(const SceneObject& object) const { return Camera::ScreenToLocalPoint(object, position); }

Ref<SceneObject> Pointer::ObjectAt(Vec2 screenPoint) { return TopObjectAt(screenPoint, nullptr); }
Ref<SceneObject> Pointer::ControlAt(Vec2 screenPoint) { return PressTakerAt(screenPoint, ObjectAt(screenPoint)); }
Ref<SceneObject> Pointer::PressHandlerOf(Ref<SceneObject> object) { return NearestWith<IPressHandler>(std::move(object)); }

float Pointer::DragThreshold() { return TapWatch::FingertipRadius * Screen::Scale(); }

Ref<SceneObject> Pointer::Selected() { return pointer.selected; }

void Pointer::SetSelected(Ref<SceneObject> object) {
    if (object == pointer.selected) return;
    Send(std::exchange(pointer.selected, object), &ISelectHandler::OnDeselect);
    if (object == pointer.selected) Send(object, &ISelectHandler::OnSelect);
}

}
