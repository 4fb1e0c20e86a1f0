#include "game/data/environment/EnvironmentConfig.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/Json.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "engine/net/Http.h"
#include "game/CorvaneEngine.h"

namespace Com::Velquor::Corvane {

namespace {

// What the app knows, without a download, about one of the backends that it can use, such as the public one or a test server.
struct Known {
    const char *name = "", *gateway = "", *cdn = "", *adjustToken = "";
    std::int64_t appleId = 0;
};

constexpr Known Environments[] = {
    {EnvironmentConfig::ENV_LOCAL, "http://127.0.0.1:8080/gateway/", "https://cdn.dev1.corvane.example/", "d1v0cw7k3m2q", 9000000001},
    {EnvironmentConfig::ENV_DEV1, "https://gateway.dev1.corvane.example/", "https://cdn.dev1.corvane.example/", "d1v0cw7k3m2q", 9000000001},
    {EnvironmentConfig::ENV_DEV2, "https://gateway.dev2.corvane.example/", "https://cdn.dev2.corvane.example/", "d2x5hn8r4t6b", 9000000001},
    {EnvironmentConfig::ENV_QA1, "https://gateway.qa1.corvane.example/", "", "qa1f9jp3s7zu", 9000000002},
    {EnvironmentConfig::ENV_STAGE, "", "", "", 9000000003},
    {EnvironmentConfig::ENV_PROD, "https://gateway.corvane.example/", "", "pr4g8ye2l5na", 9000000003}};

Known Lookup(std::string_view name = EnvironmentConfig::ActiveEnvironment()) {
    for (const Known& known : Environments)
        if (Text::EqualsIgnoreCase(name, known.name)) return known;
    return {};
}

bool enableDetailedSlotsLogs = true;

// The time-out for the environment's file. It is short, as the game has a built-in copy for the case that the download fails.
constexpr double SecondsPerDownload = 10;

// The address of the environment's file. A random number in it makes sure that the file doesn't come from a cache.
std::string DownloadAddress() {
    return Format("{0}?d={1}", EnvironmentConfig::CurrentEnvironmentConfigURL(), Random::Shared().Range(0, INT32_MAX));
}

}

AppBuildSettings& AppBuildSettings::Get() {
    static auto& settings = *new AppBuildSettings;
    return settings;
}

std::string EnvironmentConfigSerializer::EnvirnomentString() const {
    return Format("Version[{0}] Gateway[{1}] Cdn[{2}]", Version, Gateway, Text::Join(Cdn, ", "));
}

bool EnvironmentConfig::IsLocal(std::string_view name) { return Text::EqualsIgnoreCase(name, ENV_LOCAL); }
bool EnvironmentConfig::IsDev(std::string_view name) { return Text::EqualsIgnoreCase(name, ENV_DEV1); }
bool EnvironmentConfig::IsDev2(std::string_view name) { return Text::EqualsIgnoreCase(name, ENV_DEV2); }
bool EnvironmentConfig::IsQA(std::string_view name) { return Text::EqualsIgnoreCase(name, ENV_QA1); }
bool EnvironmentConfig::IsProd(std::string_view name) { return Text::EqualsIgnoreCase(name, ENV_PROD); }

bool EnvironmentConfig::EnableDetailedSlotsLogs() { return !IsProd() && enableDetailedSlotsLogs; }

void EnvironmentConfig::SetEnableDetailedSlotsLogs(bool value) {
    if (!IsProd()) enableDetailedSlotsLogs = value;
}

std::string EnvironmentConfig::EnvironmentConfigFilePath() { return "Environment/" + GameEngine::GameVersion() + ".json"; }

std::string EnvironmentConfig::GetEnvironmentConfigURLForEnvironment(std::string_view name) {
    const std::string base = IsProd(name) ? AppBuildSettings::Get().ProdDescriptionBase
                             : IsQA(name) ? "https://cdn.qa1.corvane.example/"
                                          : "";
    return base + EnvironmentConfigFilePath();
}

std::string EnvironmentConfig::GetGatewayFromEnvironment(std::string_view name) { return Lookup(name).gateway; }
std::string EnvironmentConfig::AmplitudeKey() { return IsProd() ? "c0a7e5d1f3b24968c0a7e5d1f3b24968" : "de7e10b3d5f74c21de7e10b3d5f74c21"; }
std::string EnvironmentConfig::RudderSDKKey() { return IsProd() ? "CorvaneProductionEvents0001" : "CorvaneDevelopmentEvents001"; }
std::string EnvironmentConfig::RudderSDKEndPoint() { return "https://events.corvane.example/"; }
std::string EnvironmentConfig::AdjustSdkToken() { return Lookup().adjustToken; }
std::int64_t EnvironmentConfig::AppleId() { return Lookup().appleId; }

void EnvironmentConfig::AskAhead() {
    if (!IsDevOrLocal()) Http::GetAhead(DownloadAddress(), SecondsPerDownload);
}

void EnvironmentConfig::Init(Delegate<void(bool)> onResult, int retries) {
    initCallback = std::move(onResult);
    if (!IsDevOrLocal()) {
        GameEngine::ExecuteCoroutine(LoadEnvironmentFromCDN(retries));
        return;
    }
    description = Create<EnvironmentConfigSerializer>();
    *description = {.Version = GameEngine::GameVersion(),
                    .Gateway = Lookup().gateway,
                    .Cdn = {Lookup().cdn},
                    .AllowDetailedLogToServer = true,
                    .MaxLogToServerErrorCount = 100};
    GameEngine::LogEntry("Detected [{0}] environment, skipping LoadEnvironmentFromCDN operation and using {1}", ActiveEnvironment(),
                         description->EnvirnomentString());
    InvokeInitCallback(true);
}

Routine EnvironmentConfig::LoadEnvironmentFromCDN(int retries) {
    const std::string address = CurrentEnvironmentConfigURL();
    for (int currentRetry = 1;; ++currentRetry) {
        GameEngine::LogEntry("Downloading environment config from [{0}]", address);
        Answer<HttpResponse> download;
        if (!Http::TakeAhead(download)) Http::Get(DownloadAddress(), download, SecondsPerDownload);
        co_await download;
        if (download.value.IsSuccessful()) co_return ParseEnvironmentConfig(download.value.url, download.value.body);

        GameEngine::LogError("Error downloading environment config [{0}]\n{1}", address, download.value.error);
        if (currentRetry >= retries) break;
        GameEngine::LogEntry("Retrying environment config download from [{0}] retry#[{1}]", address, currentRetry + 1);
    }

    GameEngine::LogWarning("Failed to download CDN environment config, attempting local cache");
    const std::string packed = CookedContent::StreamingFolder() + "/" + EnvironmentConfigFilePath();
    if (const auto text = Files::Read(packed)) co_return ParseEnvironmentConfig(packed, *text);
    GameEngine::LogError("Failed to download local environment config");
    InvokeInitCallback(false);
}

void EnvironmentConfig::ParseEnvironmentConfig(const std::string& source, const std::string& text) {
    Ptr<EnvironmentConfigSerializer> parsed;
    std::string fault;
    try {
        parsed = FromJson<EnvironmentConfigSerializer>(text);
    } catch (const JsonError& error) {
        fault = Format("\n{0}", error.what());
    }
    if (!parsed || !parsed->IsValid()) {
        GameEngine::LogError("Download success but encountered and error serializing environment config from [{0}]{1}", source, fault);
        return InvokeInitCallback(false);
    }
    description = parsed;
    GameEngine::LogEntry("Environment config download and serialization completed {0}", description->EnvirnomentString());
    InvokeInitCallback(true);
}

std::string EnvironmentConfig::ActiveCDNUrl() const {
    if (!description) return {};
    const std::string playerId = CorvaneEngine::PlayerId();
    return description->Cdn[playerId.empty() ? 0 : CdnNumberOf(playerId) % description->Cdn.Count()];
}

bool EnvironmentConfig::IsOnCdn(std::string_view address) const {
    return description && description->Cdn.Any([&](const std::string& cdn) { return !cdn.empty() && address.starts_with(cdn); });
}

// Returns the number that decides which CDN a player uses. It is a hash of his id, so that he always gets the same one.
std::uint32_t EnvironmentConfig::CdnNumberOf(std::string_view playerId) {
    std::uint32_t halves[] = {5381, 5381}, position = 0;
    const auto add = [&](std::uint32_t unit) {
        std::uint32_t& half = halves[position++ % 2];
        half = half * 33 ^ unit;
    };
    for (const char32_t letter : Text::Decode(playerId.substr(0, playerId.find('\0')))) {
        if (letter < 0x10000) {
            add(letter);
        } else {
            add(0xD800 + ((letter - 0x10000) >> 10));
            add(0xDC00 + (letter & 0x3FF));
        }
    }
    const std::uint32_t hash = halves[0] + halves[1] * 1566083941u;
    return static_cast<std::int32_t>(hash) < 0 ? 0 - hash : hash;
}

}
