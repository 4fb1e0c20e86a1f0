#pragma once
#include "framework/core/economy/IStorage.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// Takes every reward and cost to the one storage that holds its item. If that fails, the error is logged, and the function returns false, 0
// or nothing.
class IStorageManager : public virtual IGameService {
public:
    virtual void RegisterStorage(const Ref<IStorage>& storage) = 0;
    virtual void UnregisterStorage(const Ref<IStorage>& storage) = 0;
    virtual Ref<IStorage> GetStorage(std::string_view itemId) const = 0;

    virtual bool CanStore(const Ptr<IStorageItem>& item) const = 0;
    // Adds the item to the storage for its id, without asking CanStore. If that succeeds, raises BaseStorageEvent::OnItemStored.
    virtual bool Store(const Ptr<IStorageItem>& item, std::int64_t& storedAmount) = 0;
    virtual bool GetStoredAmount(std::string_view itemId, std::int64_t& amount) const = 0;

    bool Store(const Ptr<IStorageItem>& item) {
        std::int64_t storedAmount = 0;
        return Store(item, storedAmount);
    }

    std::int64_t GetStoredAmount(std::string_view itemId) const {
        std::int64_t amount = 0;
        GetStoredAmount(itemId, amount);
        return amount;
    }
};

}
