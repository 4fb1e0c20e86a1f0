/*
 * Measures the processor's side of drawing: frames of a busy machine scene with and without
 * motion, the sudden appearance of a large amount, and the building of objects from a template.
 * The frame benchmarks share a fixture that takes a memory reading, mounts the cooked content and
 * builds the scene, in this order. A measured frame changes the scene and steps the frame loop; it
 * is presented while the timer is paused.
 */
#include "benchmarks/support/FrameWatch.h"
#include "benchmarks/support/Memory.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/animation/Tween.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/text/Format.h"
#include "engine/platform/Window.h"
#include "engine/render/DrawList.h"
#include "engine/render/text/GlyphAtlas.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Painter.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor {
namespace {

// 250 images, 30 of them on five masked reels, 60 labels, 5 animators and 200 particles.
constexpr const char* MachineScene = R"({
    "Canvas": {}, "CanvasScaler": {},
    "children": {
        "background": { "sprite": "lobbyBackground", "stretch": 0 },
        "reel": { "repeat": 5, "at": [-460, 60], "step": [230, 0], "size": [222, 700], "RectMask": {}, "sprite": "reelStrip", "children": {
            "symbol": { "repeat": 6, "at": [0, -350], "step": [0, 140], "size": 136, "sprite": "iconCrown" } } },
        "frame": { "sprite": "reelFrame", "at": [0, 60], "size": [1210, 770] },
        "topBulb":    { "repeat": 74, "at": [-584, 432], "step": [16, 0], "size": 14, "sprite": "sparkle" },
        "bottomBulb": { "repeat": 74, "at": [-584, -312], "step": [16, 0], "size": 14, "sprite": "sparkle" },
        "star":   { "repeat": 20, "at": [-855, 500], "step": [90, 0], "size": 70, "sprite": "star", "children": { "label": { "text": "$number", "fontSize": 30 } } },
        "left":   { "repeat": 12, "at": [-790, 400], "step": [0, -62], "size": [300, 56], "sprite": "barPlate",
                    "children": { "label": { "text": "48,215,900", "style": "goldNumber", "fontSize": 40 } } },
        "right":  { "repeat": 12, "at": [790, 400], "step": [0, -62], "size": [300, 56], "sprite": "barPlate",
                    "children": { "label": { "text": "JACKPOT $number", "fontSize": 36 } } },
        "meter":  { "repeat": 6, "at": [-775, -380], "step": [310, 0], "size": [300, 70], "sprite": "meterPlate",
                    "children": { "amount": { "text": "1,000,000", "style": "goldNumber", "stretch": [20, 0] } } },
        "button": { "repeat": 10, "at": [-837, -480], "step": [186, 0], "size": [176, 90], "sprite": "buttonGreen", "children": { "label": { "text": "SPIN" } } },
        "gem":    { "repeat": 5, "at": [-460, 400], "step": [230, 0], "size": 80, "sprite": "gem", "Animator": { "start": "pulse" } },
        "coins":  { "at": [0, -200], "Particles": { "sprites": ["coin"], "rate": 400, "limit": 200, "life": [1, 1.2], "speed": [500, 1100],
                                                    "angle": [50, 130], "gravity": 1400, "spin": [-200, 200], "flip": [1, 3] } }
    }
})";

// Shows `MachineScene` in a 1920 x 1080 window.
class Machine : public Object {
public:
    // The frames before mounting bring the empty window's own memory into the baseline, so the
    // later difference covers content and scene. `Frame` can run this early because the lists of
    // reels and meters are still empty.
    Machine() {
        for (int frame = 0; frame < 3; ++frame) ShowFrame();
        emptyWindowMegabytes = Memory::ResidentMegabytes();
        if (!CookedContent::MountAll()) throw std::runtime_error("the content has not been cooked");
        scene = Template::Parse("machine", MachineScene)->Instantiate();
    }
    ~Machine() override { FrameLoop::Restore(); }

    // From now on, each `Frame` also turns the reels, counts up the meters and moves the stars.
    void Play() {
        for (int i = 0; i < 20; ++i) Tween::Scale(scene->Find(Format("star{0}", i)), 1.2f, 0.5f).Loops(Tween::Endless, LoopType::Yoyo);
        for (int i = 0; i < 5; ++i) reels.Add(scene->Find(Format("reel{0}", i)));
        for (int i = 0; i < 6; ++i) meters.Add(scene->Find(Format("meter{0}/amount", i))->Get<Label>());
    }

    // Stops what moves by itself. Without `Play` the lists stay empty, so `Frame` then does no
    // more than step the loop.
    void Rest() {
        scene->Find("coins")->Get<Particles>()->StopAndClear();
        for (int i = 0; i < 5; ++i) scene->Find(Format("gem{0}", i))->Get<Animator>()->SetEnabled(false);
    }

    void Frame() {
        for (const Ref<SceneObject>& reel : reels) {
            for (SceneObject* symbol : reel->Children()) symbol->SetAnchoredPosition(symbol->AnchoredPosition() - Vec2{0, 47});
            // The symbols stand 140 apart and sink 47 a frame, so at most one passes the edge per
            // frame. The lowest goes from -350 to -397 and -444, then wraps by 6 x 140 = 840 to
            // 396, which is 140 above the highest at 256. Moving it to the end keeps child 0 the
            // lowest.
            if (const Ref<SceneObject> lowest = reel->Child(0); lowest->AnchoredPosition().y < -420) {
                lowest->SetAnchoredPosition(lowest->AnchoredPosition() + Vec2{0, 840});
                lowest->SetAsLastSibling();
            }
        }
        // The meters share one running amount, so each label gets a new text each frame: the first
        // frame counts from 1001237 to 1007422, and each meter grows by 6 x 1237 = 7422 a frame.
        // The string is a member to reuse its memory, and must be cleared because the digits are
        // appended.
        for (const Ref<Label>& meter : meters) {
            digits.clear();
            AppendCount(digits, amount += 1237);
            meter->SetText(digits);
        }
        FrameLoop::Step();
    }

    void ShowFrame() {
        Frame();
        window.Present();
    }

    Window window{{.isOffScreen = true}};
    double emptyWindowMegabytes = 0;

private:
    Ref<SceneObject> scene;
    List<Ref<SceneObject>> reels;
    List<Ref<Label>> meters;
    std::string digits;
    std::int64_t amount = 1'000'000;
};

// Measures a whole frame, except the graphics device's work.
void MeasureFrames(benchmark::State& state, Machine& machine) {
    // These frames aren't measured, so that work done once at the beginning counts neither as time
    // nor as allocations.
    for (int frame = 0; frame < 90; ++frame) machine.ShowFrame();
    std::int64_t allocations = 0;
    for (auto _ : state) {
        const std::int64_t before = Memory::AllocationCount();
        machine.Frame();
        // Read before `Present`, because pausing the timer doesn't pause this count.
        allocations += Memory::AllocationCount() - before;
        state.PauseTiming();
        machine.window.Present();
        state.ResumeTiming();
    }
    // Divides the sum by the iterations: 600 allocations in 300 frames show as 2.
    state.counters["allocations"] = benchmark::Counter(double(allocations), benchmark::Counter::kAvgIterations);
}

void Playing(benchmark::State& state) {
    Machine machine;
    machine.Play();
    MeasureFrames(state, machine);
    state.counters["quads"] = Painter::LastDrawList().QuadCount();
    state.counters["batches"] = double(Painter::LastDrawList().Batches().size());
    state.counters["MB_above_empty_window"] = Memory::ResidentMegabytes() - machine.emptyWindowMegabytes;
}

void Still(benchmark::State& state) {
    Machine machine;
    machine.Rest();
    MeasureFrames(state, machine);
}

// The slowest frame that text can cause: the largest amount appears, and none of its digits has been drawn before.
void FirstBigWin(benchmark::State& state) {
    Machine machine;
    const Ref<SceneObject> amount = Template::Load("bigAmount")->Instantiate();
    amount->Get<Label>()->SetText("1,250,000");
    double worst = 0;
    for (auto _ : state) {
        state.PauseTiming();
        // While hidden, the amount can't get its digits drawn in the frame shown here, so their
        // cost falls into the timed frames.
        amount->SetActive(false);
        GlyphAtlas::Get().MakeRoom();
        machine.ShowFrame();
        amount->SetActive(true);
        state.ResumeTiming();
        // One iteration covers 15 frames, so the reported time is their sum. The worst single
        // frame of all iterations is kept apart, in processor time.
        for (int frame = 0; frame < 15; ++frame) {
            const double start = CpuMilliseconds();
            machine.Frame();
            worst = std::max(worst, CpuMilliseconds() - start);
            state.PauseTiming();
            machine.window.Present();
            state.ResumeTiming();
        }
    }
    state.counters["worst_frame_ms"] = worst;
}

void Instantiate500(benchmark::State& state) {
    CookedContent::MountAll();
    // Each tile is one object with four children, so 100 tiles make the 500 objects, plus the
    // root. Parsing happens once, outside the measurement.
    Ptr<Template> list = Template::Parse("list", R"({ "children": { "tile": { "repeat": 100, "step": [0, -90], "children": {
        "plate": { "sprite": "itemPlate" }, "icon": { "sprite": "coin" }, "title": { "text": "Daily bonus" },
        "amount": { "text": "1,000,000", "style": "goldNumber" } } } } })");
    for (auto _ : state) {
        const Ref<SceneObject> instance = list->Instantiate();
        state.PauseTiming();
        instance->Destroy();
        FrameLoop::Step();
        state.ResumeTiming();
    }
    // Released by hand, as the local variable would otherwise hold the template beyond `Restore`.
    list = nullptr;
    FrameLoop::Restore();
}

// With a fixed count the last meter ends at 1000000 + (90 + 300) x 7422 = 3894580, so the amounts
// keep seven digits.
BENCHMARK(Playing)->Name("Frame/playing")->Iterations(300)->Unit(benchmark::kMillisecond);
BENCHMARK(Still)->Name("Frame/still")->Iterations(3000)->Unit(benchmark::kMillisecond);
BENCHMARK(FirstBigWin)->Name("Frame/firstBigWin")->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK(Instantiate500)->Name("Template/instantiate500")->Unit(benchmark::kMillisecond);

}
}
