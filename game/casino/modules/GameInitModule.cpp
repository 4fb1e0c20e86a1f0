#include "game/casino/modules/GameInitModule.h"

#include "engine/platform/Device.h"
#include "framework/core/logging/IGameLogger.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/core/triggers/BaseRequirementsManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/bundles/IAssetBundleCacheManager.h"
#include "framework/services/assets/manifest/ManifestVO.h"
#include "framework/services/metadata/MetadataManager.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/analytics/SkAdNetworkExtern.h"
#include "game/casino/modules/CasinoAudioManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/casino/triggers/TriggersManager.h"
#include "game/data/AssetsManifest.h"
#include "game/data/config/GameConfigManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/store/StoreContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr int StateCommitIntervalSeconds = 10;

const StartUpStep triggers(StartUp::Triggers, [] {
    GameEngine::RegisterService<ITriggersManager>(Create<TriggersManager>());
    GameEngine::RegisterService<IRequirementsManager>(Create<BaseRequirementsManager>());
});

void Checkpoint(std::string_view step) { GameTimeLogger::LogTime(Format("GameInitModule.{0}", step)); }
void LogFailureOf(const BaseServiceCall& call) { GameEngine::LogError("Service [playerService.v1.{0}] failed.", call.Method()); }

void ChooseDisplayDefinition() {
    const auto& settings = GameSettings();
    GameEngine::CalculateIsPossiblyLowEndDevice(settings.SDVideoMemory(), settings.SDScreenWidth(), settings.SDModels());
    if (CorvaneEngine::PlayerStats()->IsFirstLogin() && GameEngine::IsPossiblyLowEndDevice() && settings.PreferSdForLowEndDevice()) {
        GameEngine::LogEntry("Detected low end device for player's first login, preferring SD quality per CMS settings.");
        GameEngine::SetIsSdPerformance(true);
    }
    if (GameEngine::IsForcedSD()) {
        GameEngine::LogEntry("Detected forced SD performance.");
        GameEngine::SetIsSdPerformance(true);
    }
}

}

void GameInitModule::TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    if (!onSuccess) return GameEngine::LogMissingArgument("onSuccess");
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));
    Continue([this] { SetupGameDataManagers(); });
}

std::int64_t GameInitModule::TakeStepTime() {
    const std::int64_t now = GameEngine::PlayTimeMilliSeconds();
    return now - std::exchange(stepStartTime, now);
}

void GameInitModule::SetupGameDataManagers() {
    Checkpoint("SetupGameDataManagers");
    const auto config = Create<GameConfigManager>(0);
    GameEngine::RegisterService<IGameConfigManager>(config);
    config->Init(defaultConfigAssetLocalPath);

    const auto state = Create<PlayerStateManager>(StateCommitIntervalSeconds);
    GameEngine::RegisterService<IPlayerStateManager>(state);
    GameEngine::RegisterService<PlayerStateManager>(state);
    const bool hasState = state->Init(defaultStateAssetLocalPath);

    const auto metadata = Create<MetadataManager>();
    GameEngine::RegisterService<MetadataManager>(metadata);
    metadata->RefreshMetadata();

    if (hasState) LoadPlayerData();
    else OnModuleTransitionFailed();
}

void GameInitModule::LoadPlayerData() {
    TakeStepTime();
    const Ref<PlayerStateManager> state = GameEngine::GetService<PlayerStateManager>();
    if (CorvaneEngine::PlayerStats()->IsNewPlayer()) {
        Checkpoint("LoadPlayerData - Create New Player");
        Start(CreateNewPlayer());
    } else if (state->IsStateSyncWithServerRequired()) {
        Checkpoint("LoadPlayerData - SyncStateWithServer");
        GameEngine::LogEntry("A full player state sync was requested at game start, executing sync service.");
        state->SyncStateWithServer({this, &GameInitModule::OnSyncStateSuccess});
    } else {
        Checkpoint("LoadPlayerData - FetchPlayerService");
        Start(FetchPlayer());
    }
}

// Lets the backend create a player, and goes on with the start-up. If the call fails, an error popup is open, and the start-up ends here.
Routine GameInitModule::CreateNewPlayer() {
    auto created = CreateNewPlayerService({.hasSpinner = false});
    co_await created;
    if (!created) co_return LogFailureOf(created);
    Checkpoint("OnNewPlayerCreated");
    // A new player can't have a battle to resume, a battle's fee to get back or prizes of tournaments. If the reply has any, they are
    // ignored.
    for (const char* key : {"CompetitiveInfo", "RedeemedBattleFee", "WonTournaments", "WonMiniTournaments"})
        created->Slices.members.Remove(key);
    Continue([&] {
        CorvaneEngine::PlayerStats()->OnDataReceived(*created.Reply());
        // First stores the player's id and secret on the disk. If the game ended before that, he would start as yet another new player.
        GameEngine::GetService<IPlayerStateManager>()->CommitState(true);
        OnPlayerDataReady();
    });
}

Routine GameInitModule::FetchPlayer() {
    auto fetched = FetchPlayerService({.hasSpinner = false});
    co_await fetched;
    if (!fetched) co_return LogFailureOf(fetched);
    Checkpoint("OnPlayerFetched");
    if (!CorvaneEngine::PlayerStats()->IsAbout(*fetched.Reply())) co_return OnModuleTransitionFailed();
    Continue([&] {
        CorvaneEngine::PlayerStats()->OnDataReceived(*fetched.Reply());
        OnPlayerDataReady();
    });
}

void GameInitModule::OnSyncStateSuccess(bool isSynced) {
    if (isSynced) Continue([this] { OnPlayerDataReady(); });
    else GameEngine::LogError("Failed to sync player state.");
}

void GameInitModule::OnPlayerDataReady() {
    Checkpoint("OnPlayerDataReady");
    CorvaneEngine::OnPlayerDataReady();
    playerDataLoadTime = TakeStepTime();
    GameEngine::LogEntry("Player [{0}] data is ready with ActiveSocketsServer [{1}] ActiveChatServer [{2}]", CorvaneEngine::PlayerId(),
                         CorvaneEngine::ActiveSocketsServer(), CorvaneEngine::ActiveChatServer());
    ChooseDisplayDefinition();
    StartUpStep::Run(StartUp::GameSocket, StartUp::Raids);
    GameEngine::AssetsManager()->SyncManifest(CorvaneEngine::PlayerStats()->TargetManifestVersion(),
                                              {this, &GameInitModule::OnAssetManifestSyncSuccess},
                                              {this, &GameInitModule::OnAssetManifestSyncFailed});
}

void GameInitModule::OnAssetManifestSyncSuccess(const std::string& version) {
    manfiestSyncTime = TakeStepTime();
    GameEngine::LogEntry("Assets manifest sync success [{0}].", version);
    Continue([this] { SetupIAPManager(); });
}

void GameInitModule::OnAssetManifestSyncFailed(const std::string& version) {
    GameEngine::LogError("Fatal error! Failed to sync assets manifest [{0}].", version);
    OnDownloadFailed();
}

// Shows a popup about the connection, as OnModuleTransitionFailed alone only says that something went wrong.
void GameInitModule::OnDownloadFailed() {
    BackendGatewayErrorHandler::ShowServiceErrorPopup(nullptr, "");
    OnModuleTransitionFailed();
}

void GameInitModule::SetupIAPManager() {
    Checkpoint("SetupIAPManager");
    StartUpStep::Run(StartUp::Store, StartUp::Store);
    if (IStore* store = GameEngine::FindService<IStore>())
        store->InitializePurchases({this, &GameInitModule::PostIAPInit}, {this, &GameInitModule::OnIAPInitFail});
    else PostIAPInit();
}

void GameInitModule::OnIAPInitFail() {
    GameEngine::LogError("Failed to initialize IAP manager, re-initialization retries will be executed, but if it continue to fail, then "
                         "store will not be available.");
    PostIAPInit();
}

void GameInitModule::PostIAPInit() {
    iapInitTime = TakeStepTime();
    Checkpoint("PostIAPInit");
    MigrateAssetBundleCache();
}

void GameInitModule::MigrateAssetBundleCache() {
    Checkpoint("MigrateAssetBundleCache");
    const auto& settings = GameSettings();
    const bool isMigrating = settings.UseSeparateEngineCaches() && settings.MigrateAssetBundleCache() &&
                             GameEngine::AssetsManager()->AssetBundleCacheManager()->MigrateDefaultCache(
                                 Device::DataFolder(), {this, &GameInitModule::SetupAssetCaches});
    if (!isMigrating) SetupAssetCaches();
}

void GameInitModule::SetupAssetCaches() {
    Checkpoint("SetupAssetCaches");
    GameEngine::AssetsManager()->AssetBundleCacheManager()->Init(GameSettings().UseSeparateEngineCaches(), Device::DataFolder());
    PreloadAssets();
}

void GameInitModule::PreloadAssets() {
    Checkpoint("PreloadAssets");
    TakeStepTime();
    const auto bundles = GameEngine::GetVOList<AssetBundleVO>().Where([](const Ptr<AssetBundleVO>& row) {
        return row->LoadingTypeEnum() == AssetLoadingTypeEnum::PreLoad || row->StorageType() == AssetStorageTypeEnum::Bundled;
    });
    bundlesToPreload = bundles.Count();
    if (bundles.IsEmpty()) return OnAllAssetPreloaded();
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    assets->UnloadAllAssetsBundles(true);
    for (const Ptr<AssetBundleVO>& row : bundles)
        assets->LoadBundleWithSpriteAtlases(row->Id, {this, &GameInitModule::OnBundlePreloaded},
                                            {this, &GameInitModule::OnBundlePreloadFailed});
}

void GameInitModule::OnBundlePreloaded(const Ptr<IAssetBundle>& bundle) {
    GameEngine::LogEntry("Successful pre-load assets bundle [{0}].", bundle->BundleId());
    ++preloadedBundles;
    GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::LoadProgress, 0.4f + 0.2f * preloadedBundles / bundlesToPreload);
    if (preloadedBundles == bundlesToPreload) Continue([this] { OnAllAssetPreloaded(); });
}

void GameInitModule::OnBundlePreloadFailed(const Ptr<IAssetBundle>& bundle) {
    GameEngine::LogError("Fatal error! Failed to pre-load assets bundle [{0}].", bundle->BundleId());
    OnDownloadFailed();
}

void GameInitModule::StartLazyLoading() {
    auto bundles = GameEngine::GetVOList<AssetBundleVO>();
    bundles.Sort([](const Ptr<AssetBundleVO>& a, const Ptr<AssetBundleVO>& b) { return a->LoadPriorityEnum() > b->LoadPriorityEnum(); });
    for (const Ptr<AssetBundleVO>& row : bundles)
        if (row->LoadingTypeEnum() == AssetLoadingTypeEnum::LazyLoad)
            GameEngine::AssetsManager()->LazyLoadBundle(row->Id, row->LoadPriorityEnum(), {this, &GameInitModule::OnBundleLazyLoaded},
                                                        {this, &GameInitModule::OnBundleLazyLoadFailed});
}

void GameInitModule::OnBundleLazyLoaded(const Ptr<IAssetBundle>& bundle) {
    GameEngine::LogEntry("Lazy loading success for assets bundle [{0}].", bundle->BundleId());
}

void GameInitModule::OnBundleLazyLoadFailed(const Ptr<IAssetBundle>& bundle) {
    GameEngine::LogError("Failed to lazy load assets bundle [{0}].", bundle->BundleId());
}

void GameInitModule::OnAllAssetPreloaded() {
    Checkpoint("OnAllAssetPreloaded");
    assetsLoadTime = TakeStepTime();
    SetupAudio();
    SetupGamePlayManagers();
    StartLazyLoading();
    StartUpStep::Run(StartUp::PushNotifications, StartUp::PushNotifications);
    ReportStartUp();
    OnModuleTransitionSuccess();
}

// Prepares the sound, but keeps it silent until the lobby or the first machine is shown.
void GameInitModule::SetupAudio() {
    const auto audio = Create<CasinoAudioManager>(AssetsManifest::AudioManagerAssetId);
    audio->SuspendAudio();
    GameEngine::RegisterService<IAudioManager>(audio);
}

void GameInitModule::SetupGamePlayManagers() {
    StartUpStep::Run(StartUp::SocialLogin, StartUp::OtherServices);
    GameEngine::GameLogger()->SetAllowBackendLogging(GameSettings().AllowBackendLogging());
    StartUpStep::Run(StartUp::StartQuests, StartUp::ConnectRaids);
}

void GameInitModule::ReportStartUp() {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    const auto& settings = GameSettings();
    const auto player = CorvaneEngine::PlayerStats();
    analytics->RecordGameInitTime(ModuleNameString, GameEngine::PlayTimeMilliSeconds(), playerDataLoadTime, manfiestSyncTime, iapInitTime,
                                  assetsLoadTime, player->IsFirstLogin());
    analytics->ToggleRudderManager(settings.EnableRudderSDK());
    if (settings.EnableFacebookAnalytics()) analytics->AppendFacebook();
    SkAdNetworkExtern::UpdateConversionValueWithCents(player->TotalPayments());
}

}
