// Tests of `BaseRespinMachineView` on MaskedRider. MachineTest checks that every outcome ends well.
#include "engine/audio/AudioSource.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "tests/game/slots/respins/RespinFixture.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

struct RespinsTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("MaskedRider");
    }

    void SpinToAward(const char* outcome) {
        Ask(outcome);
        Spin();
        ASSERT_TRUE(StepUntil([] { return IsShown("respinAwardedSequence"); }, 900));
    }
    void SpinToGrid(const char* outcome) {
        SpinToAward(outcome);
        PlayUntil([] { return View()->IsRespinSequenceIntroCompleted() && View()->IsAtRest(); });
    }
};

TEST_F(RespinsTest, AnAwardHoldsTheMachineUntilTheGridAndItsFramesAreThere) {
    SpinToAward("fullGrid");
    ASSERT_EQ(View()->CurrentMachineState(), BaseSlotsMachineView::MachineState::Idle);
    EXPECT_FALSE(View()->SpinButton()->Interactable());
    EXPECT_FALSE(View()->RequestSpin());
    StepSeconds(1);
    EXPECT_EQ(replies.Count(), 1);

    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    StepSeconds(4.8);
    EXPECT_FALSE(View()->RequestSpin()) << "five frames take a second each";
    StepSeconds(0.4);
    EXPECT_TRUE(View()->SpinButton()->Interactable());
    StepSeconds(5);
    EXPECT_EQ(replies.Count(), 1) << "the player starts the respins";
}

TEST_F(RespinsTest, TheirMessagesWaitUntilTheWindowOverTheMachineIsClosed) {
    const auto expectAfterSettings = [](const char* message) {
        Play("tap settingsButton \n wait 20s");
        EXPECT_FALSE(IsShown(message)) << "it would cover the window";
        Tap("settingsView/closeButton");
        EXPECT_TRUE(StepUntil([&] { return IsShown(message); }, 20));
    };
    Ask("respins");
    Spin();
    expectAfterSettings("respinAwardedSequence/message");
    PlayUntil([] { return View()->IsSpinning() && View()->IsEndOfRespinFeature(); });
    expectAfterSettings("respinCompleteSequence/message");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(RespinsTest, HeldCellsStayAndKeepTheirValues) {
    SpinToGrid("jackpots");
    const auto held = View()->IndependentReelsList().Where([](const auto& cell) { return cell->IsRespinSymbol(); });
    const auto values = [&] {
        return held.Select([](const auto& cell) { return cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue(); });
    };
    const List<std::string> before = values();
    ASSERT_EQ(before.Count(), 6);
    EXPECT_EQ(before[0] + " " + before[1] + " " + before[2], "Bronze 2K Silver");

    Spin();
    for (const auto& cell : View()->IndependentReelsList()) EXPECT_NE(cell->IsSpinning(), held.Contains(cell));
    ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning(); }, 300));
    EXPECT_EQ(values(), before);
    const auto shown = View()->IndependentReelsList().Select([](const auto& cell) { return cell->DisplayedSymbolId(); });
    for (int i = 0; i < shown.Count(); ++i) EXPECT_EQ(shown[i], View()->ActiveController()->SlotFace()[i / 3][i % 3]) << "cell " << i;
}

// All fifteen cells are held, so none turns while the reply is on its way. The machine must still wait for the reply, and must not pay the
// wins of the previous one again.
TEST_F(RespinsTest, AFullyHeldGridWaitsForItsReplyAndPaysNothingTwice) {
    SpinToGrid("noNewCoin");
    ASSERT_GT(View()->Data()->MatchesWins, 0);
    const std::int64_t balance = Stats()->RegularCurrency();
    List<Cell> all;
    for (int i = 0; i < 15; ++i) all.Add({i / 3, i % 3});
    Forge(View()->CurrentRespinSTO()).CurrentRespinSymbols = Rules::CellText::Write(all, Rules::CellText::HeldCells);

    backend.Command("delay 2000");
    Spin();
    StepSeconds(1);
    EXPECT_FALSE(View()->IndependentReelsList().Any([](const auto& cell) { return cell->IsSpinning(); }));
    EXPECT_EQ(View()->WaitsFor(), "the reply to a spin");
    EXPECT_EQ(Stats()->RegularCurrency(), balance);
    backend.Command("heal");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(RespinsTest, ALongPressPlaysAllRespinsAndNoMore) {
    SpinToGrid("mini");
    Play("hold spinButton 1s");
    EXPECT_FALSE(IsShown("buttonsArr0")) << "the auto-spin selector";
    ASSERT_TRUE(StepUntil([] { return IsShown("respinCompleteSequence"); }, 1800));
    WaitIdle();
    StepSeconds(3);
    EXPECT_EQ(replies.Count(), 8);
}

// He skips the line wins of the spin that wins the respins. Then the first respin wins a jackpot and is the last one. The jackpot must not
// wait for the skipped lines.
TEST_F(RespinsTest, AJackpotDoesNotWaitForTheLinesThatWereSkippedAtTheAward) {
    SetTurbo(false);
    Ask("noNewCoin");
    Spin();
    ASSERT_TRUE(StepUntil([] { return View()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::MatchesWin; }));
    View()->SkipWinnings();
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted() && View()->IsAtRest(); });
    GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, [] {
                                                                      Forge(View()->CurrentRespinSTO()).NumberOfRespins = 0;
                                                                      Forge(View()->Data()).ProgressivesWins = 1000;
                                                                  }});
    Spin();
    EXPECT_TRUE(StepUntil([] { return IsShown("respinCompleteSequence"); }, 600)) << View()->WaitsFor();
}

TEST_F(RespinsTest, TheLastOneOffersNoAutoSpinsThatItsEndWouldForget) {
    SpinToGrid("mini");
    PlayUntil([] { return !View()->HasRespins(); });
    Play("hold spinButton 600ms");
    EXPECT_TRUE(View()->IsSpinning());
    EXPECT_FALSE(IsShown("buttonsArr0")) << "the auto-spin selector";
    WaitIdle();
}

TEST_F(RespinsTest, APressThatBeganBeforeTheReelsCameBackTakesNoBet) {
    SpinToGrid("noNewCoin");
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    StepSeconds(0.5);
    Tap("respinCompleteSequence/nextButton");
    ASSERT_TRUE(StepUntil([] { return CanTap("spinButton"); }, 30));
    ASSERT_TRUE(View()->IsHeld());
    const int before = replies.Count();
    Play("hold spinButton 500ms");
    EXPECT_FALSE(View()->IsHeld());
    StepSeconds(1);
    EXPECT_EQ(replies.Count(), before);
}

TEST_F(RespinsTest, StopEndsAutoSpinsAlsoWhileTheSpinThatWonThemIsCounted) {
    SetTurbo(false);
    Ask("noNewCoin");
    StartAutoSpins(3);
    ASSERT_TRUE(StepUntil([] { return View()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::MatchesWin; }));
    Tap("spinButton");
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 1);
    EXPECT_TRUE(IsOn("homeButton"));
}

TEST_F(RespinsTest, StopEndsAutoSpinsAlsoWhileTheSymbolsThatWonThemCelebrate) {
    Ask("noNewCoin");
    StartAutoSpins(3);
    ASSERT_TRUE(StepUntil([] { return View()->WaitsFor() == "the respins' message"; }));
    Tap("spinButton");
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(RespinsTest, StopEndsTheAutoSpinsThatWaitForTheirEndToo) {
    Ask("noNewCoin");
    StartAutoSpins(3);
    PlayUntil([&] { return replies.Count() == 2 && View()->IsSpinning(); });
    EXPECT_EQ(View()->SpinButtonText()->Text(), "STOP");
    Tap("spinButton");
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(RespinsTest, TheNextAutoSpinWaitsForTheirCoins) {
    Ask("noNewCoin lose");
    StartAutoSpins(3);
    const auto& doobers = *GameEngine::GetService<DooberManager>();
    PlayUntil([&] { return doobers.HasDoobers(); });
    ASSERT_TRUE(StepUntil([] { return View()->IsSpinning(); }));
    EXPECT_EQ(doobers.SecondsToLastLanding(), 0);
    WaitIdle();
}

TEST_F(RespinsTest, TheCollectionAddsUpToWhatIsPaid) {
    for (const char* outcome : {"jackpots", "mini", "fullGrid"}) {
        SpinToAward(outcome);
        PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
        const std::string paid = FormatCount(replies.Last().record["AccumulatedWinnings"].AsInt64());
        EXPECT_EQ(View()->CollectionTotalText()->Text(), paid) << outcome;
        EXPECT_EQ(ScriptPlayer::FindShown("respinCompleteSequence/number")->Get<Label>()->Text(), paid) << outcome;
        WaitIdle();
    }
}

TEST_F(RespinsTest, EachPrizeIsCountedByAHigherNoteOverAGrowingTotal) {
    List<float> pitches;
    const auto hear = [&] {
        const std::string total = View()->CollectionTotalText()->Text();
        EXPECT_TRUE(pitches.Count() > 0 || total == FormatCount(replies.First().won)) << "it begins with what their spin has won";
        float highest = 0;
        for (const auto& source : Scene::Root().GetAllInChildren<AudioSource>())
            if (source->IsPlaying() && source->OwnerSceneObject().Name().ends_with(RisingScale::NoteSoundId))
                highest = std::max(highest, source->Pitch());
        EXPECT_GT(highest, pitches.IsEmpty() ? 0 : pitches.Last());
        pitches.Add(highest);
    };
    GameEngine::AddEventListener(BaseRespinCompletedSequenceView::OnPrizeCounted, {this, hear});
    SpinToAward("noNewCoin");
    PlayUntil([&] { return pitches.Count() == 1; });
    const SceneObject& total = View()->CollectionTotalText()->OwnerSceneObject();
    StepSeconds(0.5);
    const float first = total.Scale().x;
    EXPECT_GT(first, 1);
    EXPECT_FALSE(IsHeard(RisingScale::EndSoundId));
    PlayUntil([&] { return pitches.Count() == 6; });
    EXPECT_TRUE(IsHeard(RisingScale::EndSoundId));
    StepSeconds(0.4);
    EXPECT_GT(total.Scale().x, first);
    WaitIdle();
    EXPECT_EQ(pitches.Count(), 6);
    EXPECT_EQ(total.Scale().x, 1);
}

TEST(RisingScaleTest, ClimbsToTheSameTopHoweverManyNotesThereAre) {
    for (const int notes : {1, 2, 6, 11, 12, 13, 30, 60}) {
        int highest = -12;
        for (int note = 1; note < notes; ++note) {
            const int before = RisingScale::PitchOf(note - 1, notes), pitch = RisingScale::PitchOf(note, notes);
            EXPECT_NE(pitch, before) << note << " of " << notes;
            EXPECT_GE(pitch, highest - 3) << "no more than a note back";
            EXPECT_LT(before, 12) << "the top is the last one's";
            highest = std::max(highest, pitch);
        }
        EXPECT_GE(RisingScale::PitchOf(0, notes), -12);
        EXPECT_EQ(RisingScale::PitchOf(notes - 1, notes), 12);
    }
}

TEST(RisingScaleTest, ALongRowGathersSpeedButItsLastStepTakesItsTime) {
    EXPECT_EQ(RisingScale::LengthOf(2), 2);
    for (const int steps : {3, 12, 30, 60}) {
        for (int step = 1; step < steps - 1; ++step)
            EXPECT_GT(RisingScale::PaceOf(step, steps), RisingScale::PaceOf(step - 1, steps)) << step << " of " << steps;
        EXPECT_EQ(RisingScale::PaceOf(steps - 1, steps), 1);
    }
    for (const double seconds : {0.4, 1.25, 2.5})
        for (int step = 3; step < 14; ++step)
            EXPECT_LE(seconds / RisingScale::PaceOf(step, 15, RisingScale::Few, seconds), std::max(0.4, seconds / 4))
                << step << " of " << seconds << " s";
    EXPECT_LT(RisingScale::LengthOf(30), 8);
    EXPECT_LT(RisingScale::LengthOf(3, 1), 3) << "of steps that take long, fewer make a long row";
}

TEST_F(RespinsTest, NamedPrizesWearMedalsAndALadderSaysWhatTheyAreWorth) {
    ChangeBet(1);
    SpinToGrid("jackpots");
    const char* ladder = "expect ladder/Bronze/amount 25,000 \n expect ladder/Platinum/amount 2,500,000";
    Play(ladder);
    for (const auto& cell : View()->IndependentReelsList()) {
        const auto info = cell->GetCurrentSymbolInfo();
        const auto medal = cell->DisplayedSymbol()->OwnerSceneObject().FindChild("medal");
        EXPECT_EQ(medal && medal->IsActive(), info && !info->JackpotType.empty());
    }

    Respin();
    RestartAndResume();
    Play(ladder);
    WaitIdle();
    EXPECT_TRUE(IsShown("machineView/logo") && !IsShown("ladder"));
}

TEST_F(RespinsTest, WhatTheyHaveWonStaysInTheCounterWhenTheFreeGameBehindThemIsResumed) {
    Ask("respinsThenFreeGames");
    Spin();
    PlayUntil([] { return View()->IsInFreeGame() && View()->FreeGameLogicController()->CurrentNumberOfSpins() == 2; });
    const auto shownCoins = [] { return View()->StatsView()->GetCurrentDisplayedRegularCurrency(); };
    const std::int64_t coins = shownCoins();
    EXPECT_GT(coins, StartCoins);
    RestartAndResume();
    EXPECT_EQ(shownCoins(), coins);
}

TEST_F(RespinsTest, WhatTheirSpinHasWonIsCollectedWithTheirCoinsAlsoIfTheyAreResumed) {
    SpinToGrid("noNewCoin");
    const auto shownCoins = [] { return PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(); };
    const std::int64_t coins = shownCoins();
    ASSERT_GT(replies.First().won, 0);
    EXPECT_EQ(coins, Stats()->RegularCurrency() - replies.First().won);
    Restart();
    EXPECT_EQ(shownCoins(), coins) << "in the lobby";
    Play("resume");
    EXPECT_EQ(shownCoins(), coins);
    PlayUntil([] { return IsShown("respinCompleteSequence/number"); });
    const std::string total = TextOf("respinCompleteSequence/number");
    WaitIdle();
    StepSeconds(4);
    EXPECT_EQ(FormatCount(shownCoins() - coins), total);
}

TEST_F(RespinsTest, TheFreeGameBehindThemTellsOnlyWhatItHasWonItself) {
    Ask("respinsThenFreeGames");
    Spin();
    PlayUntil([] { return IsShown("featureCompleteSequenceView/number"); });
    std::int64_t won = 0;
    for (const Reply& reply : replies)
        if (reply.record["SlotConfigId"].AsText() == View()->FreeGameLogicController()->SlotsConfigVO()->Id) won += reply.won;
    EXPECT_GT(won, 0);
    EXPECT_EQ(TextOf("featureCompleteSequenceView/number"), FormatCount(won));
    WaitIdle();
}

TEST_F(RespinsTest, TheFreeGameBehindThemOpensUnderNoCoins) {
    Ask("respinsThenFreeGames");
    Spin();
    PlayUntil([] { return View()->IsInFreeGame(); });
    EXPECT_FALSE(GameEngine::GetService<DooberManager>()->HasDoobers());
    StepSeconds(1);
    EXPECT_EQ(View()->StatsView()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency());
}

TEST_F(RespinsTest, InAFreeGameTheyTellTheirOwnSumUnlessItsTotalIsNext) {
    Ask("respinsThenExtraSpins");
    Spin();
    PlayUntil([] { return IsShown("respinCompleteSequence/number"); });
    const std::int64_t sum = replies.Last().record["AccumulatedWinnings"].AsInt64(), own = replies.Last().won;
    EXPECT_GT(sum, own);
    EXPECT_EQ(TextOf("respinCompleteSequence/heading/label"), "YOU WON");
    EXPECT_EQ(TextOf("respinCompleteSequence/number"), FormatCount(own));
    EXPECT_EQ(View()->CollectionTotalText()->Text(), FormatCount(own));
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), sum - own);
    PlayUntil([] { return !IsShown("respinCompleteSequence/number"); });
    StepSeconds(0.5);
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), sum);
    WaitIdle();

    Ask("respinsOnLastSpin");
    Spin();
    bool isToldTwice = false;
    PlayUntil([&] {
        isToldTwice |= IsShown("respinCompleteSequence/number");
        return IsShown("featureCompleteSequenceView/number");
    });
    EXPECT_FALSE(isToldTwice);
}

TEST_F(RespinsTest, ExtraSpinsThatCameWithThemAreToldBeforeTheFreeGameGoesOn) {
    Ask("respinsThenExtraSpins");
    Spin();
    PlayUntil([] { return IsShown("additionalFreeSpinsSequenceView/number"); });
    EXPECT_EQ(TextOf("additionalFreeSpinsSequenceView/number"), "5");
    const int before = replies.Count();
    EXPECT_FALSE(View()->RequestSpin());
    PlayUntil([&] { return replies.Count() > before; });
    EXPECT_FALSE(IsShown("additionalFreeSpinsSequenceView/number"));
    EXPECT_EQ(View()->FreeGameLogicController()->CurrentNumberOfSpins(), 2);
    WaitIdle();
}

TEST_F(RespinsTest, NeedNoCoins) {
    SetCoins(View()->ActiveController()->PendingPlayerBet());
    SpinToGrid("jackpots");
    SetCoins(0);
    Respin();
    EXPECT_FALSE(View()->IsModalPopupDisplayed());
    EXPECT_EQ(Stats()->RegularCurrency(), 0);
}

// A respin game resumes in a different way after each of its replies. MachineTest tries only one of them.
struct RespinResumeTest : RespinsTest, testing::WithParamInterface<std::pair<const char*, int>> {};

TEST_P(RespinResumeTest, PlaysOnToTheSameEnd) { ExpectResume(GetParam().first, GetParam().second); }

INSTANTIATE_TEST_SUITE_P(, RespinResumeTest,
                         testing::Values(std::pair{"noNewCoin", 1}, std::pair{"respinsThenFreeGames", 4},
                                         std::pair{"respinsThenFreeGames", 5}, std::pair{"respinsOnLastSpin", 3},
                                         std::pair{"respinsOnLastSpin", 5}, std::pair{"respinsThenExtraSpins", 5}));

// These machines count up the wins of respins in different places: in the win meter, beside it, or, for a full grid, in a coin shower.
struct RespinWinMeterTest : RespinFixture, testing::WithParamInterface<std::pair<const char*, const char*>> {};

TEST_P(RespinWinMeterTest, GoesOnFromWhatTheAwardingSpinHasWon) {
    Enter(GetParam().first);
    Ask(GetParam().second);
    Spin();
    const auto shown = [] { return View()->ResultsRenderer()->WinMeter().Shown(); };
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    const std::int64_t before = replies.First().won;
    ASSERT_GT(before, 0);
    std::int64_t last = before;
    EXPECT_EQ(shown(), last);
    List<std::int64_t> falls;
    std::string told;
    std::int64_t celebrated = 0;
    PlayUntil([&] {
        if (shown() < last) falls.AddRange({last, shown()});
        last = shown();
        celebrated = std::max(celebrated, CountOfShower());
        if (IsShown("respinCompleteSequence/number")) told = TextOf("respinCompleteSequence/number");
        return !View()->IsRespinSequenceIntroCompleted();
    });
    EXPECT_EQ(falls, List<std::int64_t>());
    EXPECT_EQ(last, before + replies.Last().won);
    EXPECT_EQ(celebrated > 0 ? FormatCount(celebrated) : told, FormatCount(last));
    WaitIdle();
    EXPECT_EQ(shown(), last);
}

INSTANTIATE_TEST_SUITE_P(, RespinWinMeterTest,
                         testing::Values(std::pair{"MaskedRider", "noNewCoin"}, std::pair{"BigTopRing", "noNewBall"},
                                         std::pair{"BigTopRing", "fullGrid"}, std::pair{"CrimsonCount", "noNewBat"},
                                         std::pair{"NeonStripMax", "noNewChip"}, std::pair{"SilkThrone", "fullGrid"},
                                         std::pair{"SparklerMax", "stopsMissed"}, std::pair{"SerpentMight", "noNewOrb"},
                                         std::pair{"PrismPot", "noNewPrize"}),
                         [](const auto& info) { return std::string(info.param.first) + "_" + info.param.second; });

TEST(RespinRecordTest, HeldCellsAreComparedWhole) {
    BaseRespinSlotDataSTO record;
    record.CurrentRespinSymbols = "11@2,0@0,";
    EXPECT_EQ(record.HeldCells(), (List<Cell>{{11, 2}, {0, 0}}));
}

TEST_F(RespinsTest, ValuesAreShortenedAndNamesKept) {
    for (const auto& [text, shown] : {std::pair{"999", "999"}, {"1000", "1K"}, {"2500000", "2.5M"}, {"Gold", "Gold"}, {"", ""}})
        EXPECT_EQ(Values::Shown(text), shown);
}

TEST_F(RespinsTest, AJackpotHasItsOwnLetteringAndMayGoByAnotherName) {
    const auto label = Instantiate(R"({"base": "amount", "JackpotLooks": {"styles": {"Bronze": "bronzeJackpot", "Gold": "goldJackpot"},
                                                                         "textKeys": {"Bronze": "MaskedRiderMini"}}})")
                           ->Get<Label>();
    const struct {
        const char *written, *read, *style;
    } cases[] = {{"Bronze", "MINI", "bronzeJackpot"},
                 {"1500", "1.5K", "goldNumber"},
                 {"MINI", "MINI", "bronzeJackpot"},
                 {"Gold", "Gold", "goldJackpot"},
                 {"Silver", "Silver", "goldNumber"}};
    for (const auto& [written, read, style] : cases) {
        Values::Write(*label, written);
        EXPECT_EQ(label->Text(), read);
        EXPECT_TRUE(label->Style() == TextStyle::Load(style)) << written;
    }
}

}
}
