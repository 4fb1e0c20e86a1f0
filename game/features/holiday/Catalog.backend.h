#pragma once
#include "backend/Call.h"
#include "backend/slots/Spin.h"
#include "engine/core/values/Random.h"
#include "game/features/holiday/CatalogRecords.h"

namespace Com::Velquor::Server {

// The bet level that decides which items, such as chests, the player can find in a spin. Nothing if he can't find any: the spin costs no
// coins, or he has bought a feature.
inline std::optional<int> DropLevelOf(const Spin& spin) {
    if (spin.cost <= 0 || spin.kind == Spin::Kind::Purchase || spin.IsForChips()) return std::nullopt;
    return spin.BetLevel();
}

// Picks a random key. Its chance is its weight divided by `total`. If the weights add up to less than `total`, the result may be empty.
inline std::string DrawWeighted(const Dictionary<std::string, int>& weights, int total, Random& random) {
    int left = total > 0 ? random.Index(total) : 0;
    for (const auto& [key, weight] : weights)
        if ((left -= weight) < 0) return key;
    return {};
}

inline std::string DrawWeighted(const Dictionary<std::string, int>& weights, Random& random) {
    return DrawWeighted(weights, Corvane::TotalOf(weights), random);
}

// Picks random contents for a box, with the chances that the game shows. The rewards aren't given to the player yet.
inline List<Ptr<Pelmont::StorageItemSTO>> DrawCatalogRewards(Call& call, const Corvane::CatalogItemsVO& box, Random& random) {
    List<Ptr<Pelmont::StorageItemSTO>> rewards;
    const auto add = [&](const std::string& itemId, const std::string& amount) {
        rewards.Add(Create<Pelmont::StorageItemSTO>(Pelmont::StorageItemSTO{itemId, Parse::Long(amount).value()}));
    };
    if (const std::string coins = DrawWeighted(Corvane::WeightsOf(box.CoinDropWeight), random); !coins.empty())
        add(call.Config().Setting("RegularCurrencyId"), coins);
    if (!random.Chance(box.AdditionalDropProbability / 100.0)) return rewards;

    Dictionary<std::string, int> entries;
    for (const std::string& entry : Text::Split(box.AdditionalRewardDropWeight, '&', Text::Empties::Drop))
        entries.Ensure(entry) += Corvane::TotalOf(Corvane::WeightsOf(entry, 2));
    if (const List<std::string> drawn = Text::Split(DrawWeighted(entries, random), '~'); drawn.Count() > 1) add(drawn[0], drawn[1]);
    return rewards;
}

}
