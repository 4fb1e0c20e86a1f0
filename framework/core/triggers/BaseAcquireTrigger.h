#pragma once
#include "framework/core/triggers/BaseEventTrigger.h"

namespace Com::Velquor::Pelmont {

using InventoryCountDelegate = Delegate<std::int64_t()>;
using ItemCountDelegate = Delegate<std::int64_t(const std::string& itemId)>;

// Counts items until the player reaches a goal, such as that of a quest. A row of type `Get` counts the items that he gets from now on, and
// a row of type `Have` all that he owns.
class BaseAcquireTrigger : public BaseEventTrigger {
public:
    BaseAcquireTrigger(Ptr<ITriggerVO> row, std::string_view acquireEventName, InventoryCountDelegate inventoryCount,
                       ItemCountDelegate itemCount, bool isIncrementalCount = true, std::int64_t progress = 0,
                       std::string_view progressData = {});

    // Starts to count. If the target is reached already, the trigger is satisfied before this function returns.
    bool Start() override;

protected:
    void OnTargetEventDispatched(const Ptr<IGameEvent>& event) override;
    virtual std::int64_t GetCountFromEvent(const ICountEvent& event) { return event.Count(); }
    virtual std::int64_t GetInventoryCount();

private:
    InventoryCountDelegate inventoryCountDelegate;
    ItemCountDelegate itemCountDelegate;
};

}
