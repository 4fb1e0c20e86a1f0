#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/respins/TaikoStack/TaikoStackFreeGameSelectionView.h"
#include "tests/support/Celebration.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using namespace TaikoStack;

struct TaikoStackTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("TaikoStack");
    }

    static Ref<TaikoStackMachineView> View() { return Cast<TaikoStackMachineView>(Machine()); }
    static std::string CardOf(int mode) { return Format("modeCards{0}/button", mode); }
    static bool IsUsable(std::string_view button) {
        const Ref<SceneObject> shown = ScriptPlayer::FindShown(button);
        return shown && shown->Get<Button>()->CanBeUsed();
    }
    static bool IsChoosing() { return IsUsable(CardOf(0)) && CanTap(CardOf(0)); }

    // Spins until the player can choose a feature. This doesn't use `PlayUntil`, which would choose one by itself.
    void SpinToChoice(const char* outcome) {
        Ask(outcome);
        Spin();
        ASSERT_TRUE(StepUntil(IsChoosing, 30));
    }
    void Choose(int mode) {
        Tap(CardOf(mode));
        Tap("continueButton");
    }

    static List<JsonValue> CoinsIn(const JsonValue& record) {
        List<JsonValue> coins = record["RespinSymbolsInfo"].Items();
        for (const JsonValue& window : record["AdditionalMachineInfo"].Items())
            coins.AddRange(window["AdditionalRespinSymbolsInfo"].Items());
        return coins;
    }
    static std::int64_t WorthOf(const JsonValue& record) {
        std::int64_t worth = 0;
        for (const JsonValue& coin : CoinsIn(record)) worth += coin["Value"].AsInt64();
        return worth;
    }
    static int HeldCells() {
        return View()->IndependentReelsList().Count([](const auto& cell) { return cell->IsRespinSymbol(); });
    }
};

TEST_F(TaikoStackTest, EachModeSpinsItsWindowsTogetherAndPaysWhatIsOnThem) {
    const struct {
        int windows, cells;
        const char* param;
    } modes[] = {{1, 15, "3~5~1~8"}, {2, 40, "4~5~2~8"}, {4, 60, "3~5~4~8"}};
    for (int mode = 0; mode < 3; ++mode) {
        SCOPED_TRACE(modes[mode].param);
        replies.Clear();
        SpinToChoice("freeGames");
        Choose(mode);
        PlayUntil([&] { return replies.Count() == 5 && !View()->IsSpinning(); });
        const JsonValue middle = replies.Last().record;
        EXPECT_EQ(middle["RespinMode"], modes[mode].param);
        EXPECT_EQ(View()->Reels().Count(), modes[mode].cells);
        EXPECT_EQ(HeldCells(), CoinsIn(middle).Count());
        for (const auto& cell : View()->IndependentReelsList())
            EXPECT_EQ(cell->DisplayedSymbolId().starts_with("TS_CO"), cell->IsRespinSymbol()) << cell->OwnerSceneObject().Name();

        PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
        const JsonValue& last = replies.Last().record;
        EXPECT_EQ(last["AdditionalMachineInfo"].Count(), modes[mode].windows - 1);
        EXPECT_GT(WorthOf(last), 0);
        EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), WorthOf(last));
        const std::int64_t won = replies.First().won + WorthOf(last);
        EXPECT_EQ(TextOf("respinCompleteSequence/number"), FormatCount(won)) << "with what the drums have paid";
        EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), won);
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(TaikoStackTest, TheCountdownConfirmsTheChoiceOrMakesOne) {
    SpinToChoice("freeGames");
    StepSeconds(0.5);
    EXPECT_EQ(TextOf("timer/label"), "30");
    EXPECT_FALSE(IsUsable("continueButton"));
    StepSeconds(18);
    Tap(CardOf(1));
    StepSeconds(11);
    EXPECT_TRUE(IsChoosing() && IsUsable("continueButton"));
    StepSeconds(1.7); // the countdown is over, and the choice is confirmed a moment later
    EXPECT_EQ(TextOf("timer/label"), "0");
    EXPECT_FALSE(IsChoosing() || IsUsable("continueButton"));
    EXPECT_LT(View()->FreeGameModeIndex(), 0);
    StepSeconds(2);
    EXPECT_EQ(View()->FreeGameModeIndex(), 1);
    WaitIdle();

    SpinToChoice("freeGames");
    ASSERT_TRUE(StepUntil([&] { return View()->Reels().Count() > 5; }, 34)) << "nobody has chosen";
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(TaikoStackTest, TheChoiceWaitsUntilTheWindowOverTheMachineIsClosed) {
    Ask("freeGames");
    Spin();
    Play("tap settingsButton \n wait 40s \n tap settingsView/closeButton");
    ASSERT_TRUE(StepUntil(IsChoosing, 5));
    Choose(0);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(TaikoStackTest, AResumeAsksAgainBeforeTheChoiceAndRemembersItAfterwards) {
    SpinToChoice("freeGames");
    Tap(CardOf(2));
    const auto shownCoins = [] { return View()->StatsView()->GetCurrentDisplayedRegularCurrency(); };
    const std::int64_t coins = shownCoins();
    EXPECT_EQ(coins, Stats()->RegularCurrency() - replies.First().won) << "all that is won comes at the end";
    RestartAndResume();
    ASSERT_TRUE(StepUntil(IsChoosing, 5));
    EXPECT_EQ(shownCoins(), coins);
    Choose(2);
    PlayUntil([&] { return replies.Count() == 4 && !View()->IsSpinning(); });
    const std::int64_t worth = WorthOf(replies.Last().record);

    RestartAndResume();
    EXPECT_FALSE(IsChoosing());
    EXPECT_EQ(shownCoins(), coins);
    EXPECT_EQ(View()->Reels().Count(), 60);
    EXPECT_GE(HeldCells(), CoinsIn(replies[3].record).Count()); // more if the next spin has already begun
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    EXPECT_GE(WorthOf(replies.Last().record), worth);
    EXPECT_EQ(replies.Count(), 9 + replies.Last().record["CurrentSpin"].AsInt() - 8);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(TaikoStackTest, AModeThatIsNoLongerOfferedIsChosenAnewAndItsCoinsArePaid) {
    for (const bool isBought : {false, true}) {
        SCOPED_TRACE(isBought);
        replies.Clear();
        if (isBought) {
            Buy(2);
        } else {
            SpinToChoice("prizes");
            Choose(0);
        }
        PlayUntil([&] { return replies.Count() == 2 && !View()->IsSpinning(); });
        const std::int64_t held = WorthOf(replies.Last().record);
        ASSERT_GT(held, 0);
        Server::Round& round = *LiveSession().round;
        for (JsonValue* fields : {&round.kept, &round.lastRecord}) fields->Set("RespinMode", "2~2~1~8");

        RestartAndResume();
        ASSERT_TRUE(StepUntil(IsChoosing, 5));
        Choose(1);
        PlayUntil([&] { return replies.Count() == 3 && !View()->IsSpinning(); });
        EXPECT_EQ(replies.Last().won, (isBought ? 3 : 1) * held);
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(TaikoStackTest, ABoughtGameHasItsModeAndMultipliesEveryCoin) {
    Buy(2);
    ASSERT_TRUE(StepUntil([&] { return View()->Reels().Count() == 60; }, 5)) << "without a choice";
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    EXPECT_EQ(replies.Last().record["TotalAdditionalPay"].AsInt64(), 3 * WorthOf(replies.Last().record));
    EXPECT_EQ(TextOf("respinCompleteSequence/number"), FormatCount(3 * WorthOf(replies.Last().record)));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(TaikoStackTest, ABoughtGameIsPlayedAlsoWhenItIsSoldNoMore) {
    Buy(1);
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 1; }, 5));
    SetSetting("TaikoStackHyperSpinInfoStr", "");
    RestartAndResume();
    ASSERT_TRUE(StepUntil([&] { return View()->Reels().Count() == 40; }, 5));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(TaikoStackTest, PrizesAndExtraSpinsHaveDrumsOfTheirOwn) {
    const struct {
        const char* outcome;
        int replies;
        List<std::string> drums;
    } cases[] = {{"prizes", 2, {"TS_CO", "TS_CO", "TS_COB", "TS_COS"}}, {"extraSpins", 9, {"TS_COE"}}};
    for (const auto& [outcome, replyCount, drums] : cases) {
        replies.Clear();
        SpinToChoice(outcome);
        Choose(0);
        PlayUntil([&] { return replies.Count() == replyCount && !View()->IsSpinning(); });
        const auto held = View()->IndependentReelsList().Where([](const auto& cell) { return cell->IsRespinSymbol(); });
        const auto shown = held.Select([](const auto& cell) { return cell->DisplayedSymbolId(); });
        EXPECT_THAT(shown, testing::IsSupersetOf(drums));
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
    EXPECT_EQ(replies.Count(), 1 + 9) << "with the extra spin";
}

TEST_F(TaikoStackTest, AnExtraSpinLightsUpNoEmptyCell) {
    SpinToChoice("extraSpins");
    Choose(0);
    PlayUntil([&] { return replies.Count() == 9 && !View()->IsSpinning(); });
    StepSeconds(0.5);
    for (const auto& cell : View()->IndependentReelsList())
        EXPECT_TRUE(cell->IsRespinSymbol() || cell->DisplayedSymbol()->SymbolImage()->GetColor().r < 0.3f) << cell->DisplayedSymbolId();
}

TEST_F(TaikoStackTest, TenSecondsAreEnoughForAllCoins) {
    SpinToChoice("extraSpins");
    Choose(2);
    PlayUntil([&] { return View()->WaitsFor() == "the respins' collection"; });
    StepSeconds(9);
    EXPECT_FALSE(IsShown("respinCompleteSequence/message"));
    StepSeconds(4);
    EXPECT_TRUE(IsShown("respinCompleteSequence/message"));
    WaitIdle();
}

TEST_F(TaikoStackTest, FullRowsAndColumnsOfAWindowGlow) {
    SpinToChoice("allDrums");
    Choose(0);
    PlayUntil([&] { return replies.Count() == 6 && !View()->IsSpinning(); });
    StepSeconds(0.4);
    const RespinCells& cells = View()->IndependentReelsList();
    const auto isFull = [&](auto line) {
        return cells.Where(line).All([](const auto& cell) { return cell->IsRespinSymbol() && !cell->IsSpinning(); });
    };
    int glowing = 0;
    for (const auto& cell : cells) {
        const bool isInFullLine = isFull([&](const auto& other) { return other->IndependentCol() == cell->IndependentCol(); }) ||
                                  isFull([&](const auto& other) { return other->IndependentRow() == cell->IndependentRow(); });
        const bool glows = cell->OwnerSceneObject().Find("lights/gold")->IsActive();
        EXPECT_EQ(glows, isInFullLine) << cell->OwnerSceneObject().Name();
        glowing += glows;
    }
    EXPECT_GE(glowing, 9) << "of 13 drums on 15 cells";
}

TEST_F(TaikoStackTest, FullWindowsWinTheJackpotInPlaceOfTheCollection) {
    SpinToChoice("allDrums");
    Choose(0);
    const std::int64_t celebrated = AwaitCelebration(*this);
    const JsonValue& last = replies.Last().record;
    EXPECT_EQ(replies.Count(), 7) << "they end the game";
    EXPECT_EQ(last["ProgressiveVoId"], "TaikoStackMajor");
    EXPECT_EQ(celebrated, last["AccumulatedWinnings"].AsInt64());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

}
}
