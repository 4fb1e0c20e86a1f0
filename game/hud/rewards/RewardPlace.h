#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Geometry.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Where some items are used, such as a button of the lobby. Rewards fly there, at once or as soon as it shows.
class RewardPlace : public Component {
public:
    static constexpr const char* OnRewardLanded = "RewardPlace.OnRewardLanded";

    // Where a reward sets off, in the world: at `origin`, else under the finger that has just taken it, else in the middle of the screen.
    static Vec2 StartOf(const Ref<SceneObject>& origin);
    // False for an item that has no place on the screen now.
    static bool Send(const StorageItemSTO& reward, const Ref<SceneObject>& origin, Delegate<void()> onLanded);

    void Land();

protected:
    void OnEnable() override;

private:
    void Keep(const StorageItemSTO& reward);
    void SendWaiting();

    List<StorageItemSTO> waiting;

    List<std::string> items; // ids

    FIELDS(RewardPlace, Component, items)
};

}
