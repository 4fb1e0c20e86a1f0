#pragma once
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/economy/UnlimitedStorage.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/holiday/HolidayRecords.h"
#include "game/hud/rewards/Payout.h"

namespace Com::Velquor::Corvane {

// Sent when the player's holiday items have changed. Each constructor sets one of the names in `HolidayEvents`, and the fields that belong
// to it.
struct HolidayEventsGameEvent : BaseGameEvent {
    HolidayEventsGameEvent(Ptr<Pelmont::EconomyItemVO> item, std::int64_t previous, std::int64_t now);
    explicit HolidayEventsGameEvent(Ptr<Backend::LootBoxRewardTO> reward);
    HolidayEventsGameEvent(Ptr<Backend::CalendarRewardsVO> day, Payout payout);

    Ptr<Pelmont::EconomyItemVO> EconomyItemVO;
    std::int64_t PreviousCurrency = 0, NewCurrency = 0;
    Ptr<Backend::LootBoxRewardTO> LootBoxRewardTO;
    Ptr<Backend::CalendarRewardsVO> CalendarRewardsVO;
    std::optional<Payout> payout; // the rewards of a calendar day; the calendar must call `Payout::Fly` to show them in the top bar
};

struct CatalogPurchase {
    Ptr<CatalogItemsVO> item;
    std::int64_t count = 1;
};

// Stores the player's holiday points, keys, boxes and collectibles, and knows what he can buy with them. They don't come with the player's
// other data, so `HolidayEventsManager` must fetch them first.
class HolidayInventory : public Object, public UnlimitedStorage {
public:
    static constexpr std::int64_t NotFetched = -1;

    HolidayInventory();

    std::int64_t HolidayEventCurrency() const { return points; }
    void SetHolidayEventCurrency(std::int64_t value);
    void ForgetPoints() { points = NotFetched; }

    bool HasLootBoxAndKeysData() const { return lootItems.has_value(); }
    void SetLootItems(const List<Ptr<LootBoxItemTO>>& items);
    std::int64_t GetLootItemAmount(std::string_view itemType) const;

    // The player pays with items that he has found. For each kind of them, this returns the purchase that can bring the most coins. Leaves
    // out kinds of which he has too few.
    List<CatalogPurchase> CreateMaxPurchaseDictionary(const HolidayEventsVO& event) const;
    bool CanPurchase(const CatalogItemsVO& item) const;
    std::int64_t NumberCanPurchase(const CatalogItemsVO& item) const;
    void DeductCosts(const List<CatalogPurchase>& purchases);

    // Returns an item that the player has got, for the text that floats up from the lobby's button. Each amount is returned only once. Null
    // if there is nothing new.
    Ptr<IStorageItem> GetNextFloatingText();

    List<std::string> SupportedItems() const override;
    std::int64_t CurrentStoredAmount(std::string_view itemId) const override;

private:
    void AddToStorage(const std::string& itemId, std::int64_t amount) override;
    void StoreLootItems(const std::string& itemId, std::int64_t amount);

    std::int64_t points = NotFetched;
    std::optional<Dictionary<std::string, std::int64_t>> lootItems;
    Dictionary<std::string, std::int64_t> pendingFloatingTexts;
};

}
