#include "backend/slots/SlotGame.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "game/analytics/sinks/JsonLinesAnalyticsSink.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/kit/stops/StopPicker.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxLogic.h"
#include "tests/game/slots/respins/RespinFixture.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

using WyrmOrbMax::WyrmOrbMaxFreeGameLogicController;
using StopCells = List<Ref<StopCellView>>;

struct WyrmOrbMaxTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("WyrmOrbMax");
    }

    static bool IsPicking() { return View()->WaitsFor() == "the stops"; }
    static bool IsChoosing() { return IsShown("freeGameSelectionView/continueButton"); }

    static StopCells Cells() {
        return View()->IndependentReelsList().Select([](const auto& cell) { return Cast<StopCellView>(cell); });
    }
    static StopCells FreeCells() {
        return Cells().Where([](const auto& cell) { return !cell->IsRespinSymbol(); });
    }
    static std::string Token(const Ref<StopCellView>& cell) { return Format("{0}@{1},", cell->IndependentCol(), cell->IndependentRow()); }
    static std::string Picks() {
        std::string text;
        for (const auto& cell : Cells())
            if (cell->IsPicked()) text += Token(cell);
        return text;
    }
    static void Pick(const Ref<StopCellView>& cell) { Tap(*cell->OwnerSceneObject().Find("selectionButton")); }

    void SpinToStops(const char* outcome) {
        Ask(outcome);
        Spin();
        PlayUntil(IsPicking);
    }
    void Choose(int mode) {
        Play("wait for freeGameSelectionView/continueButton \n wait 500ms");
        if (mode > 0) Tap(Format("modeCards{0}/button", mode));
        Tap("freeGameSelectionView/continueButton");
    }

    static void ExpectOrbsToSayWhatTheyPay() {
        for (const auto& cell : Cells()) {
            if (!cell->IsRespinSymbol()) continue;
            EXPECT_EQ(cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue(), Values::Shown(ToText(cell->GetCurrentSymbolInfo()->Value)));
        }
    }

    std::int64_t ValuesInReply() const {
        std::int64_t sum = 0;
        for (const JsonValue& info : replies.Last().record["RespinSymbolsInfo"].Items()) sum += info["Value"].AsInt64();
        return sum;
    }
};

TEST_F(WyrmOrbMaxTest, PicksInAnyOrderAreSentInCellOrderAndMatchedByAllDoubleEverything) {
    SpinToStops("stopsMatched");
    const StopCells free = FreeCells();
    for (const auto& cell : Cells()) EXPECT_NE(CanTap(cell->OwnerSceneObject().Path() + "/selectionButton"), cell->IsRespinSymbol());
    Pick(free[5]), Step(), ScriptPlayer().TapAgain(); // the second tap comes too fast to take the pick back
    Pick(free[9]);
    Pick(free[9]);
    Pick(free.Last());
    EXPECT_TRUE(IsPicking()) << "one was taken back";
    Pick(free[1]);
    EXPECT_FALSE(IsPicking());
    const std::string picks = Token(free[1]) + Token(free[5]) + Token(free.Last());
    EXPECT_EQ(View()->ActiveController()->AdditionalParams(), picks);
    StepSeconds(3);
    EXPECT_EQ(replies.Count(), 1) << "the player starts the respins";

    Spin();
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 2; }));
    EXPECT_EQ(replies.Last().record["RespinStops"].AsText(), picks);
    const std::int64_t single = ValuesInReply();
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    EXPECT_EQ(replies.Last().record["TotalAdditionalPay"].AsInt64(), ValuesInReply());
    EXPECT_GT(ValuesInReply(), 2 * single) << "with the orbs on the stops";
    ExpectOrbsToSayWhatTheyPay();
    EXPECT_EQ(ScriptPlayer::FindShown("respinRewardText")->Get<Label>()->Text(), FormatCount(ValuesInReply()));
    std::string landed;
    for (const auto& cell : Cells())
        if (cell->IsPicked())
            landed += Format("{0}@{1}&{2};", cell->IndependentCol(), cell->IndependentRow(), cell->GetCurrentSymbolInfo()->Value);
    WaitIdle();
    EXPECT_EQ(View()->ActiveController()->AdditionalParams(), "");
    EXPECT_TRUE(IsInSync());
    PlayOutcome("lose");
    StepSeconds(2);
    const auto reports = Text::Split(Files::Read(JsonLinesAnalyticsSink::DefaultPath()).value(), '\n').Where([](const std::string& line) {
        return Text::Contains(line, "Amplitude") && Text::Contains(line, "WyrmOrbMax_RESPIN") && Text::Contains(line, "BG_RESPIN");
    });
    ASSERT_EQ(reports.Count(), 1) << "the last respin reports for all of them";
    EXPECT_TRUE(Text::Contains(reports[0], landed)) << reports[0];
}

TEST_F(WyrmOrbMaxTest, AResumeAsksForTheStopsAgainAndRemembersThemAfterwards) {
    SpinToStops("stopsMissed");
    Pick(FreeCells().First());
    RestartAndResume();
    ASSERT_TRUE(IsPicking());
    EXPECT_EQ(Picks(), "");

    PlayUntil([&] { return replies.Count() == 2 && !View()->IsSpinning(); });
    const std::string picks = Picks();
    EXPECT_EQ(Rules::CellText::Read(picks).Count(), 3);
    RestartAndResume();
    EXPECT_FALSE(IsPicking());
    EXPECT_EQ(Picks(), picks);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(WyrmOrbMaxTest, UnderAutoSpinTheRespinsWaitForTheStops) {
    Ask("stopsMissed lose lose");
    StartAutoSpins(3);
    PlayUntil(IsPicking);
    StepSeconds(5);
    EXPECT_EQ(replies.Count(), 1);
    while (IsPicking()) Pick(FreeCells().Find([](const auto& cell) { return !cell->IsPicked(); }));
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 4; }));
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 3);
}

TEST_F(WyrmOrbMaxTest, NineteenAndTwentyOrbsWinAJackpotInPlaceOfTheCollection) {
    for (const auto& [outcome, jackpot] : {std::pair{"oneShort", "WyrmOrbMaxGold"}, {"fullGrid", "WyrmOrbMaxPlatinum"}}) {
        Ask(outcome);
        Spin();
        const std::int64_t celebrated = AwaitCelebration(*this);
        const JsonValue& last = replies.Last().record;
        EXPECT_EQ(last["ProgressiveVoId"].AsText(), jackpot);
        EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), ValuesInReply());
        ExpectOrbsToSayWhatTheyPay();
        EXPECT_EQ(celebrated, last["AccumulatedWinnings"].AsInt64());
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(WyrmOrbMaxTest, TheOrbsOfTheLastRespinLandWithTheirOwnValueToo) {
    Ask("fullGrid");
    Spin();
    PlayUntil([] { return IsShown("allStopsSign"); });
    for (const auto& cell : Cells())
        EXPECT_EQ(cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue(), Values::Shown(ToText(cell->GetCurrentSymbolInfo()->Value / 2)));
}

TEST_F(WyrmOrbMaxTest, TheLastModePlaysTheSixthRowWithItsOwnWild) {
    Ask("freeGames freeWin");
    Spin();
    Choose(5);
    PlayUntil([&] { return replies.Count() == 2 && !View()->IsSpinning(); });
    EXPECT_EQ(View()->ActiveController()->AdditionalParams(), "5");
    EXPECT_EQ(replies.Last().record["FreeGameModeIndex"].AsInt(), 5);
    EXPECT_EQ(View()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 5);
    EXPECT_EQ(Cast<WyrmOrbMaxFreeGameLogicController>(View()->FreeGameLogicController())->CurrentWildSymbolId(), "WOM_Scarlet");
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    EXPECT_EQ(ShownFace().find("WOM_DD"), std::string::npos);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(WyrmOrbMaxTest, AResumeAsksForTheModeAgainOnlyBeforeTheFirstFreeSpin) {
    Ask("freeGames freeWin freeWin freeWin");
    Spin();
    Choose(1);
    const auto shownCoins = [] { return View()->StatsView()->GetCurrentDisplayedRegularCurrency(); };
    const std::int64_t coins = shownCoins();
    RestartAndResume();
    ASSERT_TRUE(StepUntil(IsChoosing, 1));
    EXPECT_EQ(shownCoins(), coins) << "the winnings wait for the end of the free game";
    Choose(4);
    PlayUntil([&] { return replies.Count() == 3 && !View()->IsSpinning(); });
    RestartAndResume();
    EXPECT_FALSE(IsChoosing());
    EXPECT_EQ(View()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 8);
    PlayUntil([&] { return replies.Count() == 4 && !View()->IsSpinning(); });
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(WyrmOrbMaxTest, AResumeBehindTheLastRespinGoesOnWithTheChoice) {
    Ask("respinsThenFreeGames");
    Spin();
    PlayUntil([&] { return replies.Count() == 4; });
    RestartAndResume();
    ASSERT_TRUE(StepUntil(IsChoosing, 1));
    EXPECT_EQ(View()->Reels().Count(), 5);
    Choose(5);
    PlayUntil([&] { return replies.Count() == 5 && !View()->IsSpinning(); });
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    PlayOutcome("lose");
    EXPECT_GT(replies.Last().cost, 0) << "it is no respin";
}

TEST_F(WyrmOrbMaxTest, AWildOnTheReelsMultipliesAllWinsOfItsSpin) {
    bool wasMultiplied = false;
    for (int spin = 0; spin < 12; ++spin) {
        Ask("win");
        Spin();
        ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning(); }));
        const JsonValue& record = replies.Last().record;
        const std::int64_t multiplier = record["WildMultiplier"].AsInt64();
        EXPECT_EQ(multiplier > 1, ShownFace().find("WOM_Wild") != std::string::npos);
        EXPECT_EQ(IsShown("wildMultiplierText"), multiplier > 1);
        for (const JsonValue& pay : record["SlotPayResultInfos"].Items())
            EXPECT_EQ(pay["Multiplier"].AsInt64() % std::max<std::int64_t>(multiplier, 1), 0);
        wasMultiplied |= multiplier > 1;
        WaitIdle();
    }
    EXPECT_TRUE(wasMultiplied);
    EXPECT_TRUE(IsInSync());
}

struct WyrmOrbMaxModes : EngineTest {};

TEST_F(WyrmOrbMaxModes, NoneIsABadChoiceAndNoneMakesAPurchasePay) {
    const Server::Machine& machine = Server::Machine::OfTitle(CookedContent::Folder(), "WyrmOrbMax");
    for (const char* mode : {"0", "1", "2", "3", "4", "5"}) {
        Server::SlotSession session{.seed = 1};
        Server::BetStates states;
        Server::SlotGame game{machine, session, states};
        double cost = 0, won = 0;
        for (int played = 0; played < 300; ++played) {
            cost += double(game.Purchase(played % 3, {10}).cost);
            while (session.round) won += double(game.Play(game.NextMode(), {10, 0, mode}).record.AllWinnings());
        }
        EXPECT_NEAR(won / cost, 0.85, 0.14) << "mode " << mode;
    }
}

}
}
