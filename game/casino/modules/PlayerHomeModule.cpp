/*
 * Brings the player into the lobby and out again. `TransitionIn` fills the pools for the tiles,
 * loads their cached animations and continues in `FinishLoading`, whether that load succeeds or
 * not. `FinishLoading` makes the controller at the first entry and resumes it at later ones; both
 * ways lead to `OnPlayerHomeReady`, which reports the transition's success. The lobby itself is
 * reached only through the function pointers in `registeredLobby`, and each of them may be null.
 */
#include "game/casino/modules/PlayerHomeModule.h"

#include "framework/core/performance/BaseFPSTracker.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/clanchat/ClanChatContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// `constinit` gives this its value before any constructor of a static object runs. So a lobby that
// registers itself from another file's static initialisation isn't overwritten afterwards,
// whatever the order of the files.
constinit static Lobby registeredLobby;

static const ApplicationHooks<IPlayerHomeController> lobbyHooks({.blocksReload = [](IPlayerHomeController& lobby) {
    GameEngine::DebugMsg("CHECK FOR INVITATIONAL [{0}]", lobby.BlockAutoReload());
    return lobby.BlockAutoReload();
}});

// The result exists only so that a static constant can be initialised with the call. A later
// registration replaces the earlier one.
bool Lobby::Register(const Lobby& lobby) {
    registeredLobby = lobby;
    return true;
}

const Lobby& Lobby::Registered() { return registeredLobby; }

static void RefreshMiniTournaments() {
    if (auto* tournaments = GameEngine::FindService<IMiniTournaments>()) tournaments->RefreshConfig();
}

// Each ticker template gets a pool as large as the number of tiles that use it, with the asset's
// id as the pool's id. Tiles with tickers A, B, A and none give a pool A of 2 and a pool B of 1.
static void CreateTilePools(const List<LobbyTileAssets>& tiles) {
    if (Lobby::Registered().createSharedTilePools) Lobby::Registered().createSharedTilePools(tiles.Count());
    Dictionary<std::string, int> tickers;
    for (const LobbyTileAssets& tile : tiles)
        if (!tile.tickerAssetId.empty()) ++tickers.Ensure(tile.tickerAssetId);
    for (const auto& [assetId, count] : tickers) PlayerHomeModule::CreateSceneObjectPool(assetId, count, assetId);
}

void PlayerHomeModule::CreateSceneObjectPool(const std::string& poolId, int count, const std::string& assetId) {
    const Ref<IObjectPoolManager> pools = GameEngine::ObjectPoolManager();
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    // An asset that isn't loaded leaves no empty pool behind, so a later entry into the lobby can
    // still make it. An existing pool keeps its size, even if `count` is now higher.
    if (pools->HasPool(poolId) || !assets->IsAssetLoaded(assetId)) return;
    pools->CreateManualPool(poolId);
    for (int i = 0; i < count; ++i)
        pools->ReturnInstanceToManualPool(poolId, assets->InstantiateComponentFromAvailableSources<IPoolObject>(assetId));
}

void PlayerHomeModule::TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    // Holds the start time for now; `OnPlayerHomeReady` turns it into a duration.
    initTime = GameEngine::PlayTimeMilliSeconds();
    GameEngine::DebugMsg(" PlayerHomeModule.TransitionIn");
    if (!onSuccess) return GameEngine::LogMissingArgument("onSuccess");
    if (auto* tournaments = GameEngine::FindService<ITournaments>()) tournaments->RefreshTournaments();
    RefreshMiniTournaments();
    // Must come before the loading below, because without animations `FinishLoading` runs within
    // this call and may already report success.
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));

    const List<LobbyTileAssets> tiles = Lobby::Registered().tiles ? Lobby::Registered().tiles() : List<LobbyTileAssets>();
    if (GameSettings().PoolSharedGameTiles()) CreateTilePools(tiles);
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    List<std::string> animations;
    // An animation that isn't cached is left out, so that the lobby doesn't wait for it.
    for (const LobbyTileAssets& tile : tiles)
        if (!tile.animationAssetId.empty() && assets->IsAssetCached(tile.animationAssetId)) animations.Add(tile.animationAssetId);
    if (animations.IsEmpty()) FinishLoading();
    else
        assets->LoadAssetsBatch(animations, {this, &PlayerHomeModule::OnPreloadGameTileAnimations},
                                {this, &PlayerHomeModule::OnPreloadFailed});
}

// The first instance of a template reads its animations and sprites, which would take too long while the player scrolls. So this makes an
// instance of each template now.
void PlayerHomeModule::OnPreloadGameTileAnimations(const Ptr<IGameAssetsBatch>& batch) {
    for (const std::string& assetId : batch->AssetIds())
        if (const Ref<SceneObject> instance = batch->GetSceneObjectInstance(assetId)) instance->Destroy();
    FinishLoading();
}

// Without the animations the lobby still works, only less smoothly, so the transition goes on
// instead of failing.
void PlayerHomeModule::OnPreloadFailed() {
    GameEngine::LogError("Unable to preload Game Tile Animations. Expected lobby to be laggy on startup");
    FinishLoading();
}

void PlayerHomeModule::FinishLoading() {
    if (auto* chat = GameEngine::FindService<IChatStatus>()) chat->SendChatPlayerStatus(PlayerStatusEnum::Lobby);
    if (playerHomeController) playerHomeController->Resume();
    // A resumed lobby is ready at once, and so is a game for which no lobby is registered. Only a
    // new controller has to report back through `Init`.
    if (playerHomeController || !Lobby::Registered().createController) return OnPlayerHomeReady();

    // This flag and the controller's field must be set before `Init`, since `OnPlayerHomeReady`
    // reads both.
    isInitialization = true;
    const Ptr<IPlayerHomeController> controller = Lobby::Registered().createController();
    playerHomeController = controller;
    GameEngine::RegisterService<IPlayerHomeController>(controller);
    controller->Init({this, &PlayerHomeModule::OnPlayerHomeReady}, {this, [this] { OnModuleTransitionFailed(); }});
}

void PlayerHomeModule::OnPlayerHomeReady() {
    // From start time to duration: entered at 5000 and ready at 7300 gives 2300.
    initTime = GameEngine::PlayTimeMilliSeconds() - initTime;
    GameEngine::AudioManager()->ResumeAudio();
    GameEngine::AudioManager()->ChangeMusicLoop(AudioUtils::MainGameMusicId(), 0.5f);
    // The flag is set only when a controller has been made, so the controller needs no null check
    // here. Later entries aren't recorded, because the flag is cleared below.
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && isInitialization)
        analytics->RecordPlayerHomeLoadTime(ModuleNameString, GameEngine::PlayTimeMilliSeconds(), initTime,
                                            playerHomeController->InitLoadTime());
    isInitialization = false;
    WatchFrameRate();
    if (const std::string report = GameTimeLogger::GetAllReports("PlayerHomeModule.OnPlayerHomeReady"); !report.empty())
        GameEngine::LogEntry(report);
    OnModuleTransitionSuccess();
}

void PlayerHomeModule::WatchFrameRate() {
    const auto& settings = GameSettings();
    // The listener is also the mark that it has been registered, so entering the lobby again
    // doesn't add a second one.
    if (avgFpsListener || !settings.AllowFPSTracker()) return;
    avgFpsListener = Create<BaseAvgFpsListener>(settings.SDFPS(), settings.HDFPS(), settings.AvgFPSInterval());
    GameEngine::GetService<IPerformanceManager>()->FPSTracker()->RegisterAvgFpsListener(avgFpsListener);
}

void PlayerHomeModule::TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));
    // The controller is only suspended, not given up; the next `FinishLoading` finds it and
    // resumes it.
    if (playerHomeController) playerHomeController->Suspend();
    RefreshMiniTournaments();
    OnModuleTransitionSuccess();
}

}
