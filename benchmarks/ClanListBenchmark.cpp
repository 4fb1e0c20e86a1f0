/*
 * Times frames of the clan list during one pass from its top to its end. The fixture starts the
 * game, opens the page for joining a clan and dispatches made-up search results, then keeps the
 * scroll view that shows them. The measured loop moves this view and steps the game. Afterwards
 * the last entry must be in sight and no error reported.
 */
#include "engine/platform/Window.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/features/clans/ClansEvent.h"
#include "game/features/clans/logo/ClanLogo.h"
#include "tests/support/GameTest.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Corvane {
namespace {

// A thousand clans in the list, in a 1920 x 1080 window.
class ThousandClans : public UnstartedGameTest {
public:
    ThousandClans() {
        Start();
        SetLevel(5);
        Stats()->OnOneTimePopupDisplayed("ClansIntro");
        Play("wait for clansButton \n tap clansButton \n wait for joinButton \n wait 1s \n tap joinButton \n wait 1s");
        const auto found = Create<ClansEvent>(ClansEvent::OnClanSearchResults);
        // The values vary by row: clan 999 gets level 5, 10 members and no automatic acceptance.
        for (int i = 0; i < 1000; ++i)
            found->PageClanTos.Add(Create<ClanBasicInfoTO>(ClanBasicInfoTO{.ClanId = ToText(i),
                                                                           .ClanName = Format("Clan number {0}", i),
                                                                           .Logo = ClanLogo::CreateRandomLogo().LogoString(),
                                                                           .Level = 1 + i % 5,
                                                                           .MemberCount = 1 + i % 30,
                                                                           .AutoAccept = i % 2 == 0}));
        GameEngine::DispatchEvent(found);
        list = ScriptPlayer::FindShown("infiniteScroll")->Get<ScrollView>();
    }

    Window window{{.isOffScreen = true}};
    Ref<ScrollView> list;

private:
    void TestBody() override {}
};

// Measures a frame while the list scrolls from the first clan to the last, one clan a frame. The graphics device's work isn't counted.
void ScrollingThroughClans(benchmark::State& state) {
    ThousandClans clans;
    int frame = 0;
    for (auto _ : state) {
        // 1 is the top and 0 the end, so frame 1 sets 0.999 and frame 1000 sets 0. The divisor
        // must stay equal to the iterations below, or the pass ends early or overshoots.
        clans.list->SetVerticalNormalizedPosition(1 - float(++frame) / 1000);
        clans.Step();
        state.PauseTiming();
        clans.window.Present();
        state.ResumeTiming();
    }
    if (!ScriptPlayer::FindShown("item999")) state.SkipWithError("the last clan was not reached");
    if (!clans.Errors().IsEmpty()) state.SkipWithError(clans.Errors().First().c_str());
}
BENCHMARK(ScrollingThroughClans)->Name("Frame/clans")->Iterations(1000)->Unit(benchmark::kMillisecond);

}
}
