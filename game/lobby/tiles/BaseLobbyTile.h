#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

class BaseGamesListView;

class BaseLobbyTile : public BaseViewComponent {
public:
    virtual void Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) = 0;
    virtual void RefreshTileMessageInfo(List<TileMessageInfo>) {}
    // Called before the tile is destroyed, to give back to the object pools what it has taken from them.
    virtual void PreDestroy() {}
    virtual void OnAutoOpen() {}

    FIELDS(BaseLobbyTile, BaseViewComponent)
};

}
