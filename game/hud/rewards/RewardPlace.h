#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Geometry.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The place where certain items are used, such as a button in the lobby. Rewards fly there at once, or as soon as the place is visible.
class RewardPlace : public Component {
public:
    static constexpr const char* OnRewardLanded = "RewardPlace.OnRewardLanded";

    // Where a reward starts to fly, in world units: at `origin`, or else where the player has just pressed, or in the middle of the screen.
    static Vec2 StartOf(const Ref<SceneObject>& origin);
    // Lets the item fly to its place on the screen. If no such place is visible now, returns false, and the item flies once one appears.
    static bool Send(const StorageItemSTO& reward, const Ref<SceneObject>& origin, Delegate<void()> onLanded);

    void Land();

protected:
    void OnEnable() override;

private:
    void Keep(const StorageItemSTO& reward);
    void SendWaiting();

    List<StorageItemSTO> waiting;

    List<std::string> items; // the ids of the items that fly to this place

    FIELDS(RewardPlace, Component, items)
};

}
