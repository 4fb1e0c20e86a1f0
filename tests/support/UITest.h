#pragma once
#include "framework/services/assets/BaseAssetsManager.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Pelmont {

// The assets service, but a test can hold its loads back and let them arrive in any order.
class HeldAssetsManager : public BaseAssetsManager {
public:
    using BaseAssetsManager::BaseAssetsManager;

    void LoadAsset(const std::string& assetId, LoadAssetDelegate onSuccess, LoadAssetDelegate onFail, bool asyncLoad = false,
                   bool loadSpriteAtlases = false) override;
    void LetArrive(const std::string& assetId);

    bool holdsLoads = false;

private:
    struct Load {
        std::string assetId;
        LoadAssetDelegate onSuccess, onFail;
    };
    List<Load> held;
};

// The framework with the cooked content and the services that views need: assets, screens and the loading screen.
class UITest : public FrameworkTest {
public:
    UITest();

protected:
    // Registers the services that views need. A reload of the game removes them, so call this again after one.
    void RegisterServices();

    Ref<HeldAssetsManager> assets;
};

}
