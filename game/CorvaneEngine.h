#pragma once
#include "framework/core/GameEngine.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor::Corvane {

class CorvaneAnalyticsManager;
class EnvironmentConfig;
class PlayerStatsStateController;
class SettingsConfigController;

// The root of the game. It adds the game's services to those of the framework, connects to the backend and starts the first module. Its
// static members tell who is playing, in which game mode and with which servers.
class CorvaneEngine : public GameEngine {
public:
    static constexpr const char* SceneName = "Game";

    // These three return null, without an error, while the object doesn't exist.
    static Ref<Corvane::SettingsConfigController> SettingsConfigController();
    static Ref<Corvane::CorvaneAnalyticsManager> CorvaneAnalyticsManager();
    static Ref<PlayerStatsStateController> PlayerStats();
    static bool HasSettingsConfigController() { return HasService<IGameConfigManager>(); }
    static Ptr<EnvironmentConfig> Environment();

    // Data of the player who is signed in. Before it is loaded, the texts are empty and the secret is -1.
    static std::string PlayerId();
    static std::string Callsign();
    static std::string PlayerEmail();
    static std::int64_t PlayerSecret();

    static Corvane::GameMode GameMode();
    static void SetGameMode(Corvane::GameMode mode);
    static bool IsStandard() { return GameMode() == Corvane::GameMode::Standard; }
    static bool IsInvitational() { return GameMode() == Corvane::GameMode::Invitational; }
    static bool IsHighRoller() { return GameMode() == Corvane::GameMode::HighRoller; }
    static void SetIsHighRoller(bool value) { SetGameMode(value ? Corvane::GameMode::HighRoller : Corvane::GameMode::Standard); }

    static std::string ActiveSocketsServer();
    static void SetActiveSocketsServer(std::string_view url);
    static std::string ActiveChatServer();
    static void SetActiveChatServer(std::string_view url);
    static std::string ActiveRaidServer();
    static void SetActiveRaidServer(std::string_view url);
    static std::string ActiveSocketsServerUrl() { return ActiveSocketsServer(); }
    static std::string ActiveChatServerUrl() { return ActiveChatServer(); }
    static std::string ActiveRaidServerUrl() { return ActiveRaidServer(); }
    // Contains the player's secret: never log it.
    static std::string NodeManagerQueryString();
    static std::string ChatManagerQueryString() { return NodeManagerQueryString(); }

    // The versions of the configuration and of the texts. They are empty until these are loaded.
    static std::string GameConfigVersion();
    static std::string LocalizationVersion();
    static std::string UpdateGameLink();

    // Call this when the player is known: his id selects the CDN that the assets service uses from then on.
    static void OnPlayerDataReady();

protected:
    void SetupLogger() override;
    Ptr<IAnalyticsManager> CreateAnalyticsManager() override;
    std::string CdnBaseURL() const override;
    Ptr<IAssetsManager> CreateAssetsManager() override;
    void OnEngineCoreReady() override;
    void SetUpEnvironment() override;
    void OnEnvironmentInitialized(bool isSuccess) override;

    int SwitchToSDThreshold() const override;
    int SwitchToHDThreshold() const override;
    int ForceSDThreshold() const override;
    std::string ModalPopupAssetIdOrPath() const override;

    // These run the features' ApplicationHooks.
    void DisconnectSockets() override;
    bool IsAutoReloadBlocked() override;
    bool PrepareToReconnect() override;
    void ReconnectSockets() override;
    void OnApplicationQuit() override;
    void DestroyGameServices() override;

private:
    std::string GetPlayerId() { return PlayerId(); }

    FIELDS(CorvaneEngine, GameEngine)
};

}
