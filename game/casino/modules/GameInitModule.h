#pragma once
#include "engine/core/Routine.h"
#include "framework/core/modules/BaseGameModule.h"
#include "framework/services/assets/IGameAsset.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Starts the game: loads the configuration, the player, the manifest, bundles, audio and the features' services, one after the other.
class GameInitModule : public BaseGameModule {
public:
    static constexpr const char* ModuleNameString = "GameInitModule";

    GameInitModule(std::string defaultConfigAssetLocalPath, std::string defaultStateAssetLocalPath)
        : BaseGameModule(ModuleNameString), defaultConfigAssetLocalPath(std::move(defaultConfigAssetLocalPath)),
          defaultStateAssetLocalPath(std::move(defaultStateAssetLocalPath)) {}

    void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;

private:
    void SetupGameDataManagers();
    void LoadPlayerData();
    Routine CreateNewPlayer();
    Routine FetchPlayer();
    void OnSyncStateSuccess(bool isSynced);
    void OnPlayerDataReady();

    void OnAssetManifestSyncSuccess(const std::string& version);
    void OnAssetManifestSyncFailed(const std::string& version);
    void OnDownloadFailed();
    void SetupIAPManager();
    void OnIAPInitFail();
    void PostIAPInit();
    void MigrateAssetBundleCache();
    void SetupAssetCaches();
    void PreloadAssets();
    void OnBundlePreloaded(const Ptr<IAssetBundle>& bundle);
    void OnBundlePreloadFailed(const Ptr<IAssetBundle>& bundle);
    void OnAllAssetPreloaded();
    void SetupAudio();
    void SetupGamePlayManagers();
    void StartLazyLoading();
    void OnBundleLazyLoaded(const Ptr<IAssetBundle>& bundle);
    void OnBundleLazyLoadFailed(const Ptr<IAssetBundle>& bundle);
    void ReportStartUp();

    // Calls `step`. If it throws, the start-up fails. The loading screen would stay for ever if the error were only logged.
    template <class Step> void Continue(Step step) {
        if (!Guarded(step)) OnModuleTransitionFailed();
    }
    // The milliseconds since the previous call.
    std::int64_t TakeStepTime();

    std::string defaultConfigAssetLocalPath, defaultStateAssetLocalPath;
    int bundlesToPreload = 0, preloadedBundles = 0;
    std::int64_t stepStartTime = 0;
    // how long these steps have taken, in milliseconds
    std::int64_t playerDataLoadTime = 0, manfiestSyncTime = 0, iapInitTime = 0, assetsLoadTime = 0;
};

}
