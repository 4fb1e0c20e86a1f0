#pragma once
#include "framework/core/triggers/BaseEventTrigger.h"

namespace Com::Velquor::Pelmont {

using InventoryCountDelegate = Delegate<std::int64_t()>;
using ItemCountDelegate = Delegate<std::int64_t(const std::string& itemId)>;

// Counts the items that the player gets. If the row's type is `Have`, it instead reads at every event how many he has.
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
