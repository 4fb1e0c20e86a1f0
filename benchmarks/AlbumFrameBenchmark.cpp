#include "engine/platform/Window.h"
#include "engine/render/DrawList.h"
#include "engine/scene/Scene.h"
#include "engine/ui/controls/Pager.h"
#include "engine/ui/graphics/Painter.h"
#include "tests/support/GameTest.h"
#include "tests/support/Play.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Corvane {
namespace {

// The first page of an album that has all its cards, in a 1920 x 1080 window.
class FullAlbum : public UnstartedGameTest {
public:
    FullAlbum() {
        Start();
        Play("backend cards GrandTour 10 \n tap collectionsButton \n wait for zoneTiles0 \n wait 4s \n tap zoneTiles0 \n wait 1s");
        pager = Scene::Root().Find("CollectionsZoneView/scroller")->Get<Pager>();
    }

    Window window{{.isOffScreen = true}};
    Ref<Pager> pager;

private:
    void TestBody() override {}
};

// Measures a frame while the album's pages are turned, two a second, up to the last. The graphics device's work isn't counted.
void LeafingThroughAnAlbum(benchmark::State& state) {
    FullAlbum album;
    int frame = 0;
    for (auto _ : state) {
        if (frame++ % 15 == 0) album.pager->NextPage();
        album.Step();
        state.PauseTiming();
        album.window.Present();
        state.ResumeTiming();
    }
    if (album.pager->CurrentPage() != 9) state.SkipWithError("the last page was not reached");
    if (!album.Errors().IsEmpty()) state.SkipWithError(album.Errors().First().c_str());
}
BENCHMARK(LeafingThroughAnAlbum)->Name("Frame/album")->Iterations(135)->Unit(benchmark::kMillisecond);

}
}
