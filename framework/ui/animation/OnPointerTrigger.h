#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/controls/Pointer.h"

namespace Com::Velquor::Pelmont {

// Reports press and release on its object. A release elsewhere isn't reported, as the player has changed his mind.
class OnPointerTrigger : public Component, public IPressHandler {
public:
    using OnPointerTriggerListener = Delegate<void(bool isDown, Ref<OnPointerTrigger> trigger)>;

    void AddOnPointerListener(OnPointerTriggerListener callback) { listener = std::move(callback); }
    void RemoveListeners() { listener = nullptr; }

    void OnPointerDown(const PointerEvent&) override { listener(true, this); }
    void OnPointerClick(const PointerEvent&) override { listener(false, this); }

private:
    OnPointerTriggerListener listener;

    FIELDS(OnPointerTrigger, Component)
};

// Reports each long press once, unless the finger has slid off.
class OnClickHoldTrigger : public Component, public IPressHandler {
public:
    void AddOnHoldListener(int holdDurationMS, Delegate<void()> callback);
    void RemoveListeners() { listener = nullptr; }

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override { StopTiming(); }

protected:
    // A hidden object isn't told of the release, so the press ends here.
    void OnDisable() override { StopTiming(); }

private:
    void OnFrame(float seconds);
    void StopTiming();

    Delegate<void()> listener;
    float holdDuration = 0, timeSinceHold = 0;

    FIELDS(OnClickHoldTrigger, Component)
};

}
