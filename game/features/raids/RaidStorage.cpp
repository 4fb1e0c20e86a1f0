#include "game/features/raids/RaidStorage.h"

#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

RaidStorage::RaidStorage(RaidsManager& raidsManager)
    : raidsManager(raidsManager),
      supportedItems{GameSettings<RaidsSettings>().RaidChestCurrencyId(), GameSettings<RaidsSettings>().RaidCoinCurrencyId(),
                     GameSettings().RaidEnergyCurrencyId(), GameSettings<RaidsSettings>().RaidAttackCurrencyId(),
                     GameSettings<RaidsSettings>().RaidShieldCurrencyId()} {}

std::int64_t RaidStorage::CurrentStoredAmount(std::string_view itemType) const {
    const UserRaidData* data = raidsManager.LatestUserRaidData();
    return data ? data->AmountOf(itemType) : 0;
}

std::int64_t RaidStorage::MaxStorage(std::string_view itemType) {
    return itemType == GameSettings<RaidsSettings>().RaidShieldCurrencyId() ? GameSettings<RaidsSettings>().RaidMaxShields()
                                                                            : Saturate::Largest;
}

std::int64_t RaidStorage::AvailableStorage(std::string_view itemType) const {
    return Saturate::Subtract(MaxStorage(itemType), CurrentStoredAmount(itemType));
}

bool RaidStorage::Store(const IStorageItem& item, std::int64_t& storedAmount) {
    storedAmount = 0;
    UserRaidData* data = raidsManager.LatestUserRaidData();
    if (!data || !CanStore(item)) return false;
    storedAmount = std::min(item.AmountToStore(), AvailableStorage(item.StorageItemId()));
    std::int64_t& amount = RaidStorageItem::AmountIn(data->storageItemList, item.StorageItemId());
    amount = Saturate::Add(amount, storedAmount);
    if (dynamic_cast<const RaidStep*>(&item) || !raidsManager.IsRecordDue()) return true;
    std::int64_t& gift = gifts.Ensure(item.StorageItemId());
    gift = Saturate::Add(gift, storedAmount);
    return true;
}

std::int64_t RaidStorage::LateGift(const UserRaidData& record, std::string_view itemType) const {
    const std::int64_t gift = gifts.Get(itemType), surplus = Saturate::Subtract(CurrentStoredAmount(itemType), record.AmountOf(itemType));
    return gift > 0 && surplus > gift / 2 ? gift : 0;
}

void RaidStorage::AddLateGifts(UserRaidData& record) {
    for (auto& [type, amount] : record.storageItemList) amount = Saturate::Add(amount, LateGift(record, type));
    gifts.Clear();
}

bool RaidStorage::VerifyEconomyItems(const UserRaidData& server, std::int64_t energySlack) const {
    std::string differences;
    for (const auto& [type, expected] : server.storageItemList) {
        const std::int64_t current = CurrentStoredAmount(type), slack = type == GameSettings().RaidEnergyCurrencyId() ? energySlack : 0;
        const std::int64_t off = Saturate::Subtract(current, Saturate::Add(expected, LateGift(server, type)));
        if (off > slack || off < -slack) differences += Format("\t {0} - Expected: {1} Current: {2}", type, expected, current);
    }
    if (!differences.empty()) GameEngine::LogError("Raid Economy Item Out Of Sync: \n" + differences);
    return differences.empty();
}

}
