#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/core/triggers/BaseTrigger.h"

namespace Com::Velquor::Pelmont {

// Counts events of one name: an ICountEvent by its count, any other by 1. If `isIncrementCount` is false, a single event must reach the
// target.
class BaseEventTrigger : public BaseTrigger {
public:
    BaseEventTrigger(Ptr<ITriggerVO> row, std::string_view eventName, bool isIncrementCount = true, std::int64_t progress = 0,
                     std::string_view progressData = {});

    bool Start() override;
    void Pause() override;
    void Resume() override;
    void Destroy() override;

protected:
    virtual void RemoveEventsListeners();
    virtual void OnTargetEventDispatched(const Ptr<IGameEvent>& event);

    void AddEventsListeners();
    // Counts an event: adds `step`, which must be at least 1, to the progress. If `isIncrementCount` is false, the progress becomes `step`
    // instead.
    void Count(std::int64_t step);
    void ReportProgress(std::int64_t progress);

private:
    void OnEvent(const Ptr<IGameEvent>& event);

    std::string targetEventName;
    bool isIncrementCount;
};

}
