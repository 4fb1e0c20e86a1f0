#include "game/hud/rewards/RewardPlace.h"

#include "engine/animation/Tween.h"
#include "engine/core/Routine.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Scene.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/Withheld.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(RewardPlace)

namespace {

constexpr double SecondsToAnswer = 3; // a reward flies from where the player has last pressed, if that was at most this long ago

}

// A reward that flies to where the player can use it, such as a button in the lobby. If a loading screen ends the flight, `whenLanded`
// isn't called.
class RewardItemFlight : public BaseViewComponent {
public:
    void Populate(const StorageItemSTO& sent, Ref<RewardPlace> destination, const Ref<SceneObject>& origin, Delegate<void()> whenLanded) {
        reward = sent;
        place = std::move(destination);
        onLanded = std::move(whenLanded);
        flight = GameEngine::GetService<DooberManager>()->TakeOff();
        if (reward.StorageItemId == GameSettings().PremiumCurrencyId()) gems = Create<Withheld>(reward.StorageItemId, reward.AmountToStore);
        item->Populate(BaseStorageItem::FromStorageItemSTO(reward), {}, {.shortNumbers = true, .amountTextKey = "PlusNumber"});
        item->OwnerSceneObject().SetWorldPosition(RewardPlace::StartOf(origin));
        GameEngine::AddEventListener(BaseLoadingScreenEvent::OnShown, {this, &RewardItemFlight::Destroy});
        Start(Fly());
    }

private:
    static constexpr float RiseSeconds = 0.3f, FlightSeconds = 0.5f;

    // Lets the item fly to its place. Waits two frames before, as the place may still move, and longer while DooberManager::HoldItems
    // delays items. If several items are sent at once, they start one after the other, or they would hide each other.
    Routine Fly() {
        static Ref<RewardItemFlight> latest;
        const Ref<RewardItemFlight> previous = std::exchange(latest, this);
        const Ref<SceneObject> object = &item->OwnerSceneObject();
        object->SetActive(false);
        for (int frame = 0; frame < 2 || GameEngine::GetService<DooberManager>()->AreItemsHeld(); ++frame) co_await NextFrame{};
        while (previous && !previous->hasLeft) co_await NextFrame{};
        object->SetActive(true);
        co_await Seconds{RiseSeconds};
        hasLeft = true;
        if (place) Tween::MoveWorld(object, place->OwnerSceneObject().WorldPosition(), FlightSeconds).Ease(Ease::InOutSine);
        co_await Seconds{FlightSeconds};
        flight = nullptr, gems = nullptr;
        if (place) place->Land();
        std::exchange(onLanded, {})();
        Destroy();
    }

    StorageItemSTO reward;
    Ref<RewardPlace> place;
    Delegate<void()> onLanded;
    Latch::Hold flight;
    Ptr<Withheld> gems;
    bool hasLeft = false;

    Ref<BaseStorageItemView> item;

    FIELDS(RewardItemFlight, BaseViewComponent, item)
};

COMPONENT(RewardItemFlight)

Vec2 RewardPlace::StartOf(const Ref<SceneObject>& origin) {
    if (origin) return origin->WorldPosition();
    const auto press = Input::PressWithin(SecondsToAnswer);
    return press ? Screen::ToWorld(*press) : Vec2();
}

bool RewardPlace::Send(const StorageItemSTO& reward, const Ref<SceneObject>& origin, Delegate<void()> onLanded) {
    const auto places = Scene::Root().GetAllInChildren<RewardPlace>(Search::IncludeInactive).Where([&](const Ref<RewardPlace>& place) {
        return place->items.Contains(reward.StorageItemId);
    });
    if (places.IsEmpty()) return false;
    const Ref<RewardPlace> shown = places.Find([](const Ref<RewardPlace>& place) { return place->IsActiveAndEnabled(); });
    if (!shown) {
        places.First()->Keep(reward);
        return false;
    }
    GameEngine::AssetsManager()
        ->InstantiateComponentFromAvailableSources<RewardItemFlight>("RewardItemFlight")
        ->Populate(reward, shown, origin, std::move(onLanded));
    return true;
}

void RewardPlace::Land() {
    AudioUtils::PlayAudioClip("DooberCoinCollectSFX");
    Tween::Punch(&OwnerSceneObject(), 0.2f, 0.4f);
    GameEngine::DispatchEvent(OnRewardLanded);
}

void RewardPlace::Keep(const StorageItemSTO& reward) {
    for (StorageItemSTO& kept : waiting)
        if (kept.StorageItemId == reward.StorageItemId) {
            kept.AmountToStore += reward.AmountToStore;
            return;
        }
    waiting.Add(reward);
}

// Lets the rewards fly that came while this place was hidden, as behind a window. They don't start where the player has last tapped, as
// that was the window's close button.
void RewardPlace::OnEnable() {
    if (!waiting.IsEmpty()) CallAfter(0.2, {this, &RewardPlace::SendWaiting});
}

void RewardPlace::SendWaiting() {
    if (!IsActiveAndEnabled()) return;
    for (const StorageItemSTO& reward : std::exchange(waiting, {})) Send(reward, &Scene::Root(), {});
}

}
