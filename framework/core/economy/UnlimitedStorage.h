#pragma once
#include "engine/core/values/Saturate.h"
#include "framework/core/economy/IStorage.h"

namespace Com::Velquor::Pelmont {

// A storage that is never full. A subclass says which items it holds and how many of each the player has, and adds to them.
class UnlimitedStorage : public IStorage {
public:
    bool HasLimitedCapacity() const final { return false; }
    std::int64_t AvailableStorage(std::string_view itemId) const final { return Keeps(itemId) ? Saturate::Largest : 0; }
    bool CanStore(const IStorageItem& item) const final { return Keeps(item.StorageItemId()); }
    bool Store(const IStorageItem& item, std::int64_t& storedAmount) final {
        storedAmount = 0;
        if (!CanStore(item)) return false;
        AddToStorage(item.StorageItemId(), storedAmount = item.AmountToStore());
        return true;
    }

protected:
    // Adds `amount`, which is negative for a cost, to what is stored of the item.
    virtual void AddToStorage(const std::string& itemId, std::int64_t amount) = 0;

private:
    bool Keeps(std::string_view itemId) const { return SupportedItems().Contains(std::string(itemId)); }
};

}
