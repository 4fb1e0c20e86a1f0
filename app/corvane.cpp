#include "backend/BackendCore.h"
#include "engine/assets/CookedContent.h"
#include "engine/net/InProcess.h"
#include "engine/platform/Application.h"
#include "engine/platform/Device.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/lobby/popups/ScriptedLobby.h"

using namespace Com::Velquor;

namespace {

// Starts a backend within this process and returns its address. If `isStepped`, the date and time advance with the frames: a script that
// plays an hour of the game within a minute then also sees an hour pass.
std::string StartBuiltInBackend(bool isStepped) {
    if (isStepped) WallClock::Advance({});
    constexpr const char* host = "backend.test";
    static auto& core = *new Ptr(Create<Server::BackendCore>(
        Server::BackendOptions{.authority = host, .dataFolder = Device::DataFolder(), .cookedFolder = CookedContent::Folder()}));
    InProcess::Mount(host, core);
    return core->RootUrl();
}

void ChooseBackend(const ApplicationOptions& options) {
    if (options.backend.empty()) return;
    std::string address = options.backend == "built-in" ? StartBuiltInBackend(options.isOffScreen && !options.isRealTime) : options.backend;
    if (!address.ends_with('/')) address += '/';
    Corvane::AppBuildSettings::Get().ProdDescriptionBase = address;
    Corvane::AppBuildSettings::Get().LocationService = address + "location";
}

void Prepare(const ApplicationOptions& options) {
    ChooseBackend(options);
    Corvane::EnvironmentConfig::AskAhead();
    Corvane::PrepareLobbyForScripts(!options.script.empty());
}

}

int main(int argumentCount, char** arguments) {
    return Application::Main(argumentCount, arguments, {.title = "Corvane", .scene = "Splash", .prepare = Prepare});
}
