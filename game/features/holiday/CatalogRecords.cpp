/*
 * Reads a box's texts of weights to tell what it can contain, how likely each item is and how many
 * coins it may give, and finds the coins among the rewards won.
 */
#include "game/features/holiday/CatalogRecords.h"

#include "framework/core/config/ConfigTable.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(CatalogItems, CatalogItemsVO)

Dictionary<std::string, int> CatalogItemsVO::DropWeights() const {
    // The 100 for coins is no share of the other weights, so GetPercentForEconItem leaves it out
    // of its total.
    Dictionary<std::string, int> weights{{GameSettings().RegularCurrencyId(), 100}};
    for (const auto& [itemId, weight] : WeightsOf(AdditionalRewardDropWeight, 2)) weights.Ensure(itemId) += weight;
    return weights;
}

float CatalogItemsVO::GetPercentForEconItem(std::string_view itemId) const {
    if (itemId == GameSettings().RegularCurrencyId()) return 1;
    const int total = TotalOf(WeightsOf(AdditionalRewardDropWeight, 2));
    // With a probability of 20 and "Gems~10~3&Keys~1~1", Gems get 0.2 * 3 / 4 = 0.15. The check
    // for 0 avoids dividing by zero if nothing is listed.
    return total == 0 ? 0 : float(AdditionalDropProbability) / 100 * (float(GetWeightForEconItem(itemId)) / float(total));
}

static List<int> CoinDropsOf(const CatalogItemsVO& item) {
    return Text::Split(item.CoinDropWeight, '&', Text::Empties::Drop).Select([](const std::string& entry) {
        // Without a '~', the whole entry is read as the number. Unreadable numbers count as 0,
        // which can become the least reward.
        return Parse::Int(Text::Trim(entry.substr(0, entry.find('~')))).value_or(0);
    });
}

int CatalogItemsVO::GetMaxCoinReward() const {
    const List<int> drops = CoinDropsOf(*this);
    return drops.IsEmpty() ? 0 : std::ranges::max(drops);
}

int CatalogItemsVO::LeastCoinReward() const {
    const List<int> drops = CoinDropsOf(*this);
    return drops.IsEmpty() ? 0 : std::ranges::min(drops);
}

std::int64_t LootBoxRewardTO::CoinAmount() const {
    // Takes the first entry with coins; later ones aren't added.
    const auto coins = Rewards.Find([](const auto& one) { return one && one->StorageItemId == GameSettings().RegularCurrencyId(); });
    return coins ? coins->AmountToStore : 0;
}

}
