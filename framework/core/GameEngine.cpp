// `GameEngine`, the game's root component: start-up, pause, focus, quit, reload and destruction.
#include "framework/core/GameEngine.h"

#include "engine/animation/Tween.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Text.h"
#include "engine/net/Http.h"
#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Painter.h"
#include "framework/core/RootState.h"
#include "framework/core/config/Settings.h"
#include "framework/core/economy/BaseStorageManager.h"
#include "framework/core/events/BaseGameEventsManager.h"
#include "framework/core/launch/LaunchComponents.h"
#include "framework/core/localization/ILocalizationManager.h"
#include "framework/core/logging/IGameLogger.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/core/performance/IPerformanceManager.h"
#include "framework/core/pooling/BaseObjectPoolManager.h"
#include "framework/core/services/BaseGameServicesManager.h"
#include "framework/core/services/IAnalyticsSession.h"
#include "framework/core/storage/NullLocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/BaseAssetsManager.h"
#include "framework/services/capture/ScreenCaptureManager.h"
#include "framework/ui/rendering/ICameraManager.h"
#include "framework/ui/screens/IUIManager.h"

namespace Com::Velquor::Pelmont {

namespace {

constexpr int ResumeDelayMS = 100;
constexpr int ReconnectDelayMS = 1000;

// Resets the static state of `GameEngine` between two tests, as if the process were new.
class RootSystem final : public FrameSystem {
public:
    RootSystem() : FrameSystem(FramePhase::Cleanup) {}

    void Restore() override {
        GameEngine::SetGameServicesManager(nullptr);
        RootState::Get() = {};
        ServerTime::ClearServerDrift();
        GameTimeLogger::GetAllReports();
    }
} rootSystem;

void TellAnalytics(void (IAnalyticsSession::*news)()) {
    if (auto* session = GameEngine::FindService<IAnalyticsSession>()) (session->*news)();
}

}

RootState& RootState::Get() {
    static auto& state = *new RootState;
    return state;
}

void GameEngine::OnWake() {
    RootState& state = RootState::Get();
    state.root = this;
    state.mainThread = std::this_thread::get_id();
    state.coroutineRunner = OwnerSceneObject().AddChild("GlobalCoroutineRunner")->Add<CoroutineRunner>();

    Device::PauseChanged().Add({this, &GameEngine::OnApplicationPause});
    Device::FocusChanged().Add({this, &GameEngine::OnApplicationFocus});
    Device::Quitting().Add({this, &GameEngine::OnApplicationQuit});
    Label::SetTranslator({this, [](std::string_view key) { return LocalizationManager() ? GetLocalizedString(key) : std::string(key); }});
    Init();
}

void GameEngine::Init() {
    RootState& state = RootState::Get();
    state.playTimeMilliSeconds = PlayTimeMilliSeconds(); // the time played before a reload is kept
    state.playTime = DateTime::UtcNow();
    state.isRequestReloadOnAppResume = false;
    BaseTimeManager::Init();
    SetupEngineCore();
    GetUniqueId();
    OnEngineCoreReady();
    SetUpEnvironment();
    AddEventListener(BasePerformanceEvent::OnLowAvgFpsEvent, {this, &GameEngine::OnLowAvgFpsEvent}, Priority::High);
    AddEventListener(BasePerformanceEvent::OnHighAvgFpsEvent, {this, &GameEngine::OnHighAvgFpsEvent}, Priority::High);
}

void GameEngine::SetupEngineCore() {
    SetLocalPlayerDataManager(Create<NullLocalPlayerDataManager>());
    SetupLogger();
    SetGameServicesManager(Create<BaseGameServicesManager>());
    RegisterService<ITimeManager>(Ref(this));
    RegisterService<IGameEventsManager>(Create<BaseGameEventsManager>());
    CreateAnalyticsManager();
    if (const auto assets = CreateAssetsManager()) RegisterService<IAssetsManager>(assets);
    CreatePoolManager();
    RegisterService<IStorageManager>(Create<BaseStorageManager>());
    CreateCameraManager();
    RegisterService<ScreenCaptureManager>(Create<ScreenCaptureManager>());
    ChangeOrientation(GameOrientation::Horizontal);
}

Ptr<IAssetsManager> GameEngine::CreateAssetsManager() { return Create<BaseAssetsManager>(CdnBaseURL(), "", "", ""); }

void GameEngine::CreatePoolManager() { RegisterService<IObjectPoolManager>(Create<BaseObjectPoolManager>()); }

void GameEngine::CreateCameraManager() {
    RootState::Get().cameraManager = OwnerSceneObject().Get<ICameraManager>();
    if (!CameraManager()) LogError("Fatal Error, no camera manager found.");
}

void GameEngine::GetUniqueId() {
    std::string id = Device::Facts().id;
    if (id.empty() || Text::EqualsIgnoreCase(id, "null") || id == "n/a") {
        LogError("Could not determine deviceUniqueIdentifier recieved [{0}] falling back to GUID.", id);
        id = Digest::NewGuid();
    }
    LogEntry("Device Unique Id [{0}]", id);
    RootState::Get().deviceId = std::move(id);
}

void GameEngine::OnApplicationPause(bool isPaused) {
    DestroyTimedTasks();
    if (!isPaused) {
        Http::LeaveConnections();
        Painter::StayAwake();
        appResumeTimedTask = NewTask(ResumeDelayMS, {this, &GameEngine::OnAppResumeTimedTaskDone});
        return;
    }
    // If the game is paused again before it has handled the resume, the time of the first pause is kept: the player has been away since
    // then.
    if (!lastGamePause) lastGamePause = DateTime::UtcNow().Ticks();
    ForceCommitState();
    DisconnectSockets();
    TellAnalytics(&IAnalyticsSession::PauseSession);
    Dispatch<GameEngineEvent>(GameEngineEvent::OnApplicationPauseChange, true);
}

void GameEngine::DestroyTimedTasks() {
    RemoveTask(std::exchange(reconnectToSocketsTask, nullptr));
    RemoveTask(std::exchange(appResumeTimedTask, nullptr));
}

bool GameEngine::WasAwayTooLong() const {
    constexpr const char* limit = "ReloadAppIfBackgroundedForMs";
    return lastGamePause && Settings::Has(limit) &&
           DateTime::UtcNow() - DateTime(*lastGamePause) > TimeSpan::FromMilliseconds(Settings::Int(limit));
}

void GameEngine::OnAppResumeTimedTaskDone() {
    if (WasAwayTooLong() && !IsAutoReloadBlocked()) return Reload();
    lastGamePause.reset();

    if (!IsRequestReloadOnAppResume() && PrepareToReconnect())
        reconnectToSocketsTask = NewTask(ReconnectDelayMS, {this, &GameEngine::OnReconnectToSocketsTaskTick});
    TellAnalytics(&IAnalyticsSession::ResumeSession);
    if (IsRequestReloadOnAppResume()) Reload();
    else Dispatch<GameEngineEvent>(GameEngineEvent::OnApplicationPauseChange, false);
}

void GameEngine::OnApplicationFocus(bool hasFocus) {
    RootState& state = RootState::Get();
    state.playTimeMilliSeconds = PlayTimeMilliSeconds();
    state.playTime = hasFocus ? std::optional(DateTime::UtcNow()) : std::nullopt;
    TellAnalytics(hasFocus ? &IAnalyticsSession::ResumeSession : &IAnalyticsSession::PauseSession);
    if (hasFocus) DispatchEvent(BaseGameEvent::OnGameFocus);
}

void GameEngine::OnApplicationQuit() { ForceCommitState(); }

void GameEngine::ForceCommitState() {
    if (auto* playerState = FindService<IPlayerStateManager>()) playerState->CommitState(true);
}

void GameEngine::OnDestroy() {
    RootState& state = RootState::Get();
    if (state.root.Get() != this) return; // another root has replaced this one

    Guarded([&] {
        Tween::KillAll();
        RemoveAllListeners();
        DestroyTimedTasks();
        state.orientationCoroutine = {};
        state.targetOrientation = GameOrientation::None;
        StopAllExecutingCoroutines();
        if (auto* events = FindService<IGameEventsManager>()) events->RemoveAllEventsListeners();
        DestroyGameServices();
    });
    if (auto* assets = FindService<IAssetsManager>()) assets->Destroy();
}

void GameEngine::Reload() {
    ChangeOrientation(GameOrientation::Horizontal);
    Scene::Reload();
}

void GameEngine::ShowStorageFullAndReload(Delegate<void()> beforeReload) {
    const Ref<GameEngine> root = RootState::Get().root;
    const Delegate<void()> restart(&*root, [beforeReload] {
        beforeReload();
        if (auto* assets = FindService<IAssetsManager>()) assets->UnloadAllAssetsBundles(true);
        Reload();
    });
    // If another write fails while the popup is open, no second popup opens, but the `beforeReload` of that write is called as well.
    root->onStorageFullAnswered.Add(restart);
    if (root->onStorageFullAnswered.Count() > 1) return;

    auto* ui = FindService<IUIManager>();
    const ModalPopupCallback answer(&*root, [root] { std::exchange(root->onStorageFullAnswered, {})(); });
    if (!ui || !ui->ShowModalPopup(root->ModalPopupAssetIdOrPath(), {.title = GetLocalizedString("DeviceStorageFullTitle"),
                                                                     .content = GetLocalizedString("DeviceStorageFullContent"),
                                                                     .confirmText = GetLocalizedString("RestartGame"),
                                                                     .resultCallback = answer,
                                                                     .staysOnTop = true}))
        answer(ModalPopupResultCode::Close, {});
}

void GameEngine::DestroyEngine() {
    RootState& state = RootState::Get();
    Tween::KillAll();
    StopAllExecutingCoroutines();
    if (const auto runner = std::exchange(state.coroutineRunner, nullptr)) runner->OwnerSceneObject().Destroy();
    if (const auto logger = std::exchange(state.logger, nullptr)) logger->Destroy();
    if (const auto services = state.servicesManager) services->Destroy();
    SetGameServicesManager(nullptr);
    if (const auto storage = std::exchange(state.localPlayerDataManager, nullptr)) storage->Destroy();
}

}
