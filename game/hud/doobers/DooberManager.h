#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "framework/core/time/Latch.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

class DooberSequenceView;
class Withheld;

// Lets won coins ("doobers") fly into their counter while it rolls up. It only shows money that the player already has.
class DooberManager : public Object, public virtual IRewardCoinCounter {
public:
    enum class DooberType { Coin, Chip };

    // Makes the service, which also serves as the counter of claimed rewards.
    static void Register();

    static DooberType GetDooberTypeFromCurrencyId(std::string_view currencyId);
    static std::string GetMaterialAssetIdForType(DooberType type);

    // Answers the seconds until `onComplete`. With no counter on screen nothing flies, and that is called at once.
    float CollectDoobers(std::int64_t amount, DooberType type = DooberType::Coin, Delegate<void()> onComplete = {});
    // The quicker flight of a reward, for when the next thing waits until it has landed. It bursts from `origin`, else from where the
    // player has just pressed.
    void FlyReward(const Ptr<Withheld>& coins, Delegate<void()> onLanded = {}, const Ref<SceneObject>& origin = {});
    void FlyReward(std::int64_t amount, Delegate<void()> onLanded = {}, const Ref<SceneObject>& origin = {},
                   DooberType type = DooberType::Coin);
    // Only the flight, for a counter that the caller rolls up; from the middle of the screen, unless it has an `origin`.
    void ShowCoins(std::int64_t amount, DooberType type, const Ref<SceneObject>& origin = {});
    bool HasDoobers() const { return bool(currentDoober); }
    // 0 when no coins are in the air.
    double SecondsToLastLanding() const;
    // Coins in the air still land, but the counter is left to the caller and the effect's `onComplete` is never called.
    void ClearCurrentDoober();

    // A reward counts as on its way until this is let go.
    [[nodiscard]] Latch::Hold TakeOff() { return flights.Take(); }
    bool AreRewardsFlying() const { return flights.IsHeld(); }
    // Gems and items wait until this is let go, and then set off.
    [[nodiscard]] Latch::Hold HoldItems() { return heldItems.Take(); }
    bool AreItemsHeld() const { return heldItems.IsHeld(); }

    void FlyCoins(std::int64_t amount) override;
    void FlyItem(const StorageItemSTO& item) override;
    void Destroy() override {}

private:
    Ref<DooberSequenceView> Launch(const char* assetId);
    Ref<DooberSequenceView> LaunchReward(const Ref<SceneObject>& origin);

    Latch flights{Delegate<void()>()}, heldItems{Delegate<void()>()};
    Ref<DooberSequenceView> currentDoober;
};

}
