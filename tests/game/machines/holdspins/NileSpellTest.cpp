#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "game/machines/holdspins/NileSpell/NileSpellMachineView.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "tests/game/machines/holdspins/HoldSpinFixture.h"
#include "tests/support/SpinReports.h"

namespace Com::Velquor::Corvane {
namespace {

struct NileSpellTest : HoldSpinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("NileSpell");
    }

    static Ref<NileSpell::NileSpellMachineView> Temple() { return Cast<NileSpell::NileSpellMachineView>(Machine()); }
    static std::string Meter() { return TextOf("meter/label"); }

    // Spins, and waits until he can choose a feature on the map.
    void SpinToChoice(const char* outcome) {
        Ask(outcome);
        Spin();
        PlayUntil([] { return Machine()->WaitsFor() == "the choice on the map"; });
        ASSERT_TRUE(StepUntil([] { return CanTap("bonusSelectionView/respinButton"); }, 10));
    }
    int PaidReplies() const { return PaidSpins(); }
};

TEST_F(NileSpellTest, PurpleOrbsFillTheMeterBeforeTheResultsAndGoOnWithTheNextStep) {
    PlayOutcome("almostStep");
    EXPECT_EQ(Meter(), "48/50");
    Ask("mapStep");
    Spin();
    List<std::string> shown;
    ASSERT_TRUE(StepUntil([&] {
        if (shown.IsEmpty() || shown.Last() != Meter()) shown.Add(Meter());
        return IsShown("mapStage/map");
    }));
    EXPECT_THAT(shown, testing::ElementsAre("48/50", "49/50", "50/50", "1/40", "2/40"));
    // The full meter has brought him to the first of twenty steps on a map. On each step he chooses a feature.
    ASSERT_TRUE(StepUntil([] { return CanTap("bonusSelectionView/respinButton"); }, 10));
    EXPECT_EQ(Temple()->MapStepsParam(), 1);
    EXPECT_EQ(TextOf("bonusSelectionView/freeGamesMinText"), "2x");
    EXPECT_FALSE(IsShown("bonusSelectionView/freeGamesMaxText"));
}

TEST_F(NileSpellTest, TheLastStepLightsTheWholeMapAndLeadsToEitherFeatureAlsoAfterARestart) {
    for (const auto& [isFreeGame, isRestarted] : {std::pair{true, false}, {true, true}, {false, false}, {false, true}}) {
        SCOPED_TRACE(Format("free game {0}, restarted {1}", isFreeGame, isRestarted));
        replies.Clear();
        SpinToChoice("lastStep");
        EXPECT_EQ(Temple()->MapStepsParam(), 20);
        EXPECT_TRUE(IsShown("mapStage/map/temples3/lit"));
        if (isRestarted) {
            RestartAndResume();
            ASSERT_TRUE(StepUntil([] { return CanTap("bonusSelectionView/respinButton"); }, 5));
            EXPECT_FALSE(IsShown("mapStage/map"));
        }
        EXPECT_EQ(TextOf("bonusSelectionView/respinMinText") + TextOf("bonusSelectionView/respinMaxText"), "320");
        Tap(isFreeGame ? "bonusSelectionView/freeGamesButton" : "bonusSelectionView/respinButton");
        // The free game's button is still visible. A second tap on it must change nothing.
        if (isFreeGame) Tap("bonusSelectionView/freeGamesButton");
        PlayUntil([&] { return replies.Count() == 2; });
        EXPECT_EQ(Machine()->IsInFreeGame(), isFreeGame);
        EXPECT_EQ(replies.Last().record["IsRespin"] == true, !isFreeGame);
        EXPECT_EQ(replies.Last().record["IsMapRespin"], true);
        WaitIdle();
        EXPECT_EQ(PaidReplies(), 1);
        EXPECT_TRUE(IsInSync());
        PlayOutcome("lose");
        EXPECT_GT(replies.Last().cost, 0);
    }
}

TEST_F(NileSpellTest, TheMapsRespinsBeginEmptyAndTheirOrbsGoToTheMeter) {
    SpinToChoice("mapStep");
    Tap("bonusSelectionView/respinButton");
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted() && View()->IsAtRest(); });
    EXPECT_EQ(Held(), "");
    EXPECT_EQ(TextOf("respinCounterContainer/label"), "3 RESPINS LEFT");
    Respin();
    const std::string held = Held();
    EXPECT_EQ(std::ranges::count(held, '|'), 3);
    EXPECT_THAT(held, testing::Not(testing::HasSubstr("RedOrb")));
    RestartAndResume();
    PlayUntil([] { return View()->IsAtRest(); });
    EXPECT_EQ(Held(), held);

    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    const std::int64_t won = replies.Last().won;
    EXPECT_EQ(TextOf("respinCounterContainer/label"), FormatCount(won));
    EXPECT_EQ(TextOf("respinCompleteSequence/number"), FormatCount(won));
    WaitIdle();
    // The spin that filled the last meter had two orbs too many, which count for this one. The respins have added five.
    EXPECT_EQ(Meter(), "7/40");
    EXPECT_EQ(Child("respinCounterContainer/label")->Scale().x, 1) << "it grows with the prizes that it counts";
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), won);
    EXPECT_TRUE(IsInSync());
}

TEST_F(NileSpellTest, RespinsGoOnFromWhatTheirSpinHasWonAlsoAfterARestart) {
    Ask("noNewOrb");
    Spin();
    for (const bool isRestarted : {false, true}) {
        if (isRestarted) RestartAndResume();
        PlayUntil([] { return View()->IsRespinSequenceIntroCompleted() && View()->IsAtRest(); });
        EXPECT_GT(replies.First().won, 0);
        EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), replies.First().won) << isRestarted;
    }
}

// The test adds a mystery jackpot to the spin that leads him to the map, where he chooses a feature.
TEST_F(NileSpellTest, AMysteryJackpotIsCelebratedBeforeTheChoice) {
    const Server::SpinHook jackpot({.settle = [](Server::Call&, Server::Spin& spin) {
        spin.record.MysteryProgressiveVoId = "MysteryLobby";
        spin.record.MysteryProgressivesWins = 600'000;
    }});
    Ask("mapStep");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->ResultsRenderer()->CoinShowerController()->IsCoinShowerDisplayed(); }, 15));
    EXPECT_FALSE(CanTap("bonusSelectionView/respinButton"));
    EXPECT_TRUE(StepUntil([] { return CanTap("bonusSelectionView/respinButton"); }, 15));
}

// The longest chain of features on this machine: respins fill a meter with their orbs, and the full meter leads to a map, where the player
// chooses one more feature. After it the auto-spins must go on.
TEST_F(NileSpellTest, AutoSpinsGoOnBehindTheLongestChain) {
    for (const char* choice : {"bonusSelectionView/freeGamesButton", "bonusSelectionView/respinButton"}) {
        replies.Clear();
        Ask("lose respinsThenStep lose lose");
        StartAutoSpins(4);
        ASSERT_TRUE(StepUntil([&] { return CanTap(choice); }, 120));
        EXPECT_EQ(replies.Last().record["IsEndOfRespin"], true);
        Tap(choice);
        // Neither free spins nor respins wait for a tap.
        const int before = replies.Count();
        ASSERT_TRUE(StepUntil([&] { return replies.Count() == before + 2; }, 60));
        WaitIdle();
        EXPECT_EQ(PaidReplies(), 4);
        EXPECT_FALSE(Machine()->IsAutoSpin());
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(NileSpellTest, WildsOnTheMiddleReelMultiplyInTheFreeGameAndAWinOpensTheDoor) {
    EXPECT_FALSE(IsShown("door"));
    SpinToChoice("mapStep");
    Tap("bonusSelectionView/freeGamesButton");
    int multiplied = 0;
    const auto isMultiplied = [](const JsonValue& win) { return win["Multiplier"] == 2; };
    PlayUntil([&] {
        if (replies.Count() < 2 || !Machine()->IsShowingWinnings()) return Machine()->IsInStandardGame() && replies.Count() > 8;
        const auto& wild = Machine()->Reels()[2]->GetSymbolView(0);
        if (wild->SymbolId() == "NIS_WW") {
            EXPECT_EQ(wild->OwnerSceneObject().FindChild("wildValueText")->Get<Label>()->Text(), "2x");
        }
        EXPECT_EQ(ScriptPlayer::FindShown("door")->Get<Animator>()->GetBool("IsOpen"), replies.Last().won > 0);
        multiplied += replies.Last().record["SlotPayResultInfos"].Items().Any(isMultiplied);
        return false;
    });
    EXPECT_GT(multiplied, 0);
    WaitIdle();
    EXPECT_FALSE(IsShown("door"));
    EXPECT_TRUE(IsInSync());
}

// Every spin is reported. So is each feature with all that it has won, for example as "NileSpell_MAP" for respins on the map. After
// respins, this report replaces that of the last respin.
TEST_F(NileSpellTest, AnalyticsHearOfEachFeatureOnce) {
    SetSetting("AnalyticsSpinResultBatchSize", 1);
    SpinToChoice("mapStep");
    Tap("bonusSelectionView/respinButton");
    WaitIdle();
    EXPECT_EQ(ReportedSpins("NileSpell_MAP"), 1);
    EXPECT_EQ(ReportedSpins("NileSpell"), replies.Count() - 1);
    replies.Clear();
    SpinToChoice("respinsThenStep");
    EXPECT_EQ(ReportedSpins("NileSpell_RESPIN"), 1);
    Tap("bonusSelectionView/freeGamesButton");
    WaitIdle();
    EXPECT_EQ(ReportedSpins("NileSpellFree"), 8);
    EXPECT_EQ(ReportedSpins("NileSpellFree_MAP"), 1);

    // He completes the map and chooses free spins. The analytics must not take an ordinary spin after them for a respin of the map.
    SpinToChoice("lastStep");
    Tap("bonusSelectionView/freeGamesButton");
    WaitIdle();
    PlayOutcome("lose");
    EXPECT_EQ(ReportedSpins("NileSpell", "smr=Map Respin"), 0);
    EXPECT_EQ(ReportedSpins("NileSpell_MAP", "smr=Map Respin"), 1);

    // Nor after respins of the map that have paid nothing. Only the last of those is reported as one.
    SpinToChoice("emptyMapRespins");
    Tap("bonusSelectionView/respinButton");
    WaitIdle();
    PlayOutcome("lose");
    EXPECT_EQ(ReportedSpins("NileSpell", "smr=Map Respin"), 1);
}

TEST_F(NileSpellTest, ComesBackFromEachStageOfItsFeatures) {
    for (const auto& [outcome, afterReplies] : {std::pair{"purpleRespins", 1},
                                                {"jackpots", 2},
                                                {"fullGrid", 2},
                                                {"respinsThenStep", 3},
                                                {"respinsThenStep", 4},
                                                {"respinsThenStep", 5},
                                                {"respinsThenStep", 6},
                                                {"mapStep", 4}})
        ExpectResume(outcome, afterReplies);
}

TEST_F(NileSpellTest, InnerSymbolsAndOrbsShowWhatTheReplySays) {
    PlayOutcome("lose");
    const auto logic = View()->ActiveController();
    auto& data = Forge(View()->Data<NileSpellSlotDataSTO>());
    data.InnerMainSymbolId = "NIS_Eye";
    data.InnerAltSymbolId = "NIS_K";
    data.ReelConfig = "1&0&1&1&0";
    data.UpgradedReels = "2&";
    const auto shown = [&](const char* id, int reel) { return logic->Resolve({id, Shown::Use::Count, {reel, -1}, -1}).Id(); };
    EXPECT_EQ(shown("NIS_Inner", 0), "NIS_Eye");
    EXPECT_EQ(shown("NIS_Inner", 1), "NIS_K");
    EXPECT_EQ(shown("NIS_Inner", 2), "NIS_WW");
    EXPECT_EQ(shown("NIS_RedOrb", 0), "NIS_RedOrb");
    data.IsProgUpgraded = true;
    EXPECT_EQ(shown("NIS_RedOrb", 0), "NIS_PurpleOrb");

    const auto platinum = Create<HoldSpinSymbolInfo>();
    platinum->JackpotType = "Platinum";
    platinum->Value = 700;
    data.ProgSymbolsInfo = {platinum};
    logic->SetCurrentSpinData(View()->Data());
    EXPECT_EQ(data.ValueOf(*platinum), 700);
}

}
}
