/*
 * Starts the game's services in steps and answers static questions about the player, the game mode
 * and the servers. `OnEngineCoreReady` registers services such as the managers of UI and modules,
 * and `SetUpEnvironment` begins to load the environment. Only when `OnEnvironmentInitialized` is
 * told of success does it create the gateway and load the start module. The environment, mode and
 * server addresses lie in `kept`, outside the engine object, while player data is read from the
 * player state service at each call. App events such as pause and quit go to the hooks that
 * services have declared.
 */
#include "game/CorvaneEngine.h"
#include "engine/core/FrameLoop.h"
#include "engine/platform/Device.h"
#include "framework/core/config/Settings.h"
#include "framework/core/logging/BaseLogger.h"
#include "framework/core/performance/BasePerformanceManager.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/core/storage/BaseLocalPlayerDataManager.h"
#include "framework/services/assets/BaseAssetsManager.h"
#include "framework/services/gateway/GameLaunches.h"
#include "framework/ui/loading/BaseLoadingScreenManager.h"
#include "framework/ui/screens/BaseUIManager.h"
#include "game/ApplicationHooks.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/socket/CompetitiveSocketManager.h"
#include "game/data/AssetsManifest.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/data/gateway/BackendGateway.h"
#include "game/data/gateway/IPlayerIdentity.h"
#include "game/data/localization/LocalizationManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/deeplinks/DeeplinkListener.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(CorvaneEngine)

namespace {

// What static functions such as `GameMode` return. It isn't kept in the CorvaneEngine object, as a restart of the game replaces that.
struct Kept {
    // Null until `SetUpEnvironment` creates it, so `Environment` can return null before that.
    Ptr<EnvironmentConfig> environmentConfig;
    GameMode gameMode = GameMode::None;
    std::string socketsServer, chatServer, raidServer;
};
// Never deleted, so code that runs while the program's static objects are destroyed can still read
// it.
auto& kept = *new Kept;

// `Restore` overwrites the contents behind the reference: afterwards there is no environment, the
// mode is None and the server addresses are empty.
struct Forgetting final : FrameSystem {
    Forgetting() : FrameSystem(FramePhase::Cleanup) {}
    void Restore() override { kept = {}; }
} forgetting;

// Tells the gateway and the settings who is playing, as both exist before the player does.
class CurrentPlayer final : public Object, public IPlayerIdentity, public ISettingsPlayer {
public:
    // There is nothing to release, as the object has no state of its own: each answer is fetched
    // from CorvaneEngine when it is asked for.
    void Destroy() override {}

    std::string PlayerId() const override { return CorvaneEngine::PlayerId(); }
    std::int64_t PlayerSecret() const override { return CorvaneEngine::PlayerSecret(); }
    bool IsInvitational() const override { return CorvaneEngine::IsInvitational(); }
    bool IsHighRoller() const override { return CorvaneEngine::IsHighRoller(); }
    bool HasInvitationalNumber() const override {
        const auto stats = CorvaneEngine::PlayerStats();
        return stats && !stats->PlayerStatsTO()->InvitationalNumber.empty();
    }
    // Empty while the player's data isn't there and also for a player without a VIP tier.
    std::string VIPSupportURL() const override {
        const auto stats = CorvaneEngine::PlayerStats();
        return stats && stats->VipTier() ? stats->VipTier()->SupportURL : "";
    }
};

// Finds the manager by its concrete class, so `OnEngineCoreReady` must have registered it under
// that class before the environment is set up.
Ref<CorvaneGameModulesManger> Modules() { return GameEngine::GetService<CorvaneGameModulesManger>(); }

}

Ref<SettingsConfigController> CorvaneEngine::SettingsConfigController() {
    // Inside this class the plain name means the static method, so the type needs its namespace in
    // front. The same goes for other types below that are written with `Corvane::`.
    return HasSettingsConfigController() ? GetConfigController<Corvane::SettingsConfigController>() : nullptr;
}

Ref<CorvaneAnalyticsManager> CorvaneEngine::CorvaneAnalyticsManager() {
    // The service is registered by its interface. The cast gives null if there is no service or if
    // it is of another class.
    return dynamic_cast<Corvane::CorvaneAnalyticsManager*>(FindService<IAnalyticsManager>());
}

Ref<PlayerStatsStateController> CorvaneEngine::PlayerStats() {
    const auto* state = FindService<IPlayerStateManager>();
    // The cast isn't checked at run time. It relies on the controller stored under this type's key
    // being of that type.
    return state ? static_cast<PlayerStatsStateController*>(state->FindController(KeyOfType<PlayerStatsStateController>())) : nullptr;
}

Ptr<EnvironmentConfig> CorvaneEngine::Environment() { return kept.environmentConfig; }

std::string CorvaneEngine::PlayerId() { return PlayerStats() ? PlayerStats()->PlayerId() : ""; }
std::string CorvaneEngine::Callsign() { return PlayerStats() ? PlayerStats()->CallSign() : ""; }
std::string CorvaneEngine::PlayerEmail() { return PlayerStats() ? PlayerStats()->PlayerEmail() : ""; }
std::int64_t CorvaneEngine::PlayerSecret() { return PlayerStats() ? PlayerStats()->PlayerSecret() : IPlayerIdentity::NoSecret; }

GameMode CorvaneEngine::GameMode() { return kept.gameMode; }
void CorvaneEngine::SetGameMode(Corvane::GameMode mode) { kept.gameMode = mode; }

std::string CorvaneEngine::ActiveSocketsServer() { return kept.socketsServer; }
void CorvaneEngine::SetActiveSocketsServer(std::string_view url) { kept.socketsServer = url; }
std::string CorvaneEngine::ActiveChatServer() { return kept.chatServer; }
void CorvaneEngine::SetActiveChatServer(std::string_view url) { kept.chatServer = url; }
std::string CorvaneEngine::ActiveRaidServer() { return kept.raidServer; }
void CorvaneEngine::SetActiveRaidServer(std::string_view url) { kept.raidServer = url; }

std::string CorvaneEngine::NodeManagerQueryString() {
    // Player 42 with secret 7 and configuration "3" gives "?pid=42&secret=7&config=3". Before the
    // player's data is loaded, the id is empty and the secret is -1.
    return Format("?pid={0}&secret={1}&config={2}", PlayerId(), PlayerSecret(), GameConfigVersion());
}

std::string CorvaneEngine::GameConfigVersion() { return Settings::TextOr("ConfigVersion", ""); }
std::string CorvaneEngine::LocalizationVersion() { return LocalizationManager() ? LocalizationManager()->Version() : ""; }

std::string CorvaneEngine::UpdateGameLink() {
    return IsAndroid() ? GameSettings().UpdateGameLinkAndroid() : GameSettings().UpdateGameLinkIos();
}

// A loaded setting takes precedence over the framework's value. The `GameEngine::` in front is
// essential here and in the next two methods: without it, the method would call itself.
int CorvaneEngine::SwitchToSDThreshold() const { return Settings::IntOr("SwitchToSDThreshold", GameEngine::SwitchToSDThreshold()); }
int CorvaneEngine::SwitchToHDThreshold() const { return Settings::IntOr("SwitchToHDThreshold", GameEngine::SwitchToHDThreshold()); }
int CorvaneEngine::ForceSDThreshold() const { return Settings::IntOr("ForceSDThreshold", GameEngine::ForceSDThreshold()); }
std::string CorvaneEngine::ModalPopupAssetIdOrPath() const { return Corvane::AssetsManifest::ModalPopupAssetIdOrPath(); }

void CorvaneEngine::SetupLogger() {
    // The logger gets a delegate instead of the id, as the player may not be known yet when it is
    // created.
    const auto logger = Create<BaseLogger>("", Delegate<std::string()>(this, &CorvaneEngine::GetPlayerId));
    SetGameLogger(logger);
    if (const std::string& service = AppBuildSettings::Get().LocationService; !service.empty()) logger->QueryLocation(service);
}

Ptr<IAnalyticsManager> CorvaneEngine::CreateAnalyticsManager() { return Corvane::CorvaneAnalyticsManager::CreateAndRegister(); }

// Empty while there is no environment. An assets manager created that early gets its address
// later, from `OnEnvironmentInitialized`.
std::string CorvaneEngine::CdnBaseURL() const { return Environment() ? Environment()->ActiveCDNUrl() : ""; }

Ptr<IAssetsManager> CorvaneEngine::CreateAssetsManager() {
    using Names = Corvane::AssetsManifest;
    return Create<BaseAssetsManager>(CdnBaseURL(), Names::ResourceAssetBundlesRootFolder, Names::DefaultAssetsManifestPath,
                                     Names::PersistentAssetsManifestFilePath());
}

void CorvaneEngine::OnEngineCoreReady() {
    GameTimeLogger::Start("CorvaneEngine.OnEngineCoreReady Start");
    Device::SetNeverSleep(true);
    SetGameMode(Corvane::GameMode::Standard);
    // One object serves both interfaces, so gateway and settings get the same answers about the
    // player.
    const auto player = Create<CurrentPlayer>();
    RegisterService<IPlayerIdentity>(player);
    RegisterService<ISettingsPlayer>(player);
    DeeplinkListener::Register();
    if (const auto analytics = CorvaneAnalyticsManager()) analytics->AppendAdjustManager();

    const auto performance = Create<BasePerformanceManager>();
    performance->TrackFPS({}, Clock::FramesPerSecond);
    performance->CountRemoteServiceCalls();
    RegisterService<IPerformanceManager>(performance);

    // Takes the function and not its result, as the player's id is still empty at this point. The
    // log entry further down needs this manager, so it must be set before that.
    SetLocalPlayerDataManager(Create<BaseLocalPlayerDataManager>(&CorvaneEngine::PlayerId));
    RegisterService<ILocalPlayerDataManager>(LocalPlayerDataManager());

    const auto texts = Create<Corvane::LocalizationManager>();
    SetLocalizationManager(texts);
    RegisterService<ILocalizationManager>(texts);
    RegisterService<Corvane::LocalizationManager>(texts);
    texts->InitLocally(Corvane::AssetsManifest::LocalizationBundledFolder, Corvane::AssetsManifest::LocalizationPersistentFolder());

    RestoreIsSdPerformance();
    LogEntry("Internet Reachability [{0}] Version Session Count [{1}] Detected [{2}] device ProcessorType [{3}]",
             NameOf(InternetReachability()), LocalPlayerDataManager()->GetVersionNumberOfSessions(), DeviceModel(), ProcessorType());

    RegisterService<IUIManager>(Create<BaseUIManager>());
    RegisterService<ILoadingScreenManager>(Create<BaseLoadingScreenManager>());
    // The same object is registered under three types: the framework's interface, the concrete
    // class that `Modules` asks for, and the one that tells where the player is.
    const auto modules = Create<CorvaneGameModulesManger>();
    RegisterService<IGameModulesManager>(modules);
    RegisterService<CorvaneGameModulesManger>(modules);
    RegisterService<IWhereabouts>(modules);
    GameTimeLogger::LogTime("CorvaneEngine.OnEngineCoreReady End");
}

void CorvaneEngine::SetUpEnvironment() {
    GameTimeLogger::LogTime("CorvaneEngine.SetUpEnvironment");
    Modules()->OnGameEngineInitializing();
    // Stored before `Init` is called, because the callback reads it through `Environment`.
    kept.environmentConfig = Create<EnvironmentConfig>();
    Environment()->Init({this, &CorvaneEngine::OnEnvironmentInitialized});
}

void CorvaneEngine::OnEnvironmentInitialized(bool isSuccess) {
    GameTimeLogger::LogTime("CorvaneEngine.OnEnvironmentInitialized");
    // After a failure the start stops here with a popup: no gateway is registered and no module is
    // loaded.
    if (!isSuccess)
        return BackendGatewayErrorHandler::ShowServiceErrorPopup(
            nullptr, "CorvaneEngine.OnEnvironmentInitialized failed to init, in most cases this is due to bad connection.");

    const Ptr<EnvironmentConfig> environment = Environment();
    // The path is appended as it is, without a slash in between.
    GameLogger()->SetLoggingGateway(environment->LoggerGateway() + "clientLogger/log", environment->AllowDetailedLogToServer(),
                                    environment->MaxLogToServerErrorCount());
    GameLogger()->SetBackendLoggingFilter({"material gametile_material doesn't have _stencil"});
    AssetsManager()->UpdateCdnUrl(environment->ActiveCDNUrl());
    GameLaunches::Begin();
    // The gateway must be set and registered before the start module is loaded, so that the module
    // can find it.
    SetGateway(Create<BackendGateway>(environment->ActiveGateway()));
    RegisterService<IGateway>(Gateway());
    Modules()->LoadStartModule();
}

// Needs the environment, so it may only be called after `SetUpEnvironment`.
void CorvaneEngine::OnPlayerDataReady() { AssetsManager()->UpdateCdnUrl(Environment()->ActiveCDNUrl()); }

void CorvaneEngine::DisconnectSockets() { BaseApplicationHooks::RunAll(ApplicationMoment::Pause); }
bool CorvaneEngine::IsAutoReloadBlocked() { return BaseApplicationHooks::IsReloadBlocked(); }
void CorvaneEngine::ReconnectSockets() { BaseApplicationHooks::RunAll(ApplicationMoment::Reconnect); }
void CorvaneEngine::DestroyGameServices() { BaseApplicationHooks::RunAll(ApplicationMoment::ShutDown); }

// The resume hooks run whatever the result is. The service is looked up after them, so a change
// that a hook makes to it counts.
bool CorvaneEngine::PrepareToReconnect() {
    BaseApplicationHooks::RunAll(ApplicationMoment::Resume);
    return HasService<CompetitiveSocketManager>();
}

void CorvaneEngine::OnApplicationQuit() {
    // The quit hooks are promised to run before the player's state is saved for the last time, so
    // they come before the base version.
    BaseApplicationHooks::RunAll(ApplicationMoment::Quit);
    GameEngine::OnApplicationQuit();
}

}
