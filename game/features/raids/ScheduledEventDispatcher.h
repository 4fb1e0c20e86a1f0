#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/GameEngine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Dispatches events at given times of the server's clock.
class ScheduledEventDispatcher : public Object {
public:
    // False for a time that has passed, and when that type of event already waits for that time.
    bool Schedule(DateTime dispatchAt, const Ptr<IGameEvent>& evt);
    void Destroy() { GameEngine::RemoveOnUpdateListener({this, &ScheduledEventDispatcher::DispatchDue}); }

protected:
    void OnCreated() override { GameEngine::AddOnUpdateListener({this, &ScheduledEventDispatcher::DispatchDue}); }

private:
    struct ScheduledEvent {
        bool operator==(const ScheduledEvent& other) const {
            return ScheduledAt == other.ScheduledAt && Evt->EventType() == other.Evt->EventType();
        }

        DateTime ScheduledAt;
        Ptr<IGameEvent> Evt;
    };

    void DispatchDue();

    List<ScheduledEvent> waiting;
};

}
