#include "game/casino/modules/CasinoGameModule.h"

#include "engine/core/values/Decimal.h"
#include "engine/render/Renderer.h"
#include "engine/render/text/GlyphAtlas.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/manifest/ManifestVO.h"
#include "framework/services/multiplayer/IMultiplayerManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/loading/SlotsLoadingScreenView.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/casino/registry/MachineDescription.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

static Ref<CasinoGamesManager> Games() { return GameEngine::GetService<CasinoGamesManager>(); }

static List<std::string> BundlesOf(const List<std::string>& assetIds) {
    List<std::string> bundles;
    for (const std::string& id : assetIds)
        if (const auto row = GameEngine::GetVO<AssetManifestVO>(id); row && !row->BundleId().empty()) bundles.Add(row->BundleId());
    return bundles;
}

std::string CasinoGameModule::GameLoadingScreenAssetId(CasinoGamesEnum game, bool checkIfLoaded) {
    const std::string assetId = MachineDescription::Setting(game, "LoadingScreenAssetId");
    if (assetId.empty()) return GenericLoadingScreenAssetId;
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (!checkIfLoaded || assets->IsAssetLoaded(assetId) || assets->IsAssetCached(assetId)) return assetId;
    GameEngine::DebugMsg("Slot loading screen is not loaded yet [{0}]", assetId);
    return GenericLoadingScreenAssetId;
}

const Type* CasinoGameModule::GetGameInfoStoType(CasinoGamesEnum game) {
    const MachineDescription* machine = MachineDescription::Find(game);
    return machine ? machine->slotData : nullptr;
}

void CasinoGameModule::TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    if (!onSuccess) return GameEngine::LogMissingArgument("onSuccess");
    transitionInStartTime = GameEngine::PlayTimeMilliSeconds();
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));
    GameEngine::DebugMsg("RESETTING TOTAL SPENT AND EARNED");
    TotalSpent = TotalEarned = 0;
    if (Games()->IsMultiplayerGame(targetGame)) return JoinRoom();

    List<std::string> kept = {GameLoadingScreenAssetId(targetGame, true), SlotsLoadingScreenView::LogoSpriteId(targetGame),
                              SlotsLoadingScreenView::CurtainSpriteId(targetGame)};
    // Keeps the machine's bundles, as the lobby may already have started to load them.
    if (const auto machine = GameEngine::GetVO<SlotsConfigVO>(CasinoGamesManager::GameGameConfigId(targetGame))) kept.Add(machine->AssetId);
    GameEngine::AssetsManager()->UnloadAllAssetsBundles(false, BundlesOf(kept));
    if (Renderer* renderer = Renderer::Current()) renderer->ReleaseUnseen();
    GlyphAtlas::Get().MakeRoom();
    LoadTargetCasinoGame();
}

void CasinoGameModule::JoinRoom() {
    const Ref<IMultiplayerManager> multiplayer = GameEngine::GetService<IMultiplayerManager>();
    if (multiplayer->IsConnectedToServer()) {
        GameEngine::AddEventListener(MultiplayerManagerEvent::OnJoinRoomSuccess, {this, &CasinoGameModule::OnJoinRoomSuccess});
        multiplayer->ConnectToRoom(std::string(NameOf(targetGame)));
    } else {
        const auto player = CorvaneEngine::PlayerStats();
        GameEngine::AddEventListener(MultiplayerManagerEvent::OnConnectedToServer, {this, &CasinoGameModule::OnConnectedToServer});
        multiplayer->Connect(player->PlayerId(), player->CallSign());
    }
}

void CasinoGameModule::OnConnectedToServer() {
    GameEngine::RemoveEventListener(MultiplayerManagerEvent::OnConnectedToServer, {this, &CasinoGameModule::OnConnectedToServer});
    JoinRoom();
}

void CasinoGameModule::OnJoinRoomSuccess() {
    GameEngine::RemoveEventListener(MultiplayerManagerEvent::OnJoinRoomSuccess, {this, &CasinoGameModule::OnJoinRoomSuccess});
    LoadTargetCasinoGame();
}

void CasinoGameModule::LoadTargetCasinoGame() {
    Games()->LoadCasinoGame(targetGame, targetBetMultiplier, MinBet, CompetitiveGameId, Source,
                            {this, &CasinoGameModule::OnCasinoGameLoaded}, {this, &CasinoGameModule::OnCasinoGameLoadFail});
}

void CasinoGameModule::OnCasinoGameLoaded(Ref<BaseCasinoGameController> controller) {
    Games()->StartGame();
    if (Renderer* renderer = Renderer::Current()) renderer->ReturnMemory();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordCasinoGameLoadTime(ModuleNameString, targetGame, GameEngine::PlayTimeMilliSeconds() - transitionInStartTime,
                                            controller->AssetsLoadTime(), controller->ServerResponseTime(), controller->IsAssetsCached(),
                                            controller->Source());
    if (controller->IsVertical()) GameEngine::ChangeOrientation(GameEngine::GameOrientation::Vertical);
    if (onReloadCallback) std::exchange(onReloadCallback, {})(true);
    else OnModuleTransitionSuccess();
}

void CasinoGameModule::OnCasinoGameLoadFail() {
    if (onReloadCallback) std::exchange(onReloadCallback, {})(false);
    else OnModuleTransitionFailed();
}

void CasinoGameModule::ReloadCompetitiveGame(Delegate<void(bool)> onResult) {
    onReloadCallback = std::move(onResult);
    Games()->UnloadCurrentCasinoGame();
    LoadTargetCasinoGame();
}

void CasinoGameModule::TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));
    if (TotalSpent != 0)
        GameEngine::DebugMsg("Unloading {0} Total Spent = [{1:n0}] Total Earned [{2:n0}] RTP = [{3}]", targetGame, TotalSpent, TotalEarned,
                             Decimal(TotalEarned) / TotalSpent);
    Games()->UnloadCurrentCasinoGame();
    GameEngine::ChangeOrientation(GameEngine::GameOrientation::Horizontal);
    GameEngine::GetService<PlayerStateManager>()->ValidateStateWithServer({this, &CasinoGameModule::OnSyncStateResult}, targetGame, true,
                                                                          CompetitiveGameId);
}

void CasinoGameModule::OnSyncStateResult(bool isSynced) {
    if (isSynced) OnModuleTransitionSuccess();
    else GameEngine::LogError("State sync failed, failed to transition out from module [{0}].[{1}]", ModuleNameString, targetGame);
}

}
