#include "framework/core/events/IGameEventsManager.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct ShowCase {
    const char *title, *outcome;
    friend void PrintTo(const ShowCase& tested, std::ostream* out) { *out << tested.title; }
};

// A player presses STOP to end his auto spins, at any moment of an animation. He must not pay for another spin.
struct EndedSpinsTest : MachineFixture, testing::WithParamInterface<ShowCase> {
    void CountBet() { ++bets; }

    void BeginShow() {
        SetCoins(StartCoins);
        LiveSession().asked.Clear();
        Ask(Format("{0} lose lose lose lose", GetParam().outcome));
        bets = 0;
        StartAutoSpins(20);
        PlayUntil([&] { return bets == 1; });
    }

    void EndSpins() {
        PlayUntil([] { return Machine()->Meaning() == SpinPress::EndSpins && CanTap("spinButton"); });
        Play("hold spinButton 1s");
    }

    int bets = 0;
};

TEST_P(EndedSpinsTest, NoShowBringsThemBack) {
    Enter(GetParam().title);
    GameEngine::AddEventListener(SlotsControllerEvent::OnBetDeducted, {this, &EndedSpinsTest::CountBet});
    BeginShow();
    int frames = 0;
    PlayUntil([&] { return ++frames, bets == 2; });
    Tap("spinButton");
    WaitIdle();
    for (int moment = 1; moment < 6; ++moment) {
        BeginShow();
        int left = frames * moment / 6;
        PlayUntil([&] { return --left < 0 || bets > 1; });
        SCOPED_TRACE(Format("{0}: {1}", moment, Machine()->WaitsFor()));
        EndSpins();
        const int paid = bets;
        WaitIdle(), StepSeconds(4), WaitIdle();
        EXPECT_EQ(bets, paid);
        EXPECT_TRUE(IsOn("homeButton") && !Machine()->IsAutoSpin());
    }
}

INSTANTIATE_TEST_SUITE_P(Machines, EndedSpinsTest,
                         testing::Values(ShowCase{"LassoRunDeluxe", "goldOrbs"}, ShowCase{"OutlawJack", "hyperSpins"},
                                         ShowCase{"BambooGrove", "respins"}, ShowCase{"EruptionIsle", "lockNWin"}),
                         [](const auto& tested) { return std::string(tested.param.title); });

}
}
