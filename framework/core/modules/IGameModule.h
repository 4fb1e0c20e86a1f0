#pragma once
#include "engine/core/Enum.h"
#include "framework/core/events/GameEvents.h"

namespace Com::Velquor::Pelmont {

class IGameModule;

ENUM(GameModuleStateEnum, None, Initializing, Loading, Gameplay, Ignore)

using GameModuleDelegate = Delegate<void(Ref<IGameModule>)>;

// A phase of the client, such as start-up, the lobby or a slot machine. The client is in one at a time.
class IGameModule {
public:
    virtual ~IGameModule() = default;

    virtual GameModuleStateEnum ModuleState() const = 0;
    virtual const std::string& ModuleName() const = 0;
    virtual void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) = 0;
    virtual void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) = 0;
    // Lets this module be entered from the module with that name. A module without such rules can be entered from any other.
    virtual void SetTransitionFromRule(std::string_view moduleName) = 0;
    virtual bool IsValidTransitionFrom(std::string_view moduleName) const = 0;
    virtual void Destroy() = 0;
};

class IGameModuleEvent : public virtual IGameEvent {
public:
    virtual Ref<IGameModule> GameModule() const = 0;
};

// Raised before and after a module is entered or left.
class BaseGameModuleEvent : public BaseGameEvent, public virtual IGameModuleEvent {
public:
    static constexpr const char* PreTransitionIn = "BaseGameModuleEvent.PreTransitionIn";
    static constexpr const char* TransitionedIn = "BaseGameModuleEvent.TransitionedIn";
    static constexpr const char* PreTransitionOut = "BaseGameModuleEvent.PreTransitionOut";
    static constexpr const char* TransitionedOut = "BaseGameModuleEvent.TransitionedOut";

    BaseGameModuleEvent(std::string_view eventType, Ref<IGameModule> module) : BaseGameEvent(eventType), gameModule(std::move(module)) {}

    Ref<IGameModule> GameModule() const override { return gameModule; }

private:
    Ref<IGameModule> gameModule;
};

}
