#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// Passes each event to the listeners that were added for its name.
class IGameEventsManager : public virtual IGameService {
public:
    // Adds a listener: with priority High before all others, else behind them. One that is already there isn't added again.
    virtual void AddEventListener(std::string_view eventType, const GameEventListener& listener,
                                  GameEventListenerPriorityEnum priority = Priority::Normal) = 0;
    void DispatchEvent(const Ptr<IGameEvent>& event) { DispatchEvent(event->EventType(), event); }
    virtual void DispatchEvent(std::string_view eventType, const Ptr<IGameEvent>& event) = 0;
    virtual void RemoveEventListener(std::string_view eventType, const GameEventListener& listener) = 0;
    virtual int NumberOfListeners(std::string_view eventType) const = 0;
    virtual void RemoveAllEventsListeners() = 0;
};

}
