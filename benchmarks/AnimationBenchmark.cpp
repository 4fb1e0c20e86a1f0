/*
 * Measures the animation phase of a frame while 100 symbols keep landing, and counts its memory
 * allocations. Each finished sequence calls `Land` again, so the load renews itself without help
 * from the measured loop.
 */
#include "benchmarks/support/Memory.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/FrameLoop.h"
#include "engine/scene/Template.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor {
namespace {

// A symbol that lands over and over. Each landing plays a clip from its start and a new sequence of two tweens.
struct LandingSymbol : Object {
    // The two tweens take 0.1 seconds together but the clip lasts 0.3, so each landing after the
    // first restarts a clip that is still playing.
    void Land() {
        object->Get<Animator>()->SetTrigger("Land");
        Sequence::New()
            .Append(Tween::MoveY(object, -14, 0.05f))
            .Append(Tween::MoveY(object, 0, 0.05f))
            .OnComplete({this, &LandingSymbol::Land});
    }

    Ref<SceneObject> object;
};

void Restarting(benchmark::State& state) {
    const auto symbol = Template::Parse("symbol", R"({"Animator": {"on": {"Land": {"scale": [[0, 1.1], [0.3, 1, "outBack"]]}}}})");
    std::array<LandingSymbol, 100> symbols;
    for (LandingSymbol& each : symbols) {
        each.object = symbol->Instantiate();
        each.Land();
    }
    // Lets the landings run for a while first, so that allocations made only at the start aren't
    // counted.
    for (int i = 0; i < 90; ++i) FrameLoop::Step();

    const std::int64_t before = Memory::AllocationCount();
    for (auto _ : state) FrameLoop::Run(FramePhase::Animation);
    const auto allocations = double(Memory::AllocationCount() - before);
    // Divides by the iterations: 500 allocations in 100 runs are shown as 5.
    state.counters["allocations"] = benchmark::Counter(allocations, benchmark::Counter::kAvgIterations);
    FrameLoop::Restore();
}

BENCHMARK(Restarting)->Name("Animation/restarting100")->Unit(benchmark::kMicrosecond);

}
}
