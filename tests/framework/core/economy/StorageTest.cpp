#include "framework/core/economy/BaseStorageEvent.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/economy/StorageItemExtensions.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

using testing::ElementsAre;

// Holds up to 1000 of each of its items.
struct SmallPurse : Object, IStorage {
    explicit SmallPurse(List<std::string> itemIds) : itemIds(std::move(itemIds)) {}

    List<std::string> SupportedItems() const override { return itemIds; }
    bool HasLimitedCapacity() const override { return true; }
    std::int64_t CurrentStoredAmount(std::string_view id) const override { return amounts.Get(id); }
    std::int64_t AvailableStorage(std::string_view id) const override { return 1000 - amounts.Get(id); }
    bool CanStore(const IStorageItem& item) const override { return amounts.Get(item.StorageItemId()) + item.AmountToStore() >= 0; }
    bool Store(const IStorageItem& item, std::int64_t& stored) override {
        if (!CanStore(item)) return false;
        stored = std::min(item.AmountToStore(), AvailableStorage(item.StorageItemId()));
        amounts.Ensure(item.StorageItemId()) += stored;
        return true;
    }

    List<std::string> itemIds;
    Dictionary<std::string, std::int64_t> amounts;
};

Ptr<StorageItemSTO> Reward(const char* id, std::int64_t amount) { return Create<StorageItemSTO>(StorageItemSTO{id, amount}); }

class StorageTest : public FrameworkTest {
public:
    StorageTest() {
        AddRows(
            R"({"EconomyItems": [{"Id": "Coins", "SpriteId": "coin", "LargeSpriteId": "heap"}, {"Id": "Gems", "SpriteId": "gem"}, {"Id": "Chest"}]})");
        SetSettings({{"RegularCurrencyId", "Coins"},
                     {"PremiumCurrencyId", "Gems"},
                     {"CollectionChestCurrencyIds", "Chest&Crate"},
                     {"MiniCollectionChestCurrencyIds", "Chest"}});
        manager->RegisterStorage(purse.Get());
        GameEngine::AddEventListener(BaseStorageEvent::OnItemStored, {this, &StorageTest::OnStored});
    }

    void OnStored(const BaseStorageEvent& event) { story.Add(Format("{0} {1}", event.ItemId(), event.Count())); }
    bool Store(const char* id, std::int64_t amount) { return manager->Store(Create<BaseStorageItem>(id, amount)); }

    Ref<IStorageManager> manager = GameEngine::GetService<IStorageManager>();
    Ptr<SmallPurse> purse = Create<SmallPurse>(List<std::string>{"Coins", "Gems"});
    List<std::string> story;
};

TEST_F(StorageTest, AnnouncesWhatTheStorageReallyTook) {
    EXPECT_TRUE(Store("Coins", 1500));
    EXPECT_TRUE(Store("Coins", -300));
    EXPECT_FALSE(Store("Coins", -701));
    EXPECT_THAT(story, ElementsAre("Coins 1000", "Coins -300"));
    EXPECT_EQ(manager->GetStoredAmount("Coins"), 700);
}

TEST_F(StorageTest, AnItemWithoutAStorageIsLoggedAndRefused) {
    EXPECT_FALSE(Store("Keys", 1));
    EXPECT_EQ(manager->GetStoredAmount("Keys"), 0);
    ExpectError("Storage item type [Keys] is not registered", 2);
    EXPECT_FALSE(manager->Store(nullptr));
    ExpectError("Invalid storage item.", 1);
}

TEST_F(StorageTest, TheFirstStorageKeepsAnIdEvenWhenTheSecondLeaves) {
    const Ptr<SmallPurse> second = Create<SmallPurse>(List<std::string>{"Gems", "Keys"});
    manager->RegisterStorage(second.Get());
    ExpectError("Storage item [Gems] is already registered", 1);
    manager->RegisterStorage(second.Get());
    ExpectError("SmallPurse] is already registered", 1);
    EXPECT_EQ(manager->GetStorage("Keys").Get(), second.Get());

    manager->UnregisterStorage(second.Get());
    EXPECT_FALSE(manager->GetStorage("Keys"));
    EXPECT_EQ(manager->GetStorage("Gems").Get(), purse.Get());
}

TEST_F(StorageTest, RecordsBecomeItemsWithTheirIcons) {
    EXPECT_EQ(StorageItemExtensions::ToStorageItem(*Reward("Coins", 1), true)->SpriteId(), "heap");
    EXPECT_EQ(StorageItemExtensions::ToStorageItem(*Reward("Gems", 1), true)->SpriteId(), "gem");
    EXPECT_EQ(StorageItemExtensions::ToStorageItem(*Reward("Keys", 3))->AmountToStore(), 3);
    ExpectError("[Keys] has no economy item", 1);
}

TEST_F(StorageTest, MergingLeavesTheReplyAlone) {
    const List<Ptr<StorageItemSTO>> rewards = {Reward("Gems", 5), Reward("Coins", 10), Reward("Gems", 7)};
    const auto merged = StorageItemExtensions::Merge(rewards);
    EXPECT_THAT(merged.Select([](const auto& reward) { return reward->AmountToStore; }), ElementsAre(12, 10));
    EXPECT_EQ(StorageItemExtensions::FindAmountOrDefault(rewards, "Gems"), 5);
}

}
}
