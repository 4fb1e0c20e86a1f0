#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/core/triggers/BaseTrigger.h"

namespace Com::Velquor::Pelmont {

// Waits until events of one name add up to the target amount in the trigger's row. An ICountEvent says how many it counts for; any other
// event counts for one. If `isIncrementCount` is false, nothing is added up: a single event must reach the target amount.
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
