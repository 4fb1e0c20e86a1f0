#include "backend/BackendCore.h"
#include "backend/server/HttpServer.h"
#include "benchmarks/support/PhoneLine.h"
#include "benchmarks/support/SlowDisk.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/files/Aside.h"
#include "engine/platform/Device.h"
#include "engine/platform/Window.h"
#include "engine/render/Renderer.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/lobby/popups/ScriptedLobby.h"
#include "tests/support/GameTest.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <cstdio>

namespace Com::Velquor::Corvane {
namespace {

using namespace std::chrono_literals;
using Time = std::chrono::steady_clock;

double SecondsSince(Time::time_point start) { return std::chrono::duration<double>(Time::now() - start).count(); }

// A new player whose phone has a slow line and a slow disk, in real time. Other programs that keep the processor busy hold up his frames.
class Newcomer : public EngineTest {
public:
    Newcomer() {
        Device::SetDataFolder(TemporaryFolder() + "/client");
        AsideThreads::areFree = true;
        Bundle::KeepOpen(false);
        for (const char* command : {"social off", "offers off", "chain off"}) backend.Command(command); // so that no popup covers a button
    }
    ~Newcomer() override {
        FrameLoop::Reset();
        AsideThreads::areFree = false;
        unsetenv("GALLIUM_NOOP");
    }

    // Starts the game anew, and returns how many seconds it takes to the lobby.
    double StartGame() {
        FrameLoop::Restore();
        line.Break();
        Device::SetDataFolder(TemporaryFolder() + "/client");
        Device::Facts().id = "test-device";
        AppBuildSettings::Get() = {.ProdDescriptionBase = backend.RootUrl()};
        PrepareLobbyForScripts();
        CookedContent::MountBuiltIn();
        return TimeOf([&] {
            EnvironmentConfig::AskAhead();
            Scene::Load("Splash");
            player.Run("wait lobby");
        });
    }

    template <class Deed> static double TimeOf(Deed deed) {
        const Time::time_point start = Time::now();
        deed();
        return SecondsSince(start);
    }

    // How many megabytes the game would download in an hour if it went on as it does now. Measures this for a minute.
    double HourlyMegabytes() {
        constexpr double Seconds = 60, Busy = 0.1;
        double before = 0;
        do {
            before = line.Megabytes(); // waits until the running downloads have ended
            player.Wait(10);
        } while (line.Megabytes() - before > Busy);
        before = line.Megabytes();
        player.Wait(Seconds);
        return (line.Megabytes() - before) * 3600 / Seconds;
    }

    static double PictureMegabytes() { return double(Renderer::Current()->TextureBytes()) / 1e6; }

    ScriptPlayer player{[this] { ShowFrame(); }};
    double longestFrame = 0;

private:
    void TestBody() override {}

    // Lets the backend, which runs on the same thread, work until the next frame is due. Then shows that frame.
    void ShowFrame() {
        const auto untilFrame = std::chrono::duration_cast<std::chrono::milliseconds>(nextFrame - Time::now());
        server.RunFor(backend, std::max(untilFrame, 1ms));
        const Time::time_point start = Time::now();
        nextFrame = std::max(nextFrame, start) + std::chrono::microseconds(std::int64_t(Clock::FrameSeconds * 1e6));
        window.ReadEvents();
        FrameLoop::Step(std::min(std::chrono::duration<double>(start - std::exchange(lastFrame, start)).count(), 1.0 / 3));
        window.Present();
        longestFrame = std::max(longestFrame, SecondsSince(start));
    }

    Server::HttpServer server;
    PhoneLine line{server.Port()};
    Server::BackendCore backend{{.authority = line.Authority(), .cookedFolder = CookedContent::Folder()}};
    SlowDisk disk{0.1};
    // tells the software renderer to draw nothing, as it would slow the frames, while a phone has a graphics chip
    const int drawsNothing = setenv("GALLIUM_NOOP", "1", true);
    Window window{{.isOffScreen = true}};
    Time::time_point lastFrame = Time::now(), nextFrame = lastFrame;
};

constexpr std::string_view Spins = "backend next lose win bigWin \n repeat 3 \n tap spinButton \n wait idle \n end";

struct Row {
    const char *what, *unit;
    double limit, measured;
};

void FirstFiveMinutes(benchmark::State& state) {
    for (auto _ : state) {
        Newcomer newcomer;
        const Time::time_point start = Time::now();
        newcomer.StartGame();
        newcomer.player.Run("wait for SavannaHuntTile \n wait 1500ms");
        const double pictures = newcomer.PictureMegabytes();
        newcomer.player.Run("tap SavannaHuntTile \n wait for betButton0");
        const double entering = newcomer.TimeOf([&] { newcomer.player.Run("tap betButton0 \n wait machine \n wait idle"); });
        for (int round = 0; round < 3; ++round) newcomer.player.Run(Spins);
        newcomer.player.Run("leave \n wait 5s \n enter JadeWyrm \n wait idle within 120s");
        while (SecondsSince(start) < 280) newcomer.player.Run(Spins);
        newcomer.player.Run("leave \n wait lobby");
        const double standstill = newcomer.longestFrame;
        const double hour = newcomer.HourlyMegabytes();
        const double secondStart = newcomer.StartGame();

        std::printf("\n%-45s %10s %10s\n", "A newcomer on a slow phone", "limit", "measured");
        for (const Row& row :
             {Row{"start to lobby, from the second start on", "s", 1.8, secondStart},
              Row{"from the tap to the first machine", "s", 11, entering}, Row{"longest standstill of the picture", "s", 0.3, standstill},
              Row{"downloaded in an hour in the lobby", "MB", 1, hour}, Row{"pictures in memory, in the lobby", "MB", 75, pictures}})
            std::printf("%-45s %7.1f %-2s %7.1f %-2s%s\n", row.what, row.limit, row.unit, row.measured, row.unit,
                        row.measured > row.limit ? "  too much" : "");
        std::printf("\n");
    }
}
BENCHMARK(FirstFiveMinutes)->Name("Newcomer/firstFiveMinutes")->Iterations(1)->Unit(benchmark::kSecond);

}
}
