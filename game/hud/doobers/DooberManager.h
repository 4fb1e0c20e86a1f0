#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "framework/core/time/Latch.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

class DooberSequenceView;
class Withheld;

// Lets won coins ("doobers") fly to their counter while that counts up. This is only an animation: the player already has the coins.
class DooberManager : public Object, public virtual IGameService {
public:
    enum class DooberType { Coin, Chip };

    static DooberType GetDooberTypeFromCurrencyId(std::string_view currencyId);
    static std::string GetMaterialAssetIdForType(DooberType type);

    // Lets coins or chips fly to their counter in the top bar, and returns after how many seconds `onComplete` is called. Without a counter
    // on the screen, calls it at once.
    float CollectDoobers(std::int64_t amount, DooberType type = DooberType::Coin, Delegate<void()> onComplete = {});
    // Lets a reward fly quickly to its counter, as the game waits until it has landed. It starts at `origin`, or else where the player has
    // just pressed.
    void FlyReward(const Ptr<Withheld>& coins, Delegate<void()> onLanded = {}, const Ref<SceneObject>& origin = {});
    void FlyReward(std::int64_t amount, Delegate<void()> onLanded = {}, const Ref<SceneObject>& origin = {},
                   DooberType type = DooberType::Coin);
    bool HasDoobers() const { return bool(currentDoober); }
    // After how many seconds the last of the flying coins lands; 0 if none are flying.
    double SecondsToLastLanding() const;
    // Ends the present flight of coins. No more of them start, and those in the air land without changing the counter or calling
    // `onComplete`. Call this when the player pays for a spin or a feature, as the counter must then show what he has left.
    void ClearCurrentDoober();

    // Call this when a reward starts to fly to its counter, and keep the result until it has landed. Meanwhile `AreRewardsFlying` is true,
    // and the lobby's popups wait.
    [[nodiscard]] Latch::Hold TakeOff() { return flights.Take(); }
    bool AreRewardsFlying() const { return flights.IsHeld(); }
    // Keeps gems and items from flying to their counters as long as the returned hold exists, for instance while a window covers the
    // counters.
    [[nodiscard]] Latch::Hold HoldItems() { return heldItems.Take(); }
    bool AreItemsHeld() const { return heldItems.IsHeld(); }

    void Destroy() override {}

private:
    Ref<DooberSequenceView> Launch(const char* assetId);
    Ref<DooberSequenceView> LaunchReward(const Ref<SceneObject>& origin);

    Latch flights{Delegate<void()>()}, heldItems{Delegate<void()>()};
    Ref<DooberSequenceView> currentDoober;
};

}
