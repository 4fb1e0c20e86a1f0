#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveMachineView.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/reels/ResultSymbols.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"
#include "tests/support/SpinReports.h"

namespace Com::Velquor::Corvane {
namespace {

using namespace BambooGrove;

struct BambooGroveTest : WildMachineFixture {
    void SetUp() override {
        WildMachineFixture::SetUp();
        Enter("BambooGrove");
    }

    static std::string TextOf(const char* label) { return Child(label)->Get<Label>()->Text(); }
    static bool IsShown(const char* part) { return Child(part)->IsActiveInHierarchy(); }
    static List<Cell> CoversOf(std::string_view symbolId) {
        const StickyMap covers(Machine()->Reels());
        return covers.Cells().Where([&](Cell cell) { return covers.At(cell)->SymbolId() == symbolId; });
    }
    static int Bamboo() { return CoversOf("BGR_Bamboo").Count(); }
    static List<Cell> Lanterns() { return CoversOf("BGR_Lantern"); }
    static std::string ValueAt(Cell cell) {
        return Cast<BambooGroveLanternView>(StickyMap(Machine()->Reels()).At(cell))->GetDisplayedLanternSymbolValue();
    }

    void PlayUntilReply(int count) {
        PlayUntil([&] { return replies.Count() == count; });
    }
    void PlayOutcomeUntilHeld(const char* outcome) {
        Ask(outcome);
        Spin();
        PlayUntilHeld();
    }
};

TEST(BambooGroveState, CoversTheFiveUpperRowsUntilAReplyOpensThem) {
    const BambooGroveReelExpansionStateEntry fresh;
    EXPECT_EQ(fresh.BGRExpansionInfo.Count(), 25);
    EXPECT_TRUE(fresh.IsLocked({0, 0}) && fresh.IsLocked({4, 4}));
    EXPECT_FALSE(fresh.IsLocked({0, 5}) || fresh.IsLocked({5, 0}));
    const auto read = FromJson<BambooGroveReelExpansionStateEntry>(
        R"({"BGRExpansionInfo": [{"Location": "1@2", "IsLocked": true}, {"Location": "1@3", "IsLocked": false}, {"Location": "01@4", "IsLocked": true}]})");
    EXPECT_TRUE(read->IsLocked({1, 2}));
    EXPECT_FALSE(read->IsLocked({1, 3}) || read->IsLocked({1, 4}) || read->IsLocked({0, 0}));
}

TEST_F(BambooGroveTest, EachBambooWildOpensARowAndEveryBetKeepsItsOwn) {
    EXPECT_EQ(Bamboo(), 25);
    EXPECT_EQ(TextOf("waysBadgeText"), "243 WAYS");
    PlayOutcomeUntilHeld("beams");
    EXPECT_EQ(Bamboo(), 25);
    StepSeconds(1.9);
    EXPECT_FALSE(Machine()->IsHeld()) << "both open at once";
    EXPECT_EQ(Bamboo(), 23);
    WaitIdle();
    EXPECT_EQ(TextOf("waysBadgeText"), "432 WAYS");

    ChangeBet(1);
    EXPECT_EQ(Bamboo(), 25);
    EXPECT_TRUE(IsHeard("BambooGroveGrowth"));
    PlayOutcome("lose");
    ChangeBet(-1);
    EXPECT_EQ(Bamboo(), 23);
    EXPECT_EQ(TextOf("waysBadgeText"), "432 WAYS");
}

TEST_F(BambooGroveTest, GoldenPandasOpenRowsForTheFreeGameAfterWhichTheBambooGrowsBack) {
    PlayOutcome("twoPandas panda");
    EXPECT_EQ(TextOf("goldenPandaCounterText"), "3");
    PlayOutcomeUntilHeld("freeGames");
    const int before = Bamboo();
    PlayUntil([] { return TextOf("goldenPandaCounterText") == "2"; });
    EXPECT_TRUE(Machine()->IsInStandardGame());
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    EXPECT_EQ(TextOf("goldenPandaCounterText"), "0");
    EXPECT_EQ(Rules::CellText::Read(LastRecord()["RandomUnlockPositionStr"].AsText()).Count(), 3);
    EXPECT_EQ(Bamboo(), before - 3);

    WaitIdle();
    EXPECT_EQ(TextOf("goldenPandaCounterText"), "0");
    for (const Ref<BaseReelView>& reel : Machine()->Reels())
        for (const auto& symbol : reel->CurrentDisplayedSymbolsList())
            EXPECT_NE(symbol->SymbolId(), "BGR_Bamboo") << "would pass by as the reels turn";
    PlayOutcome("lose");
    EXPECT_GE(Bamboo(), 23);
}

TEST_F(BambooGroveTest, RespinsCostNothingAndGiveTheAutoSpinsBack) {
    SetSetting("AnalyticsSpinResultBatchSize", 1);
    Ask("respins lose lose lose lose lose lose");
    StartAutoSpins(4);
    PlayUntil([] { return IsShown("respinDialogBadgeContainer"); });
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 3);
    PlayUntilReply(5);
    EXPECT_FALSE(IsShown("respinDialogBadgeContainer"));
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 2);
    EXPECT_GE(Bamboo(), 23); // with the next paid spin, bamboo covers the reels again
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 4);
    EXPECT_EQ(replies.Count(), 7);
    EXPECT_EQ(ReportedSpins("BambooGrove_RESPIN", R"("bingo_dropped_numbers":"N/A")"), 3); // respins drop no bingo numbers
}

TEST_F(BambooGroveTest, TheWinMeterAddsUpWhatAllRespinsWin) {
    const auto shown = [] { return Machine()->ResultsRenderer()->WinMeter().Shown(); };
    Ask("respins");
    Spin();
    PlayUntil([] { return IsShown("respinDialogBadgeContainer"); });
    EXPECT_EQ(TextOf("respinsLeftText"), "3");
    std::int64_t before = 0;
    PlayUntil([&] {
        EXPECT_GE(shown(), std::exchange(before, shown())) << "after " << replies.Count() << " replies";
        return HasFailure() || !IsShown("respinDialogBadgeContainer");
    });
    EXPECT_EQ(TextOf("respinsLeftText"), "0");
    WaitIdle();
    std::int64_t won = 0;
    for (const Reply& reply : replies) won += reply.won;
    EXPECT_GT(won, replies.Last().won);
    EXPECT_EQ(shown(), won);
    EXPECT_EQ(TextOf("respinTotal/text"), "THE BAMBOO WON " + FormatCount(won));
    Spin();
    EXPECT_EQ(shown(), won) << "until it makes room for the next win";
}

TEST_F(BambooGroveTest, TheBambooGrowsBackOnlyForTheBetWhoseRespinsHaveSpentIt) {
    PlayOutcome("beams");
    ChangeBet(1);
    PlayOutcome("respins");
    const int left = Bamboo();
    EXPECT_LT(left, 23);
    ChangeBet(-1);
    Ask("lose");
    Spin();
    EXPECT_EQ(Bamboo(), 23);
    WaitIdle();
    ChangeBet(1);
    EXPECT_EQ(Bamboo(), 25);
}

TEST_F(BambooGroveTest, LanternsAreHeldGrowAndAreAllPaidByTheOutro) {
    Ask("fullHouse");
    Spin();
    const auto isDimmed = [](const auto& symbol) { return symbol->IsDimmed(); };
    PlayUntil([&] { return ResultSymbols(Machine()->Reels()).Any(isDimmed); }); // while the lanterns ring, the other symbols are dimmed
    EXPECT_FALSE(IsShown("lockWinIntroScreen"));
    PlayUntil([] { return IsShown("lockWinIntroScreen"); });
    PlayUntil([] { return IsShown("LockWinCounterContainer"); });
    EXPECT_EQ(TextOf("LockWinCounterText"), "5 SPINS REMAINING");
    EXPECT_EQ(Lanterns(), Listed("NewLanternSymbols"));
    EXPECT_TRUE(Machine()->IsAtRest());
    EXPECT_FALSE(Machine()->InfoButton()->Interactable());
    const Cell held = Lanterns().First();
    const std::string worth = ValueAt(held);

    Spin();
    EXPECT_EQ(TextOf("LockWinCounterText"), "4 SPINS REMAINING");
    PlayUntil([] { return IsHeard("BambooGroveGlow"); });
    EXPECT_NE(ValueAt(held), worth);
    PlayUntil([] { return IsHeard("BambooGroveRelease"); });
    EXPECT_FALSE(IsShown("LockWinCounterContainer")) << "four spins are left over";
    // All lanterns must be held, also the one that the golden wild has uncovered in this spin.
    EXPECT_EQ(Lanterns(), Listed("CurrentLanternSymbols"));
    EXPECT_EQ(Lanterns().Count() + Bamboo() + 1, 40);
    std::int64_t total = 0;
    for (const JsonValue& lantern : LastRecord()["LanternSymbolsInfo"].Items()) total += lantern["Value"].AsInt64();
    EXPECT_EQ(LastRecord()["TotalAdditionalPay"].AsInt64(), total);
    PlayUntil([] { return IsShown("lockWinOutroSequence"); });
    PlayUntil([] { return GameEngine::GetService<DooberManager>()->HasDoobers(); });
    EXPECT_TRUE(Lanterns().IsEmpty());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(BambooGroveTest, ALongPressLetsTheLockWinSpinsPlayByThemselves) {
    SetSetting("AnalyticsSpinResultBatchSize", 1);
    Ask("lockWin");
    Spin();
    PlayUntil([] { return IsShown("LockWinCounterContainer"); });
    StepSeconds(5);
    EXPECT_EQ(replies.Count(), 1);
    ScriptPlayer().Hold(Machine()->SpinButton()->OwnerSceneObject().Name(), 1);
    EXPECT_FALSE(Machine()->AutoSpinSelector()->IsVisible());
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 6; }, 120));
    WaitIdle();
    EXPECT_FALSE(Machine()->IsAutoSpin());
    EXPECT_EQ(ReportedSpins("BambooGrove_LOCKWIN"), 5);
}

TEST_F(BambooGroveTest, LanternsInTheFreeGameTakeNoneOfItsSpinsAndGiveItsSkyBack) {
    Ask("freeGames freeLanterns");
    Spin();
    PlayUntil([] { return IsShown("lockWinOutroSequence"); });
    const auto screen = Machine()->OwnerHomeView();
    EXPECT_TRUE(screen->OwnerSceneObject().Find("night")->IsActive());
    PlayUntilReply(8);
    EXPECT_EQ(Machine()->FreeGameLogicController()->CurrentNumberOfSpins(), 2);
    StepSeconds(1);
    EXPECT_FALSE(screen->OwnerSceneObject().Find("night")->IsActive());
    EXPECT_TRUE(screen->OwnerSceneObject().Find("featureSky")->IsActive());
}

// Kills the client once in each of the three features.
TEST_F(BambooGroveTest, RespinsLeadToLanternsAndTheseToTheFreeGameAlsoOverRestarts) {
    Ask("wholeChain");
    Spin();
    WaitIdle();
    Spin();
    PlayUntilReply(3);
    RestartAndResume();
    EXPECT_TRUE(IsShown("respinDialogBadgeContainer"));
    PlayUntil([] { return IsShown("LockWinCounterContainer"); });
    PlayUntilReply(6);
    RestartAndResume();
    EXPECT_EQ(Lanterns(), Listed("CurrentLanternSymbols"));
    EXPECT_TRUE(IsShown("LockWinCounterContainer"));
    EXPECT_FALSE(Machine()->InfoButton()->Interactable());
    PlayUntil([] { return Machine()->IsInFreeGame() && Machine()->IsSpinning(); });
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), 0) << "he has collected what came before";
    PlayUntilReply(12);
    const auto shownCoins = [] { return Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(); };
    const std::int64_t coins = shownCoins();
    RestartAndResume();
    EXPECT_TRUE(Machine()->IsInFreeGame());
    EXPECT_EQ(shownCoins(), coins) << "what the lanterns have won is his already";
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 2);
    EXPECT_TRUE(IsInSync());
}

}
}
