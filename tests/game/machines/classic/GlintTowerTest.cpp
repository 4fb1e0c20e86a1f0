#include "game/machines/classic/GlintTowerMax/GlintTowerMachineView.h"
#include "game/slots/results/CallOutView.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct GlintTowerTest : MachineFixture {
    // For each window, the main one first, how many of its symbols are highlighted when the reels have stopped.
    List<int> HighlightsOf(const char* outcome, std::string_view symbolId = {}) {
        const auto machine = Cast<GlintTowerMachineView>(Machine());
        Ask(outcome);
        Spin();
        PlayUntil([&] { return machine->IsShowingWinnings(); });
        List<int> counts;
        for (int window = Windows::Main; window < machine->ExtraWindows().Count(); ++window) {
            int& count = counts.Add(0);
            for (const auto& reel : machine->ReelsOf(window))
                count += reel->CurrentResultSymbols().Count(
                    [&](const auto& view) { return view->IsHighlighted() && (symbolId.empty() || view->SymbolId() == symbolId); });
        }
        WaitIdle();
        return counts;
    }
};

TEST_F(GlintTowerTest, EachWindowShowsItsOwnWins) {
    using testing::Ge;
    Enter("GlintTowerFour");
    SetSideBet(2);
    EXPECT_THAT(HighlightsOf("onlyExtraWindows"), testing::ElementsAre(0, Ge(3), Ge(3), 0));
    EXPECT_THAT(HighlightsOf("jackpot3", "GTF_Jackpot"), testing::ElementsAre(0, 0, 3, 0));
    EXPECT_THAT(HighlightsOf("jackpot", "GTF_Jackpot"), testing::ElementsAre(3, 0, 0, 0));
    SetSideBet(0);
    EXPECT_THAT(HighlightsOf("win"), testing::ElementsAre(Ge(3), 0, 0, 0));
}

TEST_F(GlintTowerTest, AWinInEachOfManyWindowsIsCalledOut) {
    Enter("GlintTowerFour");
    SetSideBet(3);
    Ask("everyWindow");
    Spin();
    PlayUntil([] { return Child("callOut/sign")->IsActive(); });
    EXPECT_EQ(Child("callOut/timesText")->Get<Label>()->Text(), "ALL 4 WINDOWS!");
    WaitIdle();
}

TEST_F(GlintTowerTest, APressAnywhereOnAClosedWindowBuysIt) {
    Enter("GlintTowerMax");
    for (const int window : {2, 3}) {
        Tap(Format("window{0}/sign", window));
        EXPECT_EQ(Machine()->ActiveController()->AdditionalBetIndex(), window - 1);
        StepSeconds(0.5);
        EXPECT_FALSE(CanTap(Format("window{0}/sign", window))) << "the reels are there";
    }
}

TEST_F(GlintTowerTest, AJackpotIsCalledOutOverItsWindow) {
    Enter("GlintTowerFour");
    SetSideBet(3);
    Ask("jackpot4");
    Spin();
    PlayUntil([] { return Child("callOut/sign")->IsActive(); });
    EXPECT_NEAR(Child("callOut/sign")->WorldPosition().y, Child("window4/reelParent")->WorldPosition().y, 0.1f);
    EXPECT_GT(Child("callOut/sign")->WorldPosition().x, 0);
    WaitIdle();
}

// A call such as "JACKPOT!" is wider than the window over which it appears, so it could reach beyond the edge of the screen.
TEST_F(GlintTowerTest, ACallStaysOnTheScreen) {
    Enter("GlintTowerMax");
    const auto call = CallOutView::Of(*Machine());
    const auto sign = Child("callOut/sign");
    const float width = Child("callOut/sign/timesText")->Get<Label>()->PreferredSize().x;
    for (float side : {-1, 1}) {
        call->Tell("JACKPOT!", {side * 6, 0});
        for (int frame = 0; frame < 27; ++frame) {
            Step();
            const float half = std::min(width * sign->Scale().x / 2, 960.f);
            EXPECT_LE(std::abs(sign->WorldPosition().x * CanvasUnitsPerWorldUnit) + half, 961) << side << " in frame " << frame;
        }
    }
}

}
}
