/*
 * Declares the event bus as a core service whose state is one dictionary of listeners by event
 * name. Destroying it and removing all listeners both empty that dictionary. The using declaration
 * keeps the one-argument DispatchEvent visible, which reads the name from the event and calls the
 * override here.
 */
#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/events/IGameEventsManager.h"

namespace Com::Velquor::Pelmont {

// The event bus. A listener that throws, or whose owner is gone, does not keep the event from the others.
class BaseGameEventsManager : public Object, public virtual IGameEventsManager {
public:
    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    std::string ServiceReport() const override;
    void Destroy() override { RemoveAllEventsListeners(); }

    using IGameEventsManager::DispatchEvent;
    void AddEventListener(std::string_view eventType, const GameEventListener& listener,
                          GameEventListenerPriorityEnum priority = Priority::Normal) override;
    void DispatchEvent(std::string_view eventType, const Ptr<IGameEvent>& event) override;
    void RemoveEventListener(std::string_view eventType, const GameEventListener& listener) override;
    int NumberOfListeners(std::string_view eventType) const override;
    void RemoveAllEventsListeners() override { eventsListenersDic.Clear(); }

private:
    // Keyed by name, not by event class: a listener added under two names has to be removed from
    // each.
    Dictionary<std::string, Listeners<const Ptr<IGameEvent>&>> eventsListenersDic;
};

}
