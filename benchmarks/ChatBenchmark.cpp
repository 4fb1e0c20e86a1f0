#include "engine/platform/Window.h"
#include "game/features/clanchat/screen/ClansChatView.h"
#include "tests/support/GameTest.h"
#include "tests/support/Play.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <ctime>

namespace Com::Velquor::Corvane {
namespace {

// The chat of the clans' window with as many entries as it keeps, in a 1920 x 1080 window.
class FullChat : public UnstartedGameTest {
public:
    FullChat() {
        Start();
        SetLevel(3);
        Stats()->OnOneTimePopupDisplayed("ClansIntro");
        Play("backend clan join \n fetch \n wait 1s");
        while (said < ClansChatView::MostEntries) Say();
        Play("tap clansButton \n wait for sendMsgButton \n wait 1s");
    }

    // Adds a message of one or two lines, or an emote every fifth time.
    void Say() {
        if (++said % 5 == 0) backend.Command("chat emote laugh");
        else backend.Command(Format("chat say Spin {0}: {1}", said, said % 2 ? "so close!" : LongRemark));
    }

    static constexpr const char* LongRemark = "one symbol short of the bonus again, and that is the third time since my coffee got cold.";
    Window window{{.isOffScreen = true}};
    int said = 0;

private:
    void TestBody() override {}
};

// The CPU time of this thread, which doesn't grow while the computer is busy with other programs.
double ThreadSeconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Measures a frame while twenty messages a second arrive for twenty seconds. The graphics device's work isn't counted.
void ChattingAtFullSpeed(benchmark::State& state) {
    FullChat chat;
    double slowest = 0, slowestOnCpu = 0;
    int frame = 0;
    for (auto _ : state) {
        if (frame++ % 3 != 0) chat.Say();
        const double startOnCpu = ThreadSeconds();
        const auto start = std::chrono::steady_clock::now();
        chat.Step();
        const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        slowestOnCpu = std::max(slowestOnCpu, ThreadSeconds() - startOnCpu);
        state.SetIterationTime(seconds);
        slowest = std::max(slowest, seconds);
        chat.window.Present();
    }
    state.counters["slowestMs"] = slowest * 1000;
    state.counters["slowestCpuMs"] = slowestOnCpu * 1000;
    chat.Step(3);
    if (!CanTap(Format("entry{0}", chat.said - 1))) state.SkipWithError("the newest entry is not in sight");
    if (!chat.Errors().IsEmpty()) state.SkipWithError(chat.Errors().First().c_str());
}
BENCHMARK(ChattingAtFullSpeed)->Name("Frame/chat")->UseManualTime()->Iterations(600)->Unit(benchmark::kMillisecond);

}
}
