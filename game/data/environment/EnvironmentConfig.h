#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct BuildInfo {
    static constexpr const char* buildVersion = "9.6.0";
    static constexpr const char* buildNumber = "570";
    static constexpr const char* buildEnv = "release/V_9_6_0";
};

// For which environment the app was built. The command line and tests may change this before the game starts.
struct AppBuildSettings {
    static AppBuildSettings& Get();

    std::string ActiveEnvironment = "PROD";
    std::string ProdDescriptionBase = "http://127.0.0.1:8080/"; // from where a PROD build loads the backend's addresses
    std::string LocationService;                                // the address of a service that tells the device's country; may be empty
};

// The addresses of the backend. Each ends with "/".
struct EnvironmentConfigSerializer {
    bool IsValid() const { return !Version.empty() && !Gateway.empty() && !Cdn.IsEmpty(); }
    std::string EnvirnomentString() const;

    std::string Version, Gateway;
    List<std::string> Cdn;
    std::string LoggerGateway;
    bool AllowDetailedLogToServer = false;
    int MaxLogToServerErrorCount = 0;

    FIELDS(EnvironmentConfigSerializer, void, Version, Gateway, Cdn, LoggerGateway, AllowDetailedLogToServer, MaxLogToServerErrorCount)
};

// Loads the `description` of the environment for which the app was built: the addresses of its backend. Also has the keys for other
// services.
class EnvironmentConfig : public Object {
public:
    static constexpr const char* ENV_LOCAL = "LOCAL";
    static constexpr const char* ENV_DEV1 = "DEV1";
    static constexpr const char* ENV_DEV2 = "DEV2";
    static constexpr const char* ENV_QA1 = "QA1";
    static constexpr const char* ENV_STAGE = "STAGE";
    static constexpr const char* ENV_PROD = "PROD";

    static const std::string& ActiveEnvironment() { return AppBuildSettings::Get().ActiveEnvironment; }
    static bool IsLocal(std::string_view name = ActiveEnvironment());
    static bool IsDev(std::string_view name = ActiveEnvironment());
    static bool IsDev2(std::string_view name = ActiveEnvironment());
    static bool IsQA(std::string_view name = ActiveEnvironment());
    static bool IsProd(std::string_view name = ActiveEnvironment());
    static bool IsDevOrLocal(std::string_view name = ActiveEnvironment()) { return IsDev(name) || IsLocal(name) || IsDev2(name); }
    static bool IsProdOrQA(std::string_view name = ActiveEnvironment()) { return IsProd(name) || IsQA(name); }

    // Whether spins are logged in detail. Always false in production.
    static bool EnableDetailedSlotsLogs();
    static void SetEnableDetailedSlotsLogs(bool value);

    static std::string EnvironmentConfigFilePath();
    static std::string GetEnvironmentConfigURLForEnvironment(std::string_view name);
    static std::string CurrentEnvironmentConfigURL() { return GetEnvironmentConfigURLForEnvironment(ActiveEnvironment()); }
    static std::string GetGatewayFromEnvironment(std::string_view name);
    static std::string AmplitudeKey();
    static std::string RudderSDKKey();
    static std::string RudderSDKEndPoint();
    static std::string AdjustSdkToken();
    static std::int64_t AppleId();

    // Starts to download the backend's addresses before the game needs them, for instance while the splash screen is shown. The next `Init`
    // uses the result.
    static void AskAhead();

    // Finds out the backend's addresses, and then calls `onResult` once. A developer's environment has fixed ones. For any other they are
    // downloaded, in at most `retries` attempts; if all fail, those built into the app are used.
    void Init(Delegate<void(bool isSuccess)> onResult, int retries = 3);

    // The backend's addresses are empty until the description of the environment is loaded.
    std::string ActiveGateway() const { return description ? description->Gateway : ""; }
    std::string LoggerGateway() const {
        return description && !description->LoggerGateway.empty() ? description->LoggerGateway : ActiveGateway();
    }
    bool AllowDetailedLogToServer() const { return description && description->AllowDetailedLogToServer; }
    int MaxLogToServerErrorCount() const { return description ? description->MaxLogToServerErrorCount : 5; }
    // The address of the CDN for this player. It is chosen by his id, so it stays the same while the list of CDNs doesn't change.
    std::string ActiveCDNUrl() const;
    bool IsOnCdn(std::string_view address) const;
    static std::uint32_t CdnNumberOf(std::string_view playerId);

private:
    Routine LoadEnvironmentFromCDN(int retries);
    void ParseEnvironmentConfig(const std::string& source, const std::string& text);
    void InvokeInitCallback(bool isSuccess) { std::exchange(initCallback, {})(isSuccess); }

    Delegate<void(bool)> initCallback;
    Ptr<EnvironmentConfigSerializer> description;
};

}
