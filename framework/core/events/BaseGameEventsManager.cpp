/*
 * Keeps a group of listeners for each event name and calls that group when the event is
 * dispatched. Adding a listener creates the group if needed; removing, counting and dispatching
 * just look it up, so an unknown name does nothing and leaves no entry behind. A group stays in
 * the dictionary after its last listener is removed, which is why the report checks the count.
 */
#include "framework/core/events/BaseGameEventsManager.h"

#include "engine/core/TypeName.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Pelmont {

void BaseGameEventsManager::AddEventListener(std::string_view eventType, const GameEventListener& listener, Priority priority) {
    eventsListenersDic.Ensure(eventType).Add(listener, priority);
}

void BaseGameEventsManager::RemoveEventListener(std::string_view eventType, const GameEventListener& listener) {
    if (auto* listeners = eventsListenersDic.Find(eventType)) listeners->Remove(listener);
}

// `eventType` picks the group, even if the event itself carries another name.
void BaseGameEventsManager::DispatchEvent(std::string_view eventType, const Ptr<IGameEvent>& event) {
    if (const auto* listeners = eventsListenersDic.Find(eventType)) (*listeners)(Ptr(event)); // a copy, as a listener may drop `event`
}

int BaseGameEventsManager::NumberOfListeners(std::string_view eventType) const {
    const auto* listeners = eventsListenersDic.Find(eventType);
    return listeners ? listeners->Count() : 0;
}

std::string BaseGameEventsManager::ServiceReport() const {
    std::string report = "IGameEventsManager Report\n" + std::string(48, '-');
    for (const auto& [eventType, listeners] : eventsListenersDic) {
        if (listeners.Count() > 0) report += "\n" + eventType;
        for (const auto& listener : listeners.All()) {
            // Bound as a reference so that typeid yields the owner's real class rather than
            // Object.
            const Object& owner = *listener.OwnerObject();
            AppendFormat(report, "\n\t{0}.{1}", FullTypeName(typeid(owner)), TypeName(typeid(owner)));
        }
    }
    return report;
}

}
