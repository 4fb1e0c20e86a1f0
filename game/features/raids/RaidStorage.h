#pragma once
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorage.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Corvane {

class RaidsManager;

// What a raid itself costs or brings. Any other item was bought or given.
struct RaidStep : BaseStorageItem {
    using BaseStorageItem::BaseStorageItem;
};

// The five raid items. It holds nothing itself: the balances are those of the latest record, which the next reply replaces.
class RaidStorage : public Object, public IStorage {
public:
    explicit RaidStorage(RaidsManager& raidsManager);

    List<std::string> SupportedItems() const override { return supportedItems; }
    bool HasLimitedCapacity() const override { return false; }
    std::int64_t CurrentStoredAmount(std::string_view itemType) const override;
    std::int64_t AvailableStorage(std::string_view itemType) const override;
    bool CanStore(const IStorageItem& item) const override { return supportedItems.Contains(item.StorageItemId()); }
    // A balance may fall below 0.
    bool Store(const IStorageItem& item, std::int64_t& storedAmount) override;

    static std::int64_t MaxStorage(std::string_view itemType);
    // Whether it has the server's amounts, give or take so much energy. It logs those that differ.
    bool VerifyEconomyItems(const UserRaidData& server, std::int64_t energySlack = 0) const;
    // Before a record takes the place of the latest one: adds what was bought after the server had written it.
    void AddLateGifts(UserRaidData& record);

private:
    std::int64_t LateGift(const UserRaidData& record, std::string_view itemType) const;

    RaidsManager& raidsManager;
    List<std::string> supportedItems;
    // What came while a record was under way or being shown. Whether that has it, the balances tell, which were counted step by step.
    Dictionary<std::string, std::int64_t> gifts;
};

}
