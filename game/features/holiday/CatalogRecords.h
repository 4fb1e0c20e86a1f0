#pragma once
// Boxes and chests that players buy with items: the boxes of a holiday event, and the chests that a card album sells for stars.
#include "engine/core/Dictionary.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane::Backend {

// Returns the weight for each item in a text such as "Gems~3&Keys~1". For a text such as "Gems~10~3", where the weight comes third,
// `weightPart` is 2. If an item is listed twice, its weights are added up. Throws if a weight isn't a number.
inline Dictionary<std::string, int> WeightsOf(std::string_view entries, int weightPart = 1) {
    Dictionary<std::string, int> weights;
    for (const std::string& entry : Text::Split(entries, '&', Text::Empties::Drop)) {
        const List<std::string> parts = Text::Split(entry, '~', Text::Empties::Drop);
        weights.Ensure(Text::Trim(parts[0])) += Parse::Int(Text::Trim(parts[weightPart])).value();
    }
    return weights;
}

inline int TotalOf(const Dictionary<std::string, int>& weights) {
    int total = 0;
    for (const auto& [key, weight] : weights) total += weight;
    return total;
}

// A box or chest: what it costs, and what it can contain. It always contains coins.
struct CatalogItemsVO : BaseValueObject {
    std::int64_t CostForEconomyItem(std::string_view itemId) const {
        if (itemId.empty()) return 0;
        return itemId == Cost1Item ? Cost1Amount : itemId == Cost2Item ? Cost2Amount : itemId == Cost3Item ? Cost3Amount : 0;
    }
    // The ids of the items that the box or chest can contain. Coins are the first.
    List<std::string> PossibleRewards() const { return DropWeights().Keys(); }
    int GetWeightForEconItem(std::string_view itemId) const { return DropWeights().Get(itemId); }
    // The chance that the item is drawn. 1 means 100 percent.
    float GetPercentForEconItem(std::string_view itemId) const;
    int GetMaxCoinReward() const;
    int LeastCoinReward() const;

    std::string GroupId; // the id of a holiday event, or of a card album's season
    std::string EventType, Title, Cost1Item;
    std::int64_t Cost1Amount = 0, Cost1MinQuantity = 0, Cost1MaxQuantity = 0, Cost1RoundDownTo = 0;
    std::string Cost2Item;
    std::int64_t Cost2Amount = 0;
    std::string Cost3Item;
    std::int64_t Cost3Amount = 0;
    std::string CoinDropWeight; // how many coins may be drawn, each number with its weight, such as "5000~70&10000~30"
    int CoinBoostPercent = 0, AdditionalDropProbability = 0;
    std::string AdditionalRewardDropWeight; // what else may be drawn: items, amounts and weights, such as "Gems~10~3&Keys~1~1"

    Dictionary<std::string, int> DropWeights() const;

    FIELDS(CatalogItemsVO, BaseValueObject, GroupId, EventType, Title, Cost1Item, Cost1Amount, Cost1MinQuantity, Cost1MaxQuantity,
           Cost1RoundDownTo, Cost2Item, Cost2Amount, Cost3Item, Cost3Amount, CoinDropWeight, CoinBoostPercent, AdditionalDropProbability,
           AdditionalRewardDropWeight)
};

// What the player has got from one box, or from several that he opened at once.
struct LootBoxRewardTO {
    std::int64_t CoinAmount() const;

    std::string EventId;
    Ptr<VIPStatusTO> VIPStatus;
    List<Ptr<ScratcherTO>> Scratchers;
    List<Ptr<StorageItemSTO>> Rewards;

    FIELDS(LootBoxRewardTO, void, EventId, VIPStatus, Scratchers, Rewards)
};

}
