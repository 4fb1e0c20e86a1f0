#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/ui/screens/IUIScreen.h"

namespace Com::Velquor::Pelmont {

class IUIScreenEvent : public virtual IGameEvent {
public:
    virtual Ref<IUIScreen> Screen() const = 0;
};

class BaseUIScreenEvent : public BaseGameEvent, public virtual IUIScreenEvent {
public:
    static constexpr const char* OnScreenQueued = "IUIScreenEvent.OnScreenQueued"; // unused: no screen is queued, as each opens at once
    static constexpr const char* OnScreenShown = "IUIScreenEvent.OnScreenShown";
    static constexpr const char* OnScreenClosed = "IUIScreenEvent.OnScreenClosed";

    BaseUIScreenEvent(std::string_view eventType, Ref<IUIScreen> screen) : BaseGameEvent(eventType), screen(std::move(screen)) {}

    Ref<IUIScreen> Screen() const override { return screen; }

private:
    Ref<IUIScreen> screen;
};

// Sent by popups and other closable views when the player closes them.
class BaseUIElementEvent : public BaseGameEvent {
public:
    static constexpr const char* OnClosed = "BaseUIEvent.OnClosed";

    using BaseGameEvent::BaseGameEvent;
};

}
