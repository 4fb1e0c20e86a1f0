/*
 * A trigger for rows of type `Use`; an event that doesn't implement `ICountEvent` is logged and
 * never reaches the base class.
 */
#pragma once
#include "framework/core/triggers/BaseEventTrigger.h"

namespace Com::Velquor::Pelmont {

class BaseUseTrigger : public BaseEventTrigger {
public:
    BaseUseTrigger(Ptr<ITriggerVO> row, std::string_view useEventName, bool isIncrementalCount = true, std::int64_t progress = 0,
                   std::string_view progressData = {});

protected:
    void OnTargetEventDispatched(const Ptr<IGameEvent>& event) override;
};

}
