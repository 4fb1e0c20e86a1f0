#pragma once
#include "engine/core/List.h"
#include "framework/core/economy/IStorageItem.h"

namespace Com::Velquor::Pelmont {

// Holds how many the player has of some items, such as coins.
class IStorage {
public:
    virtual ~IStorage() = default;
    virtual List<std::string> SupportedItems() const = 0;
    virtual bool HasLimitedCapacity() const = 0;
    virtual std::int64_t CurrentStoredAmount(std::string_view itemId) const = 0;
    // How much more of the item this storage can take.
    virtual std::int64_t AvailableStorage(std::string_view itemId) const = 0;
    virtual bool CanStore(const IStorageItem& item) const = 0;
    virtual bool Store(const IStorageItem& item, std::int64_t& storedAmount) = 0;
    // True if this storage keeps the item only for the time being. If another storage is registered for the item, it replaces this one.
    virtual bool IsStandInFor(std::string_view /*itemId*/) const { return false; }
};

}
