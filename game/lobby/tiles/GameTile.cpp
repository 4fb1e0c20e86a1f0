#include "game/lobby/tiles/GameTile.h"

#include "engine/animation/Tween.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/casino/jackpots/ProgressivesManager.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/games/GamesListViewV2.h"
#include "game/lobby/tiles/LobbyTiles.h"
#include "game/lobby/tiles/SharedTileFrame.h"
#include "game/lobby/tiles/TilePlayButton.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane {

COMPONENT(GameTile)

using SceneObjectExtensions::SetParentAndResetTransform;

constexpr double AnimationDelaySeconds = 0.25;

void GameTile::Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) {
    lobbyTileVO = Cast<GameLauncherVO>(info);
    if (!lobbyTileVO) return GameEngine::LogError("Attempted to create a game tile with invalid Tile Info {0}", info ? info->TileId() : "");
    ownerGamesListView = Cast<GamesListViewV2>(owner);
    OwnerSceneObject().SetName(lobbyTileVO->Id + "Tile");

    if (play) play->Populate();
    AddFrame();
    if (!lobbyTileVO->ComingSoon && lobbyTileVO->BaseGameConfigVo()) progressiveViewAssetId = info->TickerAssetId(isHalf);
    if (!progressiveViewAssetId.empty()) AddTicker();
    if (const std::int64_t expireAt = ITileInfoExtensions::ExpireAt(*info); expireAt > 0) AddRetiringHeader(expireAt);
    if (requestedAnimationData) CallAfter(AnimationDelaySeconds, {this, &GameTile::LoadAnimation});
    else ForceSdView();
}

void GameTile::AddFrame() {
    if (const auto pools = GameEngine::ObjectPoolManager(); pools->HasPool<SharedTileFrame>()) {
        tileFrame = pools->GetInstanceFromPool<SharedTileFrame>();
        if (!tileFrame) GameEngine::LogWarning("Unable to get valid tile frame from instance pool");
    }
    if (!tileFrame) tileFrame = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<SharedTileFrame>("SharedTileFrame");
    SetParentAndResetTransform(tileFrame, frameTransform);
    tileFrame->Populate(lobbyTileVO, this);
}

void GameTile::AddTicker() {
    if (const auto pools = GameEngine::ObjectPoolManager(); pools->HasPool(progressiveViewAssetId)) {
        progressiveView = pools->GetInstanceFromManualPool<ProgressivesValuesDisplayView>(progressiveViewAssetId);
        if (!progressiveView)
            GameEngine::LogEntry("Unable to get progressive from Object Pool {0}. Creating extra one.", progressiveViewAssetId);
    }
    if (!progressiveView)
        progressiveView =
            GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<ProgressivesValuesDisplayView>(progressiveViewAssetId);

    const SceneTarget ticker = progressiveView;
    ticker->SetActive(true);
    progressiveView->Populate({.configId = lobbyTileVO->BaseGameConfigId, .suppressMystery = CorvaneEngine::IsInvitational()});
    SetParentAndResetTransform(ticker, tickerTransform);
    ticker->SetAsFirstSibling();
    ListenToJackpots(true);
}

void GameTile::AddRetiringHeader(std::int64_t expireAt) {
    const auto header = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseCountdownTimer>("RetiringHeader");
    const std::int64_t latest = (DateTime::MaxTicks - DateTime::UnixEpochTicks) / TimeSpan::TicksPerSecond;
    header->Populate(DateTime::FromUnixMilliseconds(std::min(expireAt, latest) * 1000));
    SetParentAndResetTransform(header, tickerTransform);
    header->OwnerSceneObject().SetSiblingIndex(progressiveView ? 1 : 0);
}

void GameTile::LoadAnimation() {
    if (animationTransform) LobbyTiles::LoadAnimation(lobbyTileVO->TileAnimationV2AssetId(), animationTransform);
}

void GameTile::ListenToJackpots(bool isOn) {
    if (!isOn && progressiveViewAssetId.empty()) return;
    for (const char* event :
         {BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate, BaseProgressivesManagerEvent::OnProgressivesValuesUpdated})
        if (isOn) GameEngine::AddEventListener(event, {this, &GameTile::OnProgressivesUpdate});
        else GameEngine::RemoveEventListener(event, {this, &GameTile::OnProgressivesUpdate});
}

void GameTile::OnProgressivesUpdate() {
    if (const SceneTarget ticker = progressiveView; ticker && !ticker->IsActive() && progressiveView->HasValueToShow())
        ticker->SetActive(true);
}

void GameTile::PreDestroy() {
    ListenToJackpots(false);
    const auto pools = GameEngine::ObjectPoolManager();
    if (tileFrame && pools->HasPool<SharedTileFrame>()) pools->ReturnInstanceToPool(std::exchange(tileFrame, nullptr));
    if (progressiveView && pools->HasPool(progressiveViewAssetId)) {
        SceneObjectExtensions::ToggleVisibility(progressiveView, false);
        pools->ReturnInstanceToManualPool(progressiveViewAssetId, std::exchange(progressiveView, nullptr));
    }
}

void GameTile::RefreshDisplayDefinition() {
    if (GameEngine::IsPossiblyLowEndDevice()) ForceSdView();
    else Base::RefreshDisplayDefinition();
}

void GameTile::ShowPressed(bool isPressed) {
    Tween::KillAllOf(*contentTransform);
    Tween::Scale(contentTransform, isPressed ? 0.96f : 1, isPressed ? 0.06f : 0.25f).Ease(isPressed ? Ease::OutQuad : Ease::OutBack);
}

}
