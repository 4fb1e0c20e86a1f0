#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/GameEngine.h"

#include <thread>

namespace Com::Velquor::Pelmont {

// What the static members of GameEngine keep. It outlives a reload; the next start-up overwrites what it needs to.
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
    std::optional<DateTime> playTime; // when the running period began, in UTC
    std::int64_t playTimeMilliSeconds = 0;
    bool isRequestReloadOnAppResume = false;
    bool isBatchMode = false;

    bool isSdPerformance = false;
    bool isPossiblyLowEndDevice = false;
    GameEngine::GameOrientation currentOrientation = GameEngine::GameOrientation::None;
    GameEngine::GameOrientation targetOrientation = GameEngine::GameOrientation::None;
    Running orientationCoroutine;
};

}
