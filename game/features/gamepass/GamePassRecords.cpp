#include "game/features/gamepass/GamePassRecords.h"

#include "framework/core/config/ConfigTable.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(GamePassLevels, GamePassLevelsVO)
CONFIG_TABLE(GamePassExp, GamePassExpVO)
CONFIG_TABLE(GamePassRewardConversion, GamePassRCVO)

namespace {

AvailableRewardsResponse::Exchange SumExchange(const AvailableRewardsResponse& reply, bool isOfGems) {
    AvailableRewardsResponse::Exchange sum;
    for (int i = 0; i < std::min(reply.ExcessRewards.Count(), reply.ConvertedRewards.Count()); ++i) {
        if ((reply.ExcessRewards[i]->StorageItemId == GameSettings().PremiumCurrencyId()) != isOfGems) continue;
        sum.given = Saturate::Add(sum.given, isOfGems ? reply.ExcessRewards[i]->AmountToStore : 1);
        sum.items.Add(reply.ExcessRewards[i]);
        sum.coins = Saturate::Add(sum.coins, reply.ConvertedRewards[i]->AmountToStore);
    }
    return sum;
}

}

AvailableRewardsResponse::Exchange AvailableRewardsResponse::CalculatedConvertedRewardsAndCoins() const {
    return SumExchange(*this, false);
}
AvailableRewardsResponse::Exchange AvailableRewardsResponse::CalculatedConvertedGemsAndCoins() const { return SumExchange(*this, true); }

}
