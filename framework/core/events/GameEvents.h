#pragma once
#include "engine/core/Delegate.h"

#include <cstdint>
#include <string>

namespace Com::Velquor::Pelmont {

// Something that happened, told to all who listen to its name.
class IGameEvent {
public:
    virtual ~IGameEvent() = default;
    virtual const std::string& EventType() const = 0;
};

// The base of every feature's event class. Such a class has the names of its events as constants: "ClassName.OnSomething".
class BaseGameEvent : public virtual IGameEvent {
public:
    static constexpr const char* BaseGameEventType = "BaseGameEventType";
    static constexpr const char* OnGameFocus = "BaseGameEvent.OnGameFocus";
    static constexpr const char* OnOrientationChanged = "BaseGameEvent.OnOrientationChanged";

    explicit BaseGameEvent(std::string_view eventType) : eventType(eventType) {}

    const std::string& EventType() const override { return eventType; }

private:
    std::string eventType;
};

// An event about an item, with a number: how many were won, for instance. Triggers add that number to their progress.
class ICountEvent : public virtual IGameEvent {
public:
    virtual std::string ItemId() const = 0;
    virtual std::int64_t Count() const = 0;
};

// Says how many of an item were won, spent or done.
class BaseCountEvent : public BaseGameEvent, public virtual ICountEvent {
public:
    BaseCountEvent(std::string_view eventType, std::string_view itemId, std::int64_t count)
        : BaseGameEvent(eventType), itemId(itemId), count(count) {}

    std::string ItemId() const override { return itemId; }
    std::int64_t Count() const override { return count; }

private:
    std::string itemId;
    std::int64_t count;
};

// Raised by GameEngine when the application is paused or resumed, or its display changes.
class GameEngineEvent : public BaseGameEvent {
public:
    static constexpr const char* OnApplicationPauseChange = "GameEngineEvent.OnApplicationPauseChangeEvent";
    static constexpr const char* OnDisplayDefinitionChangeEvent = "GameEngineEvent.OnDisplayDefinitionChangeEvent";

    GameEngineEvent(std::string_view eventType, bool isPaused) : BaseGameEvent(eventType), IsPaused(isPaused) {}

    bool IsPaused;
};

// A method that listens to events. It has no parameter, or one for the class of event that it expects, such as `const SpinEvent&` or
// `const Ptr<SpinEvent>&`. If an event of another class comes, a method with a reference isn't called, which is logged as an error. A
// method with a Ptr gets an empty one.
using GameEventListener = Delegate<void(const Ptr<IGameEvent>&)>;
using GameEventListenerPriorityEnum = Priority;

}
