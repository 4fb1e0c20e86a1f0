// On TwinArcMax and SparklerMax, the player picks some cells before the respins, the "stops". A prize that lands there is worth more. In
// free games he also picks stops on a second grid.
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/respins/twin/TwinGridMachineView.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

using StopCells = List<Ref<StopCellView>>;

struct TwinGridTest : MachineFixture, testing::WithParamInterface<const char*> {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter(GetParam());
    }

    static Ref<TwinGridMachineView> View() { return Cast<TwinGridMachineView>(Machine()); }
    static bool IsPicking() { return bool(ScriptPlayer::FindShown("respinInstruction")); }

    void SpinToStops(const char* outcome) {
        Ask(outcome);
        Spin();
        PlayUntil(IsPicking);
    }

    static StopCells Cells(int grid) {
        StopCells cells;
        for (const auto& cell : View()->IndependentReelsList())
            if (cell->ExtraGrid() == grid) cells.Add(Cast<StopCellView>(cell));
        return cells;
    }
    static StopCells FreeCells(int grid) {
        return Cells(grid).Where([](const auto& cell) { return !cell->IsRespinSymbol(); });
    }
    static StopCells Picked() {
        StopCells cells = Cells(-1);
        cells.AddRange(Cells(0));
        return cells.Where([](const auto& cell) { return cell->IsPicked(); });
    }
    static std::string Token(const Ref<StopCellView>& cell) { return Format("{0}@{1}", cell->IndependentCol(), cell->IndependentRow()); }
    static void Pick(const Ref<StopCellView>& cell) { Tap(*cell->OwnerSceneObject().Find("selectionButton")); }

    static std::int64_t ValuesInReply(const JsonValue& record) {
        std::int64_t sum = 0;
        for (const char* key : {"RespinSymbolsInfo", "AdditionalRespinSymbolsInfo"})
            for (const JsonValue& info : record[key].Items()) sum += info["Value"].AsInt64();
        return sum;
    }
};

TEST_P(TwinGridTest, PicksOnBothGridsAreSentInCellOrderAndMatchedByAllDoubleEverything) {
    SpinToStops("respinsInFreeGames");
    const StopCells lower = FreeCells(-1), upper = FreeCells(0);
    EXPECT_EQ(Cells(0).Count(), 9);
    StepSeconds(5);
    EXPECT_EQ(View()->WaitsFor(), "the stops");
    const int replyCount = replies.Count();

    Pick(upper.Last());
    Pick(lower.Last());
    if (!IsPicking()) FAIL() << "two picks are too few";
    Pick(lower.First());
    std::string expected = Token(lower.First()) + "," + Token(lower.Last()) + "&" + Token(upper.Last());
    if (IsPicking()) {
        Pick(upper.First());
        expected = Token(lower.First()) + "," + Token(lower.Last()) + "&" + Token(upper.First()) + "," + Token(upper.Last());
    }
    EXPECT_FALSE(IsPicking());
    EXPECT_EQ(View()->ActiveController()->AdditionalParams(), expected);

    ASSERT_TRUE(StepUntil([&] { return replies.Count() > replyCount; })) << "in free games the respins start by themselves";
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    const JsonValue& last = replies.Last().record;
    EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), 2 * ValuesInReply(last));
    EXPECT_GT(last["AdditionalRespinSymbolsInfo"].Count(), 1);
    for (const auto& cell : View()->IndependentReelsList()) {
        if (!cell->IsRespinSymbol()) continue;
        EXPECT_EQ(cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue(), Values::Shown(ToText(2 * cell->GetCurrentSymbolInfo()->Value)));
    }
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), last["AccumulatedWinnings"].AsInt64());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_P(TwinGridTest, NothingOnTheGridOutOfSightRingsForRespins) {
    Ask("respins");
    Spin();
    PlayUntil([] { return View()->Run().IsWon() && View()->IsHeld(); });
    for (const auto& reel : View()->ExtraWindows().AllReels())
        for (const auto& symbol : reel->CurrentResultSymbols()) EXPECT_TRUE(symbol->IsDimmed()) << symbol->SymbolId();
    WaitIdle();
}

TEST_P(TwinGridTest, APickCanBeTakenBackButAHeldCellIsNone) {
    SpinToStops("stopsMissed");
    const StopCells free = FreeCells(-1);
    EXPECT_EQ(free.Count(), 14);
    for (const auto& cell : Cells(-1)) EXPECT_NE(CanTap(cell->OwnerSceneObject().Path() + "/selectionButton"), cell->IsRespinSymbol());
    const std::string sign = TextOf("respinInstruction/label");
    Pick(free[3]);
    EXPECT_NE(TextOf("respinInstruction/label"), sign) << "one less is left";
    Pick(free[3]);
    EXPECT_EQ(TextOf("respinInstruction/label"), sign);
    EXPECT_TRUE(Picked().IsEmpty());
    while (IsPicking()) Pick(FreeCells(-1).Find([](const auto& cell) { return !cell->IsPicked(); }));
    const int count = Picked().Count();
    EXPECT_EQ(View()->ActiveController()->AdditionalParams().find('&'), std::string::npos);
    StepSeconds(3);
    EXPECT_EQ(replies.Count(), 1) << "the player starts the respins";

    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    const JsonValue& last = replies.Last().record;
    EXPECT_EQ(Rules::CellText::Read(last["RespinStops"].AsText()).Count(), count);
    EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), ValuesInReply(last));
    WaitIdle();
}

TEST_P(TwinGridTest, UnderAutoSpinTheRespinsWaitForTheStopsAndThenPlayByThemselves) {
    Ask("stopsMissed lose lose");
    StartAutoSpins(3);
    PlayUntil(IsPicking);
    StepSeconds(5);
    EXPECT_EQ(replies.Count(), 1);
    while (IsPicking()) Pick(FreeCells(-1).Find([](const auto& cell) { return !cell->IsPicked(); }));
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 4; }));
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 3);
}

TEST_P(TwinGridTest, TheNextRespinWaitsUntilTheDoublingOfAllHasBeenRead) {
    Ask("stopsMatched");
    StartAutoSpins(5);
    PlayUntil([] { return IsShown("allStopsSign"); });
    const int replyCount = replies.Count();
    StepSeconds(1.8);
    EXPECT_EQ(replies.Count(), replyCount);
    EXPECT_EQ(View()->SpinButtonSubText()->Text(), "4 SPINS") << "the auto spins that are left";
    EXPECT_TRUE(StepUntil([&] { return replies.Count() > replyCount; }));
    WaitIdle();
}

TEST_P(TwinGridTest, AResumeAsksAgainBeforeTheChoiceAndRemembersItAfterwards) {
    for (const char* outcome : {"stopsMissed", "respinsInFreeGames"}) {
        SpinToStops(outcome);
        Pick(FreeCells(-1).First());
        RestartAndResume();
        ASSERT_TRUE(IsPicking()) << outcome;
        EXPECT_TRUE(Picked().IsEmpty());

        const int replyCount = replies.Count();
        PlayUntil([&] { return replies.Count() == replyCount + 1 && !View()->IsSpinning(); });
        const List<std::string> picks = Picked().Select(Token);
        EXPECT_GT(picks.Count(), 1);
        RestartAndResume();
        EXPECT_FALSE(IsPicking());
        EXPECT_EQ(Picked().Select(Token), picks);
        WaitIdle();
        EXPECT_TRUE(IsInSync());
        EXPECT_EQ(PaidSpins(), outcome == std::string("stopsMissed") ? 1 : 2);
    }
}

TEST_P(TwinGridTest, TheSmallWindowIsThereInTheFreeGameOnlyAndAtOnceOnAResume) {
    Ask("freeGames freeWin");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && !View()->IsSpinning(); });
    RestartAndResume();
    EXPECT_TRUE(IsShown("topMachine/reelParent") && IsShown("topMachine/waysBadgeTop"));
    const auto logo = View()->OwnerSceneObject().Find("bigLogoCanvasGroup");
    EXPECT_TRUE(!logo || logo->Get<CanvasGroup>()->Alpha() == 0);
    const auto isInPicture = [](const char* path) {
        return std::ranges::all_of(Child(path)->WorldCorners(), [](Vec2 corner) { return std::abs(corner.x) < 9.6f; });
    };
    EXPECT_TRUE(isInPicture("reelWindow") && isInPicture("topPlace"));
    WaitIdle();
    EXPECT_FALSE(IsShown("topMachine"));
    EXPECT_NEAR(Child("reelWindow")->WorldPosition().x, 0, 0.01f);
}

TEST_P(TwinGridTest, AFullGridShowsItsJackpotInPlaceOfTheCollection) {
    const struct {
        const char *outcome, *jackpot;
    } cases[] = {{"fullGrid", "Platinum"}, {"bothGridsFull", "Max"}};
    for (const auto& [outcome, jackpot] : cases) {
        Ask(outcome);
        Spin();
        const std::int64_t celebrated = AwaitCelebration(*this);
        const JsonValue& last = replies.Last().record;
        EXPECT_EQ(last["ProgressiveVoId"].AsText(), std::string(GetParam()) + jackpot);
        EXPECT_EQ(celebrated, View()->IsInFreeGame() ? replies.Last().won : last["AccumulatedWinnings"].AsInt64());
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
}

TEST_P(TwinGridTest, ABoughtMultiplierRaisesWhatEveryPrizePaysAndTheStopsWhatItSays) {
    Buy(2);
    Ask("freeRespins");
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    const JsonValue& last = replies.Last().record;
    std::int64_t collected = 0;
    for (const auto& cell : View()->IndependentReelsList()) {
        if (!cell->IsRespinSymbol()) continue;
        const std::int64_t says = cell->GetCurrentSymbolInfo()->Value * (View()->Stops().Multiplies(*Cast<StopCellView>(cell)) ? 2 : 1);
        EXPECT_EQ(cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue(), Values::Shown(ToText(says)));
        collected += 3 * says;
    }
    EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), collected);
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), last["AccumulatedWinnings"].AsInt64());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_P(TwinGridTest, AnOfferThatIsSwitchedOffStaysHiddenAfterTheRespinsOfAFreeGame) {
    JsonValue row = backend.Table("SlotsConfig").Items().Find([](const JsonValue& each) { return each["Id"] == GetParam(); });
    row.Set("ShouldDisableHyperBonus", true);
    AddRows(JsonValue::Object({{"SlotsConfig", JsonValue::Array({row})}}).ToText());
    Restart();
    Play(Format("enter {0} \n wait idle", GetParam()));
    Ask("respinsInFreeGames");
    Spin();
    PlayUntil([&] { return replies.Count() > 2 && View()->IsInFreeGame() && !View()->IsRespin(); });
    EXPECT_FALSE(IsShown("hyperBonusContainer"));
    WaitIdle();
    EXPECT_FALSE(IsShown("hyperBonusContainer"));
}

INSTANTIATE_TEST_SUITE_P(, TwinGridTest, testing::Values("TwinArcMax", "SparklerMax"), [](const auto& test) { return test.param; });

}
}
