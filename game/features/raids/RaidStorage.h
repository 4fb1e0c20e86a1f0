#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorage.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Corvane {

class RaidsManager;

// An amount of a raid item that a reply of the raid server has brought. The server's record already includes it, so `RaidStorage` only adds
// it to what the player sees. Any other `BaseStorageItem`, such as a purchase, is added to the record as well.
struct RaidStep : BaseStorageItem {
    using BaseStorageItem::BaseStorageItem;
};

// The player's five kinds of raid items, with the amounts that he sees. The server's record can be ahead of them: what a spin or a raid has
// brought is added here only when the machine shows it.
class RaidStorage : public Object, public IStorage {
public:
    explicit RaidStorage(RaidsManager& raidsManager);

    List<std::string> SupportedItems() const override { return supportedItems; }
    bool HasLimitedCapacity() const override { return false; }
    std::int64_t CurrentStoredAmount(std::string_view itemType) const override { return shown.Get(itemType); }
    std::int64_t AvailableStorage(std::string_view itemType) const override;
    bool CanStore(const IStorageItem& item) const override { return supportedItems.Contains(item.StorageItemId()); }
    bool Store(const IStorageItem& item, std::int64_t& storedAmount) override;

    static std::int64_t MaxStorage(std::string_view itemType);
    // Sets the amount that the player sees. Sends no event, unlike a change through the `IStorageManager`.
    void Show(std::string_view itemType, std::int64_t amount) { shown.Set(itemType, amount); }

private:
    RaidsManager& raidsManager;
    List<std::string> supportedItems;
    Dictionary<std::string, std::int64_t> shown;
};

}
