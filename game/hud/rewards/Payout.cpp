#include "game/hud/rewards/Payout.h"

#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/rewards/RewardPlace.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

Payout::Payout(const List<Ptr<StorageItemSTO>>& rewards)
    : coins(Create<Withheld>(GameSettings().RegularCurrencyId(), 0)), gems(Create<Withheld>(GameSettings().PremiumCurrencyId(), 0)) {
    for (const Ptr<StorageItemSTO>& reward : rewards)
        if (reward) Store(reward->StorageItemId, reward->AmountToStore);
}

bool Payout::Store(const std::string& itemId, std::int64_t amount) {
    const auto storage = GameEngine::GetService<IStorageManager>();
    const auto item = Create<BaseStorageItem>(itemId, amount);
    if (!storage->CanStore(item) || !storage->Store(item)) return false;
    if (itemId == GameSettings().RegularCurrencyId()) coins->Add(amount);
    if (itemId == GameSettings().PremiumCurrencyId()) gems->Add(amount);
    stored.Add(Create<StorageItemSTO>(StorageItemSTO{itemId, amount}));
    return true;
}

std::int64_t Payout::Coins() const { return StorageItemUtils::SumOfRewards(stored, GameSettings().RegularCurrencyId()); }

void Payout::Fly(Delegate<void()> onLanded, const Ref<SceneObject>& origin) {
    bool hasCallback = Coins() < 1;
    for (const Ptr<StorageItemSTO>& reward : stored)
        if (RewardPlace::Send(*reward, origin, hasCallback ? onLanded : nullptr)) hasCallback = false;
    gems->Bring();
    if (hasCallback) return onLanded();
    if (Coins() < 1) return;
    GameEngine::GetService<DooberManager>()->FlyReward(coins, std::move(onLanded), origin);
}

}
