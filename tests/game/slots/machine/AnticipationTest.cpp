/*
 * Checks that a reel lands late, with a drum roll, just when the reels before it leave a great win
 * open, and that the dimmed reels brighten in time. Each test asks for a known outcome, spins and
 * then steps frame by frame while it watches the reels stop one after another.
 */
#include "engine/core/Clock.h"
#include "game/slots/reels/BaseReelView.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct AnticipationTest : MachineFixture {
    // The first reel of this spin that lands much later than the one before it, with a drum roll; -1 if none does.
    static int ReelThatWaits() {
        constexpr double UsualSeconds = 0.8;
        // The first reel has none before it to be measured against, so it is just waited for.
        EXPECT_TRUE(StepUntil([] { return Machine()->Reels()[0]->IsStopped(); }));
        for (int reel = 1; reel < Machine()->Reels().Count(); ++reel) {
            double seconds = 0;
            bool isHeard = false;
            while (!Machine()->Reels()[reel]->IsStopped()) {
                Step();
                seconds += Clock::DeltaTime();
                // Remembered over all frames of the wait, since the sound need not last until the
                // reel lands.
                isHeard |= IsHeard("windUpSound");
            }
            if (seconds < UsualSeconds) continue;
            EXPECT_TRUE(isHeard);
            return reel;
        }
        return -1;
    }
};

TEST_F(AnticipationTest, AReelTakesItsTimeWhenAGreatJackpotIsUpToIt) {
    struct Case {
        const char *title, *outcome;
        // One of these reels must land much later than usual; -1 means that none may.
        List<int> reels;
        int sideBet = 0;
    };
    // With {2, 3, 4} it is enough that one of these reels waits. The cases with -1 are lesser
    // outcomes of the same machines, where a wait would promise too much.
    for (const Case& tested :
         {Case{"SnapBlaze", "jackpot12", {3}}, Case{"SnapBlaze", "jackpot6", {-1}}, Case{"CorvaneJackpots", "sixCrowns", {2, 3, 4}},
          Case{"CorvaneJackpots", "threeCrowns", {-1}}, Case{"LuckDial", "jackpot", {2}, 1}, Case{"OlympusBolt", "platinum", {2}},
          Case{"OlympusBoltMax", "grand", {2}}, Case{"OlympusBolt", "lowGrid", {-1}}, Case{"PeakPrize", "jackpot", {2}}}) {
        SCOPED_TRACE(std::string(tested.title) + " " + tested.outcome);
        Enter(tested.title);
        // `UsualSeconds` is meant for reels at their normal speed.
        SetTurbo(false);
        if (tested.sideBet > 0) SetSideBet(tested.sideBet);
        StartDrawsAnew();
        Ask(tested.outcome);
        Spin();
        EXPECT_THAT(tested.reels, testing::Contains(ReelThatWaits()));
        WaitIdle();
        EXPECT_FALSE(IsHeard("windUpSound"));
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(AnticipationTest, TheOtherReelsAreBrightAgainAsSoonAsTheLastOneStands) {
    Enter("KittyCrown");
    Ask("freeGames");
    Spin();
    const auto areDark = [] {
        return Machine()->Reels().Any([](const auto& reel) { return reel->Transform()->Find("dimmer")->IsActiveInHierarchy(); });
    };
    ASSERT_TRUE(StepUntil(areDark));
    ASSERT_TRUE(StepUntil([] { return Machine()->Reels().All([](const auto& reel) { return reel->IsStopped(); }); }));
    StepSeconds(0.4);
    // Shows that the reels brightened because they had landed and not because the spin was over.
    EXPECT_TRUE(Machine()->IsSpinning()) << "the machine still holds the results";
    EXPECT_FALSE(areDark());
    WaitIdle();
}

}
}
