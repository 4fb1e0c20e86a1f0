/*
 * Checks the helpers for lists, dictionaries, weighted picks and lazily computed values. Several
 * tests chain calls on one collection, so the final expectation depends on each step before it. An
 * error that a helper logs is claimed with ExpectError after the call that causes it.
 */
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/extensions/DictionaryExtension.h"
#include "framework/core/extensions/GenericWeightedItem.h"
#include "framework/core/extensions/Lazy.h"
#include "framework/core/extensions/MiscUtils.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

using namespace ListExtensions;
using testing::ElementsAre;

using CollectionExtensionsTest = FrameworkTest;

TEST_F(CollectionExtensionsTest, ListsServeAsQueuesAndHistories) {
    List<int> list;
    EXPECT_EQ(RemoveFirst(list) + RemoveLast(list), 0);
    list = {1, 2, 3, 4, 5};
    // One old entry makes room for the new one, even though the list is already over the limit of
    // 3: {2, 3, 4, 5, 6}. Shift then puts the removed 6 in front.
    AddAndMaintainMaxCount(list, 6, 3);
    Shift(list, RemoveLast(list));
    EXPECT_THAT(list, ElementsAre(6, 2, 3, 4, 5));
}

TEST_F(CollectionExtensionsTest, OnlyReferencesCanBeHoles) {
    EXPECT_FALSE(IsNullOrEmpty(List<int>{0, 0}, 2));
    EXPECT_TRUE(IsNullOrEmpty(List<int>{0, 0}, 3));
    const List<Ptr<BaseStorageItem>> items = {Create<BaseStorageItem>("Coins", 5), nullptr};
    EXPECT_TRUE(IsNullOrEmpty(items));
    const List<Ptr<BaseStorageItem>> copies = Clone(RemoveNullEntries(items));
    EXPECT_NE(copies.Last(), items.First());
    EXPECT_EQ(copies.Last()->AmountToStore(), 5);

    const List<std::string> names = {"", "a", ""};
    EXPECT_TRUE(HasDuplicates(names));
    EXPECT_FALSE(HasDuplicates(names, true));
}

TEST_F(CollectionExtensionsTest, DictionariesMergeAndGiveRandomEntries) {
    Dictionary<std::string, std::optional<int>> values = {{"a", 1}, {"b", 2}};
    // Without the flag a keeps its 1, while with it the 8 replaces the 2 of b. RemoveNullValues
    // then drops c.
    DictionaryExtension::AddRange(values, {{"a", 9}, {"c", std::nullopt}});
    DictionaryExtension::AddRange(values, {{"b", 8}}, true);
    DictionaryExtension::RemoveNullValues(values);
    EXPECT_EQ(DictionaryExtension::DictionaryToFormattedString(values), "a~1&b~8");
    EXPECT_THAT(DictionaryExtension::RandomKey(values), testing::AnyOf("a", "b"));
    EXPECT_EQ(DictionaryExtension::RandomValue(Dictionary<int, int>()), 0);
}

TEST_F(CollectionExtensionsTest, TheFirstWeightedItemHasOneChanceMore) {
    List<Ptr<GenericWeightedItem>> items;
    EXPECT_FALSE(MiscUtils::GetRandomWeightedItem(items));
    ExpectError("Could not pick a weighted item", 1);

    for (int weight : {0, 0, 3}) items.Add(Create<GenericWeightedItem>("", weight));
    // IntValue counts the hits. The weights add up to 3, yet the first item takes one draw in
    // four, as if its weight were 1: 4000 / 4 = 1000.
    for (int i = 0; i < 4000; ++i) ++MiscUtils::GetRandomWeightedItem(items)->IntValue;
    EXPECT_NEAR(items[0]->IntValue, 1000, 100);
    EXPECT_EQ(items[1]->IntValue, 0);
}

TEST_F(CollectionExtensionsTest, ALazyValueIsComputedUntilItSucceeds) {
    int calls = 0;
    // The failed first call is not kept, so the next read computes again and gets 2. Another
    // computation would give 3, so the last read shows that the value is stored.
    const Lazy<int> lazy([&] { return ++calls == 1 ? throw std::runtime_error("not yet") : calls; });
    EXPECT_THROW(lazy.Value(), std::runtime_error);
    EXPECT_EQ(lazy.Value(), 2);
    EXPECT_EQ(lazy.Value(), 2);
}

}
}
