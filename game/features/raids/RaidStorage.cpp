/*
 * Keeps the amounts of raid items on display and limits what can be added to them. `Store` cuts an
 * amount down to the room left, shows the new total and, for items that didn't come from a raid
 * reply, passes the same amount on to the manager's record.
 */
#include "game/features/raids/RaidStorage.h"

#include "engine/core/values/Saturate.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

RaidStorage::RaidStorage(RaidsManager& raidsManager)
    : raidsManager(raidsManager),
      supportedItems{GameSettings<RaidsSettings>().RaidChestCurrencyId(), GameSettings<RaidsSettings>().RaidCoinCurrencyId(),
                     GameSettings().RaidEnergyCurrencyId(), GameSettings<RaidsSettings>().RaidAttackCurrencyId(),
                     GameSettings<RaidsSettings>().RaidShieldCurrencyId()} {}

std::int64_t RaidStorage::MaxStorage(std::string_view itemType) {
    return itemType == GameSettings<RaidsSettings>().RaidShieldCurrencyId() ? GameSettings<RaidsSettings>().RaidMaxShields()
                                                                            : Saturate::Largest;
}

// With a maximum of 3 shields and 2 shown, the room is 1, so storing 5 adds only 1. A negative
// amount passes through the `min` in `Store`, which lets `CatchUp` lower a total.
std::int64_t RaidStorage::AvailableStorage(std::string_view itemType) const {
    return Saturate::Subtract(MaxStorage(itemType), CurrentStoredAmount(itemType));
}

bool RaidStorage::Store(const IStorageItem& item, std::int64_t& storedAmount) {
    storedAmount = 0;
    const std::string type = item.StorageItemId();
    // `AddToRecord` dereferences the user's data without a check, so this one must come first.
    if (!raidsManager.LatestUserRaidData() || !CanStore(item)) return false;
    storedAmount = std::min(item.AmountToStore(), AvailableStorage(type));
    Show(type, Saturate::Add(CurrentStoredAmount(type), storedAmount));
    if (!dynamic_cast<const RaidStep*>(&item)) raidsManager.AddToRecord(type, storedAmount);
    return true;
}

}
