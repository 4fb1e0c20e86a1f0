#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/GameEngine.h"

#include <thread>

namespace Com::Velquor::Pelmont {

// The data behind the static members of GameEngine. It is kept when the game reloads.
struct RootState {
    static RootState& Get();

    Ref<GameEngine> root;
    Ref<Component> coroutineRunner;
    Ref<ICameraManager> cameraManager;
    Ptr<IGateway> gateway;
    Ptr<IGameServicesManager> servicesManager;
    Ptr<IGameLogger> logger;
    Ptr<ILocalPlayerDataManager> localPlayerDataManager;
    Ptr<ILocalizationManager> localizationManager;

    std::thread::id mainThread;
    std::string deviceId;
    std::optional<DateTime> playTime; // since when the app has had the focus, in UTC; nothing while it has none
    std::int64_t playTimeMilliSeconds = 0;
    bool isRequestReloadOnAppResume = false;

    bool isSdPerformance = false;
    bool isPossiblyLowEndDevice = false;
    GameEngine::GameOrientation currentOrientation = GameEngine::GameOrientation::None;
    GameEngine::GameOrientation targetOrientation = GameEngine::GameOrientation::None;
    Running orientationCoroutine;
};

}
