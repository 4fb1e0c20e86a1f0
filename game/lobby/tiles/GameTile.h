#pragma once
#include "game/lobby/tiles/BaseLobbyTile.h"

namespace Com::Velquor::Corvane {

class GamesListViewV2;
class ProgressivesValuesDisplayView;
class SharedTileFrame;
class TilePlayButton;
struct GameLauncherVO;

// A slot machine's tile in the lobby. Its buttons and labels are in a SharedTileFrame.
class GameTile : public BaseLobbyTile {
public:
    void Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) override;
    void PreDestroy() override;

    Ref<GamesListViewV2> OwnerGamesListView() const { return ownerGamesListView; }
    // Moves the tile's picture as if it were pressed. The SharedTileFrame, which has the button, calls this.
    void ShowPressed(bool isPressed);

protected:
    void RefreshDisplayDefinition() override;

private:
    void AddFrame();
    void AddTicker();
    void AddRetiringHeader(std::int64_t expireAt);
    void LoadAnimation();
    void ListenToJackpots(bool isOn);
    void OnProgressivesUpdate();

    Ptr<GameLauncherVO> lobbyTileVO;
    Ref<GamesListViewV2> ownerGamesListView;
    Ref<SharedTileFrame> tileFrame;
    Ref<ProgressivesValuesDisplayView> progressiveView;
    std::string progressiveViewAssetId;

    Ref<SceneObject> contentTransform, animationTransform, frameTransform, tickerTransform;
    Ref<TilePlayButton> play;

    OPTIONAL(animationTransform, play)
    FIELDS(GameTile, BaseLobbyTile, contentTransform, animationTransform, frameTransform, tickerTransform, play)
};

}
