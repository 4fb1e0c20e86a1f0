#pragma once
#include "engine/core/text/Format.h"
#include "framework/core/config/IGameConfigManager.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameServicesManager.h"
#include "framework/core/state/IPlayerStateManager.h"
#include "framework/core/time/BaseTimeManager.h"

#include <exception>

namespace Com::Velquor {
class DateTime;
enum class Reachability : std::int32_t;
}

namespace Com::Velquor::Pelmont {

class IAnalyticsManager;
class IAssetsManager;
class IAudioManager;
class ICameraManager;
class IGameEventsManager;
class IGameLogger;
class IGateway;
class ILocalizationManager;
class ILocalPlayerDataManager;
class IObjectPoolManager;
class IUIManager;

// The root component, which owns the whole client. It creates the services when it wakes, and reacts when the app is paused, loses focus or
// quits. Through its static members all code gets at services, configuration rows, the player's records, events, time and the log. The game
// derives its root from it.
class GameEngine : public BaseTimeManager {
public:
    enum class GameOrientation { None, Horizontal, Vertical };

    static constexpr const char* AndroidPlatform = "Android";
    static constexpr const char* IOSPlatform = "iOS";
    static constexpr const char* IsSdPerformanceLocalDataKey = "GameEngine.IsSdPerformance";
    static constexpr const char* IsForcedSdPerformanceLocalDataKey = "GameEngine.IsForcedSdPerformance";
    static constexpr const char* SdSwitchCountLocalDataKey = "GameEngine.SdSwitchCount";

    // Services. One that is not registered reads as empty and logs an error: ask HasService when it may be missing.

    template <class T> static Ref<T> GetService() { return HasRegistry() ? registry->GetService<T>() : nullptr; }
    template <class T> static bool HasService() { return registry && registry->HasService<T>(); }
    // Returns the service, or null if there is none. Don't keep the pointer, as the service may be destroyed.
    template <class T> static T* FindService() { return registry ? registry->FindService<T>() : nullptr; }
    template <class T, class Handle> static void RegisterService(const Handle& service) {
        GameServicesManager()->RegisterService<T>(service);
    }

    static Ref<IAudioManager> AudioManager() { return GetService<IAudioManager>(); }
    static Ref<IAssetsManager> AssetsManager() { return GetService<IAssetsManager>(); }
    static Ref<IUIManager> UIManager() { return GetService<IUIManager>(); }
    static Ref<IAnalyticsManager> AnalyticsManager() { return GetService<IAnalyticsManager>(); }
    static Ref<IObjectPoolManager> ObjectPoolManager() { return GetService<IObjectPoolManager>(); }
    static Ref<ITimeManager> TimeManager() { return GetService<ITimeManager>(); }
    static Ref<IGameEventsManager> EventsManager() { return GetService<IGameEventsManager>(); }

    static Ref<ICameraManager> CameraManager();
    static Ptr<IGateway> Gateway();
    static void SetGateway(Ptr<IGateway> gateway);
    static Ptr<IGameServicesManager> GameServicesManager();
    static void SetGameServicesManager(Ptr<IGameServicesManager> manager);
    static Ptr<IGameLogger> GameLogger();
    static void SetGameLogger(Ptr<IGameLogger> logger);
    static Ptr<ILocalPlayerDataManager> LocalPlayerDataManager();
    static void SetLocalPlayerDataManager(Ptr<ILocalPlayerDataManager> manager);
    static Ptr<ILocalizationManager> LocalizationManager();
    static void SetLocalizationManager(Ptr<ILocalizationManager> manager);

    static std::string GetLocalizedString(std::string_view key);

    // Rows of the configuration. `GetVO` returns null without an error if the table has no row with that id. An empty id is an error.

    template <class T> static Ptr<T> GetVO(std::string_view id) {
        const IGameConfigManager* config = HasId(id) ? Require<IGameConfigManager>() : nullptr;
        return config ? config->GetVO<T>(id) : nullptr;
    }
    // Returns a new dictionary with all rows of T's table by id, in the table's order.
    template <class T> static Dictionary<std::string, Ptr<T>> GetAllVOs() {
        return Ask<IGameConfigManager>(&IGameConfigManager::GetAllVOs<T>);
    }
    template <class T> static List<Ptr<T>> GetVOList() { return Ask<IGameConfigManager>(&IGameConfigManager::GetVOList<T>); }
    template <class T> static Ref<T> GetConfigController() { return Ask<IGameConfigManager>(&IGameConfigManager::GetController<T>); }

    // Records (`TO`) and features' states (`StateController`) of the player.

    template <class T> static Ptr<T> GetTO(std::string_view id) { return Ask<IPlayerStateManager>(&IPlayerStateManager::GetTO<T>, id); }
    template <class T> static List<Ptr<T>> GetAllTOs() { return Ask<IPlayerStateManager>(&IPlayerStateManager::GetAllTOs<T>); }
    template <class T> static Ref<T> GetStateController() { return Ask<IPlayerStateManager>(&IPlayerStateManager::GetController<T>); }
    template <class T> static bool HasStateController() {
        return HasService<IPlayerStateManager>() && Ask<IPlayerStateManager>(&IPlayerStateManager::HasController<T>);
    }

    // Events. A listener's method has no parameter, its own event class, or a Ptr to it. It isn't called any more once its owner is gone.

    static void AddEventListener(std::string_view eventType, const GameEventListener& listener,
                                 GameEventListenerPriorityEnum priority = Priority::Normal);
    static void RemoveEventListener(std::string_view eventType, const GameEventListener& listener);
    static void DispatchEvent(const Ptr<IGameEvent>& event);
    static void DispatchEvent(std::string_view eventType, const Ptr<IGameEvent>& event = {});
    // `Dispatch<SpinEvent>(SpinEvent::OnStart, bet)` makes the event and dispatches it.
    template <class Event, class... A> static void Dispatch(A&&... arguments) {
        DispatchEvent(Create<Event>(std::forward<A>(arguments)...));
    }

    // Time. These listeners are called in every frame. To be called after 500 ms, use `TimeManager()->NewTask(500, {this, &View::OnDue})`.

    static void AddOnUpdateListener(const TimeManagerListener& listener,
                                    TimeManagerListenersPriority priority = TimeManagerListenersPriority::Noraml);
    static void AddOnLateUpdateListener(const TimeManagerListener& listener,
                                        TimeManagerListenersPriority priority = TimeManagerListenersPriority::Noraml);
    static void RemoveOnUpdateListener(const TimeManagerListener& listener);
    static void RemoveOnLateUpdateListener(const TimeManagerListener& listener);

    // A routine that is started here goes on while its object is hidden, and ends with its owner or the root.
    static Running ExecuteCoroutine(Routine routine);
    static void StopCoroutineExecution(Running running) { running.Stop(); }
    static void StopAllExecutingCoroutines();

    // The log. With arguments the text is a format, "Won [{0}]". Entries go to the game's logger and to the engine's Log.

    static void LogEntry(std::string_view text);
    static void LogWarning(std::string_view text);
    static void LogError(std::string_view text);
    static void DebugMsg(std::string_view text);
    template <class A, class... B> static void LogEntry(std::string_view format, const A& a, const B&... b) {
        LogEntry(Format(format, a, b...));
    }
    template <class A, class... B> static void LogWarning(std::string_view format, const A& a, const B&... b) {
        LogWarning(Format(format, a, b...));
    }
    template <class A, class... B> static void LogError(std::string_view format, const A& a, const B&... b) {
        LogError(Format(format, a, b...));
    }
    template <class A, class... B> static void DebugMsg(std::string_view format, const A& a, const B&... b) {
        DebugMsg(Format(format, a, b...));
    }
    // Logs the text with the time that has passed since `startTime`, a `ServerTime::Now()`.
    static void LogElapsed(std::string_view text, const DateTime& startTime);
    static void LogError(const std::exception& exception);
    static void LogMissingArgument(std::string_view name, std::string_view explanation = {});

    // The display. The last orientation asked for in a frame is applied at its end.

    static void ChangeOrientation(GameOrientation orientation);
    static GameOrientation CurrentOrientation();
    static bool IsPortrait() { return CurrentOrientation() == GameOrientation::Vertical; }

    // Whether views use simpler variants, for a weak device (SD is "standard definition").
    static bool IsSdPerformance();
    static void SetIsSdPerformance(bool value);
    static bool IsForcedSD();
    static void SetIsForcedSD(bool value);
    static bool IsPossiblyLowEndDevice();
    static void SetIsPossiblyLowEndDevice(bool value);
    static void CalculateIsPossiblyLowEndDevice(int graphicsMemorySize, int screenWidth, const List<std::string>& lowEndModels);

    // The device, and the app that runs on it.

    static const std::string& GameVersion();
    static const std::string& DeviceModel();
    static const std::string& ProcessorType();
    static const std::string& CurrentPlatform();
    static bool IsAndroid() { return CurrentPlatform() == AndroidPlatform; }
    static bool IsIOS() { return CurrentPlatform() == IOSPlatform; }
    static bool IsSupportArchitecture();
    static const std::string& DeviceId();
    static Reachability InternetReachability();
    static float CurrentFPS();
    static bool IsMainThread();
    // How long the app has had the focus since its process began, over all reloads.
    static std::int64_t PlayTimeMilliSeconds();
    static bool IsRequestReloadOnAppResume();
    static void SetIsRequestReloadOnAppResume(bool value);

    // Starts the whole client again at the end of this frame; legal inside any callback.
    static void Reload();
    // Tells the player that a file could not be written. When he answers, it calls `beforeReload` and reloads.
    static void ShowStorageFullAndReload(Delegate<void()> beforeReload = {});
    static void DestroyEngine();

protected:
    // The steps of the start-up, in the order in which they are called.

    void OnWake() override;
    void Init() override;
    // Creates the log and passes it to `SetGameLogger`.
    virtual void SetupLogger() = 0;
    // Creates the analytics manager, and registers it as a service.
    virtual Ptr<IAnalyticsManager> CreateAnalyticsManager() = 0;
    virtual std::string CdnBaseURL() const = 0;
    virtual Ptr<IAssetsManager> CreateAssetsManager();
    virtual void CreatePoolManager();
    virtual void CreateCameraManager();
    virtual void OnEngineCoreReady() {}
    // An override must call OnEnvironmentInitialized, at once or later.
    virtual void SetUpEnvironment() = 0;
    virtual void OnEnvironmentInitialized(bool /*isSuccess*/) {}

    // Restores `IsSdPerformance`, which makes views simpler on a weak device, from the last run of the game. Call it in
    // `OnEngineCoreReady`, before the first of these views is made.
    static void RestoreIsSdPerformance();

    virtual int SwitchToSDThreshold() const { return 2; }
    virtual int SwitchToHDThreshold() const { return 5; }
    virtual int ForceSDThreshold() const { return 3; }
    // The popup that the framework's own messages use.
    virtual std::string ModalPopupAssetIdOrPath() const { return "ModalPopups/ModalCanvas"; }

    // Called by the application. An override must call the version of its base, too.

    virtual void OnApplicationPause(bool isPaused);
    virtual void OnApplicationFocus(bool hasFocus);
    virtual void OnApplicationQuit();
    virtual void ForceCommitState();
    void OnDestroy() override;

    // The game overrides the following functions for its own features.

    virtual void DisconnectSockets() {}
    // True if the game must not reload itself after a long pause, for example because a link still waits to be opened.
    virtual bool IsAutoReloadBlocked() { return false; }
    // Called after a resume. True if there are sockets to connect again: ReconnectSockets is then called a second later.
    virtual bool PrepareToReconnect() { return false; }
    virtual void ReconnectSockets() {}
    // Called when the root is destroyed: after its listeners and routines are gone, and before the assets service is.
    virtual void DestroyGameServices() {}

private:
    static bool HasRegistry();
    static bool HasId(std::string_view id);
    template <class T> static T* Require() {
        T* service = FindService<T>();
        return service ? service : GetService<T>().Get();
    }
    template <class T, class R, class... P, class... A> static R Ask(R (T::*question)(P...) const, const A&... arguments) {
        const T* service = Require<T>();
        return service ? (service->*question)(arguments...) : R();
    }

    void SetupEngineCore();
    void GetUniqueId();
    void DestroyTimedTasks();
    void OnAppResumeTimedTaskDone();
    bool WasAwayTooLong() const;
    void OnReconnectToSocketsTaskTick() { ReconnectSockets(); }
    void OnLowAvgFpsEvent();
    void OnHighAvgFpsEvent();
    Routine ChangeOrientationAtEndOfFrame();

    // What `GameServicesManager()` returns.
    static inline IGameServicesManager* registry = nullptr;

    int lowFpsAlertsCount = 0;
    int highFpsAlertsCount = 0;
    Ptr<ITimedTask> reconnectToSocketsTask;
    Ptr<ITimedTask> appResumeTimedTask;
    std::optional<std::int64_t> lastGamePause; // in ticks of the wall clock
    Listeners<> onStorageFullAnswered;

    FIELDS(GameEngine, BaseTimeManager)
};

}
