/*
 * Measures three costs of the framework: finding a config row by its id, telling 1000 listeners
 * about an event, and running one frame of the root. Each benchmark boots its own game, prepares
 * its data, then hands the repeated step to a shared loop that times it and averages its
 * allocations.
 */
#include "benchmarks/support/Memory.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/performance/BasePerformanceManager.h"
#include "tests/support/FrameworkTest.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Pelmont {
namespace {

struct Booted : FrameworkTest {
    using FrameworkTest::config;
    void TestBody() override {}
};

// Shaped like a row of a pay table.
struct SamplePayVO : BaseValueObject {
    std::string SymbolId, PayTableId;
    int Count = 0;
    std::int64_t Pay = 0;
    float Weight = 0;
    bool IsScatter = false;
    List<int> Positions;
    FIELDS(SamplePayVO, BaseValueObject, SymbolId, PayTableId, Count, Pay, Weight, IsScatter, Positions)
};
CONFIG_TABLE(SamplePays, SamplePayVO)

std::string Document(std::size_t bytes) {
    std::string json = R"({"SamplePays":[)";
    // Rows are added until the text has at least `bytes` bytes, so the last one may exceed it. Row
    // 100 has symbol_3, sample_machine_pays_2, count 0 and pay 2500.
    for (int i = 0; json.size() < bytes; ++i)
        AppendFormat(json,
                     R"({0}{{"Id":"pay_sample_row_{1}","SymbolId":"symbol_{2}","PayTableId":"sample_machine_pays_{3}","Count":{4},)"
                     R"("Pay":{5},"Weight":0.{2},"IsScatter":false,"Positions":[0,1,2,1,0]}})",
                     i ? "," : "", i, i % 97, i / 40, i % 5, i * 25);
    return json + "]}";
}

template <class Work> void Measure(benchmark::State& state, Work work) {
    std::int64_t allocations = 0;
    for (auto _ : state) {
        const std::int64_t before = Memory::AllocationCount();
        work();
        allocations += Memory::AllocationCount() - before;
    }
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocations), benchmark::Counter::kAvgIterations);
}

void ConfigLookup(benchmark::State& state) {
    Booted game;
    game.config->Init("", true, Document(400'000));
    const List<std::string> ids = GameEngine::GetAllVOs<SamplePayVO>().Keys();
    int next = 0;
    Measure(state, [&] {
        benchmark::DoNotOptimize(GameEngine::GetVO<SamplePayVO>(ids[next])->Pay);
        // Jumps through the rows, 0, 389, 778, so that neighbours aren't looked up one after the
        // other. As 389 is prime, each row gets its turn unless their number is a multiple of 389.
        // The list mustn't be empty.
        next = (next + 389) % ids.Count();
    });
}
BENCHMARK(ConfigLookup)->Name("Config/lookup");

struct Counter : Object {
    void OnEvent(const Ptr<IGameEvent>&) { ++heard; }
    // Adds the event's own count, which is 1 here, so both handlers end at the number of
    // dispatches.
    void OnOwnEvent(const BaseCountEvent& event) { heard += event.Count(); }
    std::int64_t heard = 0;
};

template <auto method> void Dispatch1000(benchmark::State& state) {
    Booted game;
    List<Ptr<Counter>> listeners;
    for (int i = 0; i < 1000; ++i) GameEngine::AddEventListener("SlotEvent.OnSpinStart", {listeners.Add(Create<Counter>()).Get(), method});
    const Ptr<IGameEvent> event = Create<BaseCountEvent>("SlotEvent.OnSpinStart", "Spins", 1);
    Measure(state, [&] { GameEngine::DispatchEvent(event); });
    if (listeners.Last()->heard != state.iterations()) state.SkipWithError("a listener was left out");
}
BENCHMARK(Dispatch1000<&Counter::OnEvent>)->Name("Event/dispatch1000")->Unit(benchmark::kMicrosecond);
BENCHMARK(Dispatch1000<&Counter::OnOwnEvent>)->Name("Event/dispatch1000Typed")->Unit(benchmark::kMicrosecond);

// Measures a frame of `GameEngine` with the frame-rate tracker, 100 frame listeners and 100 waiting tasks.
void RootFrame(benchmark::State& state) {
    Booted game;
    const auto performance = Create<BasePerformanceManager>();
    performance->TrackFPS();
    for (int i = 0; i < 100; ++i) {
        GameEngine::AddOnUpdateListener({&game, [] {}});
        // The largest number keeps the tasks waiting during the measurement.
        GameEngine::TimeManager()->NewTask(INT32_MAX, {});
    }
    // Two frames pass first, so that their work for the new listeners and tasks isn't measured.
    game.Step(2);
    Measure(state, [] { FrameLoop::Step(); });
}
BENCHMARK(RootFrame)->Name("Root/frame")->Unit(benchmark::kMicrosecond);

}
}
