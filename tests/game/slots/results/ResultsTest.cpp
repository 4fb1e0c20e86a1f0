/*
 * Plays spins on a real machine and checks how wins are presented: lit cells, lines, captions, the
 * win meter, celebrations, free game messages, skipping and turbo mode. Land asks for an outcome
 * and steps to the start of the winnings; AwaitStep and AwaitRest then move through the result
 * steps until the machine rests. ExpectSpinEndedOnceWithItsWin is the common closing check, and it
 * also resets the count of ended spins. Listeners on OnReelsStopped let a test replace the pay
 * results, or act as a show that brings coins, before the win is presented.
 */
#include "engine/platform/Input.h"
#include "engine/ui/graphics/Polyline.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/kit/AnnouncementView.h"
#include "game/machines/wheels/WheelMachineView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/celebration/BaseBigWinPopupView.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/celebration/BaseCoinShowerViewComponent.h"
#include "game/slots/celebration/BaseWinMessageView.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using enum ResultStepEnum;

// Tests on SavannaHunt, which has five reels, lines, scatters and free games.
class ResultsTest : public MachineFixture {
protected:
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("SavannaHunt");
        machine = Machine();
        // The timings below are for normal speed, so tests of turbo mode switch it on themselves.
        machine->OnTurboModeButtonToggle(false);
        renderer = machine->ResultsRenderer();
        // Counts how often the machine reports idle, which shows a spin that ends twice or not at
        // all.
        GameEngine::AddEventListener(SlotsViewEvent::OnMachineIdle, {this, [this] { ++endedSpins; }});
    }

    // Returns as soon as winnings are shown, not when the spin is over, so the caller can still
    // watch or disturb the presentation.
    void Land(const std::string& outcome) {
        Ask(outcome);
        Spin();
        ASSERT_TRUE(StepUntil([&] { return machine->IsShowingWinnings(); }));
    }

    static void SkipShower() {
        ASSERT_TRUE(StepUntil(Shows<BaseCoinShowerViewComponent>));
        // The tap comes after 2.2 seconds because a shower ignores a tap made too soon after it
        // opens. The last second gives the skip time to take effect.
        Play("wait 2200ms \n tap skipButton \n wait 1s");
    }
    void AwaitStep(ResultStepEnum step) {
        ASSERT_TRUE(StepUntil([&] { return renderer->CurrentResultStep() == step; })) << machine->WaitsFor();
    }
    void AwaitRest() {
        ASSERT_TRUE(StepUntil([&] { return machine->IsAtRest(); }, 600)) << machine->WaitsFor();
    }

    // Gives 0 without a step if the condition already holds. If it does not come within 3000
    // frames, the time of those frames is returned, which is far outside the ranges the callers
    // expect.
    template <class Condition> double SecondsUntil(Condition holds) {
        int frames = 0;
        for (; !holds() && frames < 3000; ++frames) Step();
        return frames * Clock::FrameSeconds;
    }

    // Waits one more second first, so that a late second ending or a leftover caption, line or
    // shower would be noticed.
    void ExpectSpinEndedOnceWithItsWin() {
        StepSeconds(1);
        EXPECT_TRUE(machine->IsAtRest()) << machine->WaitsFor();
        EXPECT_EQ(renderer->CurrentResultStep(), Idle);
        // Takes the count and sets it back to 0, so a test can call this after every spin in a
        // loop.
        EXPECT_EQ(std::exchange(endedSpins, 0), 1);
        EXPECT_GT(machine->ActiveController()->AllWinnings(), 0);
        EXPECT_EQ(Meter(), FormatCount(machine->ActiveController()->AllWinnings()));
        // The player's displayed balance must have caught up with the server's by now.
        EXPECT_EQ(machine->StatsView()->GetCurrentDisplayedRegularCurrency(), ServerStats().RegularCurrency);
        EXPECT_TRUE(machine->SpinButton()->Interactable());
        EXPECT_EQ(Caption(), "");
        EXPECT_TRUE(LinePoints().IsEmpty());
        EXPECT_FALSE(Shower());
        EXPECT_TRUE(GameEngine::AudioManager()->IsClipPlaying(AudioChannelTypeEnum::Music,
                                                              machine->ActiveSlotsConfigVO()->AudioConfigVO()->MusicLoopId));
    }

    std::string Meter() { return machine->WinNumberText()->Text(); }
    std::string Caption() { return renderer->OwnerSceneObject().Find("lineWinText")->Get<Label>()->Text(); }
    List<Vec2> LinePoints() { return renderer->OwnerSceneObject().GetInChildren<Polyline>()->Points(); }
    // Looks the shower up anew on each call, since showers come and go; the result is empty when
    // there is none.
    static Ref<BaseCoinShowerViewComponent> Shower() { return Scene::Root().GetInChildren<BaseCoinShowerViewComponent>(); }
    template <class View> static bool Shows() { return bool(Scene::Root().GetInChildren<View>()); }

    // For each reel its rows from the top: '#' for a lit symbol, '.' for another.
    std::string LitCells() {
        // Five reels give five groups of three, each followed by a space. "#.. ... ... ... ... "
        // means that just the top symbol of the first reel is lit.
        std::string cells;
        for (const Ref<BaseReelView>& reel : machine->Reels()) {
            for (int row = 0; row < 3; ++row) cells += reel->IsSymbolHighlighted(row) ? '#' : '.';
            cells += ' ';
        }
        return cells;
    }

    // From now on, spins show these wins instead of their own.
    void ShowInstead(SlotPayResults results) {
        // The list is captured by value because the listener runs after this function has
        // returned. Only the pay results are replaced; the meter is still compared with the
        // winnings of the controller.
        GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped,
                                     {this, [this, results] { machine->SetCurrentPayResultsList(results); }});
    }

    // Entry i of rowsByReel holds the winning rows on reel i, and an empty entry means none there.
    // MatchCount comes from the pay table entry and is not derived from these rows.
    static Ptr<SlotPayResult> Win(const char* entryId, std::int64_t pay, const List<List<int>>& rowsByReel) {
        const auto result = Create<SlotPayResult>();
        result->PayEntryVO = GameEngine::GetVO<SlotsPayTableEntryVO>(entryId);
        result->MatchCount = result->PayEntryVO->MatchCount;
        result->FinalPay = pay;
        for (int reel = 0; reel < rowsByReel.Count(); ++reel) result->ScatterPositionsDic.Set(reel, rowsByReel[reel]);
        return result;
    }

    Ref<BaseSlotsMachineView> machine;
    Ref<BaseSlotSymbolsResultRenderer> renderer;
    int endedSpins = 0;
};

TEST_F(ResultsTest, EachLineIsShownOnceWhileTheMeterCountsForAsLongAsTheTune) {
    Land("niceWin");
    AwaitStep(MatchesWin);
    // The count is to last as long as its tune, here about three seconds, against one second for
    // each line.
    EXPECT_NEAR(renderer->CurrentRackingDuration(), 3, 0.05);
    for (const Ptr<SlotPayResult>& win : SlotPayResults(machine->CurrentPayResultsList())) {
        EXPECT_EQ(Caption(), Format("LINE {0} PAYS {1:n0}", win->LineVO->LineNumber, win->FinalPay));
        std::string cells;
        for (int reel = 0; reel < 5; ++reel) {
            std::string rows = "... ";
            // Reels past MatchCount stay dark. With three matches on a line through the middle
            // row, the expected text is ".#. .#. .#. ... ... ".
            if (reel < win->MatchCount) rows[win->LineVO->Reels[reel]] = '#';
            cells += rows;
            // The first point of the line lies before the first reel, so reel 0 belongs to point
            // 1. Points are local to the renderer and must be converted before they are compared
            // with a world rectangle.
            const Vec2 point = renderer->OwnerSceneObject().LocalToWorld(LinePoints()[reel + 1]);
            EXPECT_TRUE(machine->Reels()[reel]->GetImageWorldRect(win->LineVO->Reels[reel]).Contains(point));
        }
        EXPECT_EQ(LitCells(), cells);
        const std::string shown = Caption();
        // Measures how long the line is shown and at the same time steps on to the next win of the
        // loop.
        EXPECT_NEAR(SecondsUntil([&] { return Caption() != shown; }), 1, 0.15);
    }
    AwaitRest();
    ExpectSpinEndedOnceWithItsWin();
    EXPECT_THAT(LitCells(), testing::HasSubstr("#"));
}

TEST_F(ResultsTest, TurboShowsNoLinesAndCountsToTheShorterTune) {
    machine->OnTurboModeButtonToggle(true);
    Land("niceWin");
    AwaitStep(MatchesWin);
    EXPECT_EQ(Caption(), "");
    // Half of the three seconds that the same win takes at normal speed.
    EXPECT_NEAR(SecondsUntil([&] { return !renderer->WinMeter().IsCounting(); }), 1.5, 0.1);
    AwaitRest();
    ExpectSpinEndedOnceWithItsWin();
}

TEST_F(ResultsTest, TurboThatIsOnOnlyForAMomentEndsTheLinesAndNotTheMachine) {
    Land("niceWin");
    AwaitStep(MatchesWin);
    // Each line lasts one second, so turbo mode is on from 0.8 to 1.2 seconds and covers the
    // change at 1.0.
    StepSeconds(0.8);
    machine->OnTurboModeButtonToggle(true);
    StepSeconds(0.4); // in this time the next winning line is due, and turbo mode skips it
    machine->OnTurboModeButtonToggle(false);
    // Lines that stopped without ending their step would leave the machine waiting, so the limit
    // is much tighter than in AwaitRest.
    ASSERT_TRUE(StepUntil([&] { return machine->IsAtRest(); }, 10)) << machine->WaitsFor();
    ExpectSpinEndedOnceWithItsWin();
}

TEST_F(ResultsTest, ASkipEndsAWinAtOnceInEitherStep) {
    for (const ResultStepEnum step : {HighlightAll, MatchesWin}) {
        Land("niceWin");
        AwaitStep(step);
        machine->SkipWinnings();
        // No step is taken between the skip and this check: the skip must bring the machine to
        // rest within the call itself.
        EXPECT_TRUE(machine->IsAtRest()) << NameOf(step);
        EXPECT_TRUE(machine->WinMessageView()->IsVisible()) << NameOf(step);
        // Gives timers of the skipped presentation time to fire; the spin must still have ended
        // just once.
        StepSeconds(5);
        ExpectSpinEndedOnceWithItsWin();
        EXPECT_THAT(LitCells(), testing::HasSubstr("#")) << "nothing tells what has won it";
    }
    // At rest, these calls must do nothing. The helper has set endedSpins back to 0, so an
    // additional ending would show as 1.
    renderer->Skip();
    renderer->OnCurrentStepCompleted();
    renderer->OnFreeGameSequenceCompleted();
    renderer->OnAdditionalSpinSequenceCompleted();
    EXPECT_EQ(renderer->CurrentResultStep(), Idle);
    EXPECT_EQ(endedSpins, 0);
}

TEST_F(ResultsTest, WaysOfOneEntryShareACaption) {
    machine->ActiveSlotsConfigVO()->PayTableVO()->PayTableType = "WaysMatchCount";
    // Three ways of the first entry, with the other entry between them, must be gathered under one
    // caption that shows the pay of a single way and their number.
    ShowInstead({Win("SavannaHuntA3", 150, {{0}, {0}, {0}}), Win("SavannaHuntK4", 4000, {{1}, {1}, {1}, {1}}),
                 Win("SavannaHuntA3", 150, {{0}, {0}, {2}}), Win("SavannaHuntA3", 150, {{2}, {0}, {2}})});
    for (const bool skips : {false, true}) {
        Land("win");
        // The cells of all four results are lit together. Reel 0 has rows 0, 1, 0 and 2, so it is
        // fully lit, while reel 1 has only rows 0 and 1.
        EXPECT_EQ(LitCells(), "### ##. ### .#. ... ");
        AwaitStep(MatchesWin);
        EXPECT_EQ(Caption(), "3 OF A KIND PAYS 150 (x3)");
        EXPECT_TRUE(LinePoints().IsEmpty());
        // The first caption gives way to the second somewhere within these 1.7 seconds.
        StepSeconds(1.7);
        EXPECT_EQ(Caption(), "4 OF A KIND PAYS 4,000 (x1)");
        if (skips) machine->SkipWinnings();
        else StepSeconds(1.5);
        ExpectSpinEndedOnceWithItsWin();
    }
}

TEST_F(ResultsTest, AResultThatSumsUpItsWaysIsCaptionedByTheWay) {
    machine->ActiveSlotsConfigVO()->PayTableVO()->PayTableType = "WaysMatchCount";
    // The first result has 2 x 1 x 2 = 4 ways, and 600 / 4 gives the caption 150 (x4). The second
    // has 1 x 2 x 1 x 1 = 2 ways, but 125 cannot be halved into whole coins, so it is captioned as
    // one win of 125.
    const auto even = Win("SavannaHuntA3", 600, {{0, 2}, {0}, {0, 2}}), uneven = Win("SavannaHuntK4", 125, {{1}, {1, 2}, {1}, {1}});
    // Each pair is a reel and a row joined by "~", and "&" separates the pairs. The positions name
    // the same cells as the row lists above.
    even->WaysPositions = "0~0&0~2&1~0&2~0&2~2";
    uneven->WaysPositions = "0~1&1~1&1~2&2~1&3~1";
    ShowInstead({even, uneven});
    Land("win");
    AwaitStep(MatchesWin);
    EXPECT_EQ(Caption(), "3 OF A KIND PAYS 150 (x4)");
    StepSeconds(1.7);
    EXPECT_EQ(Caption(), "4 OF A KIND PAYS 125 (x1)");
}

TEST_F(ResultsTest, AScatterWinHasNoLineAndACellOutsideTheReelsIsLeftOut) {
    // Row 7 does not exist on reel 1, and the sixth entry is for a reel this machine lacks. Both
    // must be left out while the cells on reels 0, 2 and 4 are still lit.
    ShowInstead({Win("SavannaHuntBonus3", 200, {{2}, {7}, {0}, {}, {1}, {0}})});
    for (const bool skips : {false, true}) {
        Land("win");
        AwaitStep(MatchesWin);
        EXPECT_EQ(LitCells(), "..# ... #.. ... .#. ");
        EXPECT_EQ(Caption(), "");
        EXPECT_TRUE(LinePoints().IsEmpty());
        if (skips) machine->SkipWinnings();
        AwaitRest();
        ExpectSpinEndedOnceWithItsWin();
    }
    // The cells left out are not dropped silently but reported as an error, which the test has to
    // expect.
    ExpectError("which this machine does not show");
}

TEST_F(ResultsTest, ABigWinCountsWithTheMeterAndHoldsTheSpinUntilItHasClosed) {
    Land("bigWin");
    ASSERT_TRUE(StepUntil(Shows<BaseCoinShowerViewComponent>));
    EXPECT_FALSE(machine->SpinButton()->Interactable());
    const Ref<Label> amount = Shower()->OwnerSceneObject().Find("winningsText")->Get<Label>();
    const std::string total = FormatCount(machine->ActiveController()->AllWinnings());
    Tap("skipButton");
    EXPECT_FALSE(Shower()->IsSkipped()) << "too early";
    EXPECT_NEAR(SecondsUntil([&] { return !renderer->WinMeter().IsCounting(); }), 4.1, 0.15);
    // The amount on the shower may trail the meter by a few frames.
    Step(3);
    EXPECT_EQ(amount->Text(), total);
    StepSeconds(1.5);
    // The count ended 1.5 seconds ago, so what keeps the step open now is the shower.
    EXPECT_EQ(renderer->CurrentResultStep(), MatchesWin);
    AwaitRest();
    ExpectSpinEndedOnceWithItsWin();
}

TEST_F(ResultsTest, WhoHurriesTheLightsOfABigWinGetsToItsShower) {
    Land("bigWin");
    AwaitStep(HighlightAll);
    // Unlike the skip of a smaller win, this one moves on by a single step and does not end the
    // spin, so the shower is not lost.
    machine->SkipWinnings();
    EXPECT_EQ(renderer->CurrentResultStep(), MatchesWin);
    Step();
    EXPECT_TRUE(Shower());
    EXPECT_FALSE(machine->SpinButton()->Interactable());
    AwaitRest();
    ExpectSpinEndedOnceWithItsWin();
}

TEST_F(ResultsTest, WhatAShowHasBroughtToTheMeterIsNotCountedAgain) {
    std::int64_t leftToCount = 0;
    // The listener refers to leftToCount itself, so the value set in each round of the loop
    // applies to the spin that follows.
    const auto bring = [&] { renderer->Bring(machine->ActiveController()->AllWinnings() - leftToCount, 0); };
    GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, bring});
    for (const bool isAllSeen : {true, false}) {
        leftToCount = isAllSeen ? 0 : 1;
        Land("win");
        const std::string brought = Meter();
        AwaitStep(MatchesWin);
        EXPECT_EQ(Meter(), brought);
        // With everything brought, the step ends almost at once. With a single coin left there is
        // still something to count, and the usual presentation takes its time.
        EXPECT_EQ(SecondsUntil([&] { return machine->IsAtRest(); }) < 0.2, isAllSeen);
        ExpectSpinEndedOnceWithItsWin();
    }
}

TEST_F(ResultsTest, AShowsCoinsGetAShowerOnlyWhenTheyMakeTheWinAGreaterKindOfGreat) {
    std::string great;
    const auto ask = [&] {
        const std::int64_t bet = machine->ActiveController()->PlayerBet();
        // Both numbers are in bets, and the second is the total reached. Without an earlier
        // celebration 14 is too little and 15 is enough; after 16 it takes 30, and after 31 even
        // 40 adds no greater kind.
        for (const auto& [celebrated, brought] : {std::pair{0, 14}, {0, 15}, {16, 29}, {16, 30}, {31, 40}}) {
            renderer->NoteCelebrated(celebrated * bet);
            great += renderer->MakesGreat(brought * bet) ? '!' : '.';
        }
        // Takes the trial values back, so that the spin's own celebration is not judged against 31
        // bets.
        renderer->NoteCelebrated(0);
    };
    GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, ask});
    Land("megaWin");
    ASSERT_GE(machine->ActiveController()->CurrentSpinWinMultiplier(), 30);
    EXPECT_EQ(great, ".!.!.");
}

TEST_F(ResultsTest, ABannerComesWithTheShowsCoinsThatEarnItAndNothingWaitsForItLater) {
    // Declared outside the listener so that the handle of the routine outlives the call that
    // starts it.
    Running show;
    const auto bring = [&] { show = Routines::Start(renderer->BringPart(machine->ActiveController()->AllWinnings(), 0)); };
    GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, bring});
    Land("niceWin");
    // Checked right after landing: the banner belongs to the moment when the coins arrive, not to
    // the later MatchesWin step.
    EXPECT_TRUE(machine->WinMessageView()->OwnerSceneObject().IsActive());
    AwaitStep(MatchesWin);
    // The coins and their banner have already been seen, so nothing is left to wait for.
    EXPECT_LT(SecondsUntil([&] { return machine->IsAtRest(); }), 0.2);
    ExpectSpinEndedOnceWithItsWin();
}

TEST_F(ResultsTest, AfterAPartsCoinShowerTheRestIsStillWithheld) {
    const auto withhold = [&] { renderer->Withhold(machine->ActiveController()->AllWinnings()); };
    GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, withhold});
    Land("megaWin");
    // The spin comes to rest with its whole win withheld, so the part below is brought while no
    // result step is running.
    AwaitRest();
    const std::int64_t rest = machine->ActiveController()->PlayerBet();
    // Brings everything but one bet. That is still enough for a shower, and the shower must not
    // release the bet that was kept back.
    Running show = Routines::Start(renderer->BringPart(machine->ActiveController()->AllWinnings() - rest, 0));
    ASSERT_TRUE(StepUntil(Shows<BaseCoinShowerViewComponent>));
    // The handle turns false when the routine has finished, which includes the shower it waits
    // for.
    ASSERT_TRUE(StepUntil([&] { return !show; }));
    EXPECT_EQ(renderer->Withheld(), rest);
}

TEST_F(ResultsTest, InTurboModeOnlyWhatABigWinsMessageWillCoverIsShownForLonger) {
    machine->OnTurboModeButtonToggle(true);
    // The message of a big win will hide the symbols, so they are lit for 0.7 seconds and not for
    // 0.33.
    for (const auto& [win, seconds] : {std::pair{"niceWin", 0.33}, {"bigWin", 0.7}}) {
        Land(win);
        AwaitStep(HighlightAll);
        EXPECT_NEAR(SecondsUntil([&] { return renderer->CurrentResultStep() == MatchesWin; }), seconds, 0.1) << win;
        AwaitRest();
    }
}

TEST_F(ResultsTest, ABigWinRingsOnUntilTheMusicReturnsAndFallsSilentForAPlayerWhoGoesOn) {
    const auto rings = [] { return GameEngine::AudioManager()->IsClipPlaying(AudioChannelTypeEnum::SFX, "afterglowSound"); };
    for (const bool goesOn : {false, true}) {
        Land("bigWin");
        ASSERT_TRUE(StepUntil(rings));
        if (goesOn) Tap("skipButton");
        StepSeconds(0.7);
        // After 0.7 seconds the sound must still be heard if nobody tapped, and must be gone if
        // the player did.
        EXPECT_EQ(rings(), !goesOn);
        AwaitRest();
    }
}

TEST_F(ResultsTest, ASkippedBigWinShowsItsTotalAtOnce) {
    Land("bigWin");
    SkipShower();
    const std::string total = FormatCount(machine->ActiveController()->AllWinnings());
    EXPECT_EQ(Shower()->OwnerSceneObject().Find("winningsText")->Get<Label>()->Text(), total);
    EXPECT_EQ(Meter(), total);
    // There is no AwaitRest before this, since the skip itself should have ended the spin.
    ExpectSpinEndedOnceWithItsWin();
    EXPECT_THAT(LitCells(), testing::HasSubstr("#")) << "nothing tells what has won it";
}

TEST_F(ResultsTest, TheSizeOfAWinChoosesOneCelebration) {
    const auto celebrationOf = [&](double multiplier) {
        // Removes the celebration of the previous call, which would otherwise be read again as
        // part of this one.
        renderer->ClearMainWinnings();
        machine->WinMessageView()->ShowMessage(multiplier, *renderer->CoinShowerController());
        StepSeconds(0.5);
        // The text joins whatever is visible, so two celebrations at the same time would give a
        // string that matches none of the expected ones.
        std::string shown = Shower() ? Shower()->OwnerSceneObject().Name() : "";
        if (Shows<BaseBigWinPopupView>()) shown += "popup";
        const SceneObject& banner = machine->WinMessageView()->OwnerSceneObject();
        if (banner.IsActive()) shown += banner.Find("winMessageText")->Get<Label>()->Text();
        for (const char* part : {"levelTwoContainer", "levelThreeContainer", "fancyBorder"})
            if (banner.Find(part)->IsActiveInHierarchy()) shown += std::string(" ") + part;
        return shown;
    };
    // The multipliers just below and at 5 mark the lower limit; the others are each enough for the
    // next kind of celebration.
    EXPECT_EQ(celebrationOf(4.9), "");
    EXPECT_EQ(celebrationOf(5), "NICE WIN!");
    EXPECT_EQ(celebrationOf(8), "GREAT WIN! levelTwoContainer");
    EXPECT_EQ(celebrationOf(14), "SUPER WIN! levelThreeContainer");
    EXPECT_EQ(celebrationOf(30), "MegaWinCoinShower");
    EXPECT_FALSE(Shower()->OwnerSceneObject().Find("jackpotFireworks")->IsActive());

    // Changes the shared settings of this level, so the same multiplier of 5 now opens the popup
    // and no banner.
    GameEngine::GetVO<SlotWinMessagesSetVO>("NiceWin")->ShowBigWinPopup = true;
    EXPECT_EQ(celebrationOf(5), "popup");
    // With the half second inside celebrationOf, the popup has had 4.2 seconds to close by itself.
    StepSeconds(3.7);
    EXPECT_FALSE(Shows<BaseBigWinPopupView>());

    Forge(machine->Data()).ProgressivesWins = 1;
    // A jackpot gets its shower even at a multiplier of 1, where an ordinary win gets nothing.
    EXPECT_EQ(celebrationOf(1), "JackpotCoinShower");
    EXPECT_TRUE(Shower()->OwnerSceneObject().Find("jackpotContainer")->IsActive());
    // At 30 the mega win keeps its own shower and the jackpot only adds fireworks to it.
    EXPECT_EQ(celebrationOf(30), "MegaWinCoinShower");
    EXPECT_TRUE(Shower()->OwnerSceneObject().Find("jackpotFireworks")->IsActive());
    Forge(machine->Data()).MysteryProgressivesWins = 1;
    // The mystery jackpot comes first, although the multiplier is 30 and the other jackpot is
    // still set.
    EXPECT_EQ(celebrationOf(30), "MysteryJackpotCoinShower");
}

TEST_F(ResultsTest, ABigWinThatIsAJackpotIsCalledOne) {
    // Every level gets the same shower, so differences in the title can come only from the
    // jackpot.
    for (const auto& level : GameEngine::GetVOList<SlotWinMessagesSetVO>()) level->CoinsShowerAsset = "BigWinCoinShower";
    const auto titleWith = [&](std::int64_t jackpot) {
        renderer->ClearMainWinnings();
        Forge(machine->Data()).ProgressivesWins = jackpot;
        machine->WinMessageView()->ShowMessage(30, *renderer->CoinShowerController());
        StepSeconds(0.5);
        const SceneObject& shower = Shower()->OwnerSceneObject();
        return shower.Find("headline/label")->Get<Label>()->Text() + (shower.Find("heaps")->IsActive() ? " with gold" : "");
    };
    EXPECT_EQ(titleWith(0), "BIG WIN!");
    EXPECT_EQ(titleWith(10), "JACKPOT! with gold");
    Land("niceWin");
    // Now the spin has a win of its own besides the jackpot, so the title stays general and only
    // the gold tells of the jackpot.
    EXPECT_EQ(titleWith(10), "BIG WIN! with gold");
}

TEST_F(ResultsTest, ABigWinThatStartsFreeSpinsIsCollectedAfterThem) {
    for (const auto& level : GameEngine::GetVOList<SlotWinMessagesSetVO>()) {
        // With a minimum of 0, even a small win opens the shower whose button is read here.
        level->MinBetMultiplier = 0;
        level->CoinsShowerAsset = "BigWinCoinShower";
    }
    // A win that leads into free games is not collected yet, so its button must not promise that.
    for (const auto& [outcome, button] : {std::pair{"win", "COLLECT"}, {"freeGames", "CONTINUE"}}) {
        Land(outcome);
        ASSERT_TRUE(StepUntil([] { return IsShown("skip/prompt/label"); }));
        EXPECT_EQ(TextOf("skip/prompt/label"), button);
        Tap("skipButton");
    }
}

TEST_F(ResultsTest, ASkippedShowerDoesNotEndTheFreeGameIntroBehindIt) {
    for (const auto& level : GameEngine::GetVOList<SlotWinMessagesSetVO>()) {
        level->MinBetMultiplier = 0;
        level->CoinsShowerAsset = "BigWinCoinShower";
    }
    Land("freeGames");
    SkipShower();
    ASSERT_TRUE(StepUntil(Shows<BaseFreeGameIntroSequenceView>, 2));
    // Long enough for a late effect of the skip to end the intro that has taken the shower's
    // place.
    StepSeconds(3);
    EXPECT_EQ(renderer->CurrentResultStep(), FreeGameSequence);
    EXPECT_EQ(endedSpins, 0);
    ASSERT_TRUE(StepUntil([&] { return machine->IsSpinning(); }));
    // The spin that won the free games counts as ended only when the first free spin starts.
    EXPECT_EQ(endedSpins, 1);
}

TEST_F(ResultsTest, AClearedShowerDoesNotHoldTheNextWin) {
    // The second asset is none of the built-in showers, so it must be loaded first.
    for (const char* assetId : {"EpicWinCoinShower", "MoonLampScreen"}) {
        renderer->CoinShowerController()->DisplayCoinShower(assetId);
        // A shower counts as displayed from the moment it is asked for, even while its asset is
        // still loading.
        EXPECT_TRUE(renderer->CoinShowerController()->IsCoinShowerDisplayed());
        // Clears in the same frame. An asset that arrives afterwards must not open a shower or
        // keep the next spin from ending.
        renderer->CoinShowerController()->Clear();
        Land("win");
        AwaitRest();
        ExpectSpinEndedOnceWithItsWin();
    }
}

TEST_F(ResultsTest, WhatHasWonAFeatureRingsWithItsBellAndTheOthersStepBack) {
    const auto symbols = [&] { return ResultSymbols(machine->Reels()); };
    Ask("freeGames");
    Spin();
    AwaitStep(PlayFeatureSound);
    EXPECT_EQ(ResultScatters(machine->Reels()).Count(), 3);
    for (const auto& symbol : symbols()) {
        EXPECT_EQ(symbol->IsAnimating(), symbol->IsScatterSymbol()) << symbol->SymbolId();
        // A red component below 1 means that the symbol is darkened; that must be so for the
        // symbols that are not scatters.
        EXPECT_EQ(symbol->SymbolImage()->GetColor().r < 1, !symbol->IsScatterSymbol()) << symbol->SymbolId();
    }
    renderer->ClearResults();
    EXPECT_FALSE(symbols().Any([](const auto& symbol) { return symbol->IsAnimating() || symbol->SymbolImage()->GetColor().r < 1; }));
}

TEST_F(ResultsTest, WithoutSoundTheBellIsPassedAndTheCountTakesThreeSeconds) {
    GameEngine::AudioManager()->SuspendAudio();
    Land("freeGames");
    // With audio suspended there is no bell to wait for, so the first step seen is already
    // HighlightAll.
    EXPECT_EQ(renderer->CurrentResultStep(), HighlightAll);
    AwaitStep(MatchesWin);
    // Without a tune to follow, the count takes three seconds.
    EXPECT_NEAR(SecondsUntil([&] { return !renderer->WinMeter().IsCounting(); }), 3, 0.1);
    AwaitRest();
    EXPECT_TRUE(IsInSync());
}

TEST_F(ResultsTest, AContinuationWorksOnceAndOnlyInItsOwnStep) {
    Land("win");
    // Both are taken in the same HighlightAll step. Once a continuation is out,
    // OnCurrentStepCompleted must no longer end the step.
    const Delegate<void()> inTime = renderer->Continuation(), late = renderer->Continuation();
    renderer->OnCurrentStepCompleted();
    EXPECT_EQ(renderer->CurrentResultStep(), HighlightAll);
    inTime();
    // The second call and the other continuation come when the step is already over, and must not
    // end MatchesWin too.
    inTime();
    late();
    EXPECT_EQ(renderer->CurrentResultStep(), MatchesWin);
    AwaitRest();
    ExpectSpinEndedOnceWithItsWin();

    Land("win");
    // The step has the same name again but belongs to a new spin, so a continuation from the
    // earlier spin has no effect.
    late();
    EXPECT_EQ(renderer->CurrentResultStep(), HighlightAll);
    // The result is dropped at once, so nobody can end the step any more. The renderer must notice
    // this, report it and go on by itself.
    renderer->Continuation();
    Step(2);
    EXPECT_EQ(renderer->CurrentResultStep(), MatchesWin);
    ExpectError("Nobody will end the result step [HighlightAll]", 1);
}

TEST_F(ResultsTest, ThePreviousWinLeavesTheMeterBeforeQuickReelsStopAndItsTimerNeverWipesTheNextOne) {
    machine->OnTurboModeButtonToggle(true);
    Land("win");
    AwaitRest();
    const std::string previous = Meter();
    Ask("lose");
    Spin();
    // The old sum stays readable while the reels turn and must be gone when they stop.
    EXPECT_EQ(Meter(), previous);
    ASSERT_TRUE(StepUntil([this] { return !machine->IsSpinning(); }, 10));
    EXPECT_EQ(Meter(), "");

    AwaitRest();
    // The win and the lost spin above have both been counted, and the closing check expects
    // exactly one.
    endedSpins = 0;
    Land("win");
    // Leaves time for a timer of the first win to run out while the new sum is on the meter.
    StepSeconds(4);
    ExpectSpinEndedOnceWithItsWin();
}

TEST_F(ResultsTest, WhoSkipsAWinReadsItsSumAndBannerInTheNextSpinUnlessHeHasRested) {
    machine->OnTurboModeButtonToggle(true);
    // Wins, skips, rests for the given time and spins again. Returns the number of frames of that
    // losing spin in which the old sum could still be read.
    const auto framesToRead = [this](double restSeconds) {
        Land("niceWin");
        const std::string sum = FormatCount(machine->ActiveController()->AllWinnings());
        Ask("lose");
        StepSeconds(0.2);
        renderer->Skip();
        StepSeconds(restSeconds);
        Tap("spinButton");
        EXPECT_TRUE(machine->IsSpinning());
        int frames = 0;
        for (; machine->IsSpinning(); Step()) {
            frames += Meter() == sum;
            // The banner and the sum must disappear in the same frame.
            EXPECT_EQ(machine->WinMessageView()->IsVisible(), Meter() == sum);
        }
        EXPECT_EQ(Meter(), "") << "the spin has lost";
        return frames;
    };
    // Whoever goes on after 0.2 seconds has hardly seen the sum, so it stays for at least 30
    // frames. After a rest of two seconds, 15 frames are the most.
    EXPECT_GE(framesToRead(0.2), 30);
    EXPECT_LE(framesToRead(2), 15);
}

// He taps the spin button three times a second while the message with his total is shown.
TEST_F(ResultsTest, WhoTapsOnSeesTheTotalOfHisFreeGamesAndItsButton) {
    Land("lastSpin");
    ASSERT_TRUE(StepUntil(Shows<BaseFreeGameOutroSequenceView>, 900));
    const auto outro = Scene::Root().GetInChildren<BaseFreeGameOutroSequenceView>();
    // The place is looked up once, before the message covers the button, and the taps go there
    // whatever lies on top.
    const Vec2 place = ScriptPlayer::PlaceOf("spinButton");
    int framesWithButton = 0;
    // The view may be gone after a step, so it is tested before it is asked for its step.
    for (int frame = 0; outro && outro->CurrentStep() != SequenceStep::Finish && frame < 300; ++frame) {
        // A press every tenth frame, released two frames later, gives separate taps and not one
        // long press.
        if (frame % 10 == 0) Input::PressPointer(place);
        if (frame % 10 == 2) Input::ReleasePointer(place);
        Step();
        framesWithButton += outro->IsNextButtonInteractionEnabled();
    }
    // Too few frames would mean that the button was hardly seen, too many that the player's taps
    // were ignored. At ten frames per tap the range is one to three taps.
    EXPECT_GE(framesWithButton, 12);
    EXPECT_LE(framesWithButton, 30) << "he means it";
}

TEST_F(ResultsTest, FreeGamesOpenGrowAndCloseWithTheirMessages) {
    Land("lastSpin");
    EXPECT_EQ(renderer->CurrentResultStep(), PlayFeatureSound);
    EXPECT_FALSE(machine->SpinButton()->Interactable());

    ASSERT_TRUE(StepUntil(Shows<BaseFreeGameIntroSequenceView>));
    const auto intro = Scene::Root().GetInChildren<BaseFreeGameIntroSequenceView>();
    StepSeconds(0.6);
    // A click after only 0.6 seconds must not close the message before its number could be read.
    intro->OnNextButtonClick();
    EXPECT_EQ(intro->CurrentStep(), SequenceStep::Message);
    Play("wait 400ms \n expect freeGamesSequenceView/number 10 ");
    Tap("freeGamesSequenceView/nextButton");
    EXPECT_NEAR(SecondsUntil([&] { return machine->IsSpinning(); }), 0.5, 0.1);

    ASSERT_TRUE(StepUntil([&] { return machine->IsExtraSpinsAwarded() && renderer->CurrentResultStep() == AdditionalSpinsSequence; }, 600));
    EXPECT_EQ(LitCells().find('#'), std::string::npos) << "the message would cover the win";
    const std::string wonBefore = Meter();
    Play("wait 1s \n expect additionalFreeSpinsSequenceView/number 5 \n expect additionalFreeSpinsSequenceView/caption EXTRA SPINS");
    // A skip during the message must neither close it nor start the count of the win behind it.
    machine->SkipWinnings();
    EXPECT_EQ(renderer->CurrentResultStep(), AdditionalSpinsSequence);
    EXPECT_EQ(Meter(), wonBefore) << "the message comes before the count, also for who hurries";
    AwaitStep(LateHighlightAll);
    // The symbols that stayed dark behind the message are lit in this later step.
    EXPECT_NE(LitCells().find('#'), std::string::npos);

    ASSERT_TRUE(StepUntil(Shows<BaseFreeGameOutroSequenceView>, 600));
    // The meter shows the sum of the whole feature at the end, not the win of the last spin.
    const std::string total = FormatCount(renderer->AccumulatedWinnings());
    EXPECT_EQ(Meter(), total);
    Play("wait 2s \n expect featureCompleteSequenceView/number " + total);
    EXPECT_NEAR(SecondsUntil([&] { return machine->IsInStandardGame(); }), 3.2, 0.3);
    // The 10 free spins, the 5 extra ones and the spin that won them make 16.
    EXPECT_EQ(endedSpins, 16);
    EXPECT_TRUE(IsInSync());
}

// Free spins can close with two kinds of message. This machine has one, and the template "freeGamesComplete" is the other.
TEST_F(ResultsTest, TheClosingMessageHasCoinsToCollectOrOnlyGoesOn) {
    // Puts the second message under the same machine, so the loop can find both by name.
    Template::Load("freeGamesComplete")->Instantiate(&machine->OwnerSceneObject());
    for (const std::string name : {"featureCompleteSequenceView", "freeGamesComplete"})
        for (const std::int64_t won : {0, 12500, 0}) {
            SCOPED_TRACE(Format("{0} with {1}", name, won));
            machine->OwnerSceneObject().Find(name)->Get<BaseSlotGameUISequenceView>()->StartSequence(machine, won);
            Play("wait 2s");
            EXPECT_EQ(TextOf(name + "/heading/label"), won ? "TOTAL WIN" : "FREE SPINS");
            if (won) {
                EXPECT_EQ(TextOf(name + "/number"), "12,500");
            }
            EXPECT_EQ(TextOf(name + "/nextButton/label"), won ? "COLLECT" : "CONTINUE");
            // Closes the message completely before the same view is started again.
            Play(Format("tap {0}/nextButton \n wait 2s", name));
        }
}

TEST_F(ResultsTest, TheClosingMessagePraisesOnlyMoreThanAPartHasBeenPraisedFor) {
    const std::int64_t bet = machine->ActiveController()->PlayerBet();
    const struct {
        const char* outcome; // with "lose" a new sum begins, of which nothing has been praised
        int celebrated, won;
        const char* praise;
    } cases[] = {{"niceWin", 0, 28, "BIG WIN!"}, {"niceWin", 20, 28, ""}, {"niceWin", 20, 35, "MEGA WIN!"}, {"lose", 20, 28, "BIG WIN!"}};
    for (const auto& [outcome, celebrated, won, praise] : cases) {
        PlayOutcome(outcome);
        renderer->OnNewSpin();
        // Must come after OnNewSpin and before OnGameChanged, since the test is about whether the
        // note survives the change of game.
        renderer->NoteCelebrated(celebrated * bet);
        renderer->OnGameChanged(false); // as at the end of respins; the message must still know what was celebrated in them
        Child("featureCompleteSequenceView")->Get<BaseSlotGameUISequenceView>()->StartSequence(machine, won * bet);
        Play("wait 2s");
        EXPECT_EQ(TextOf("featureCompleteSequenceView/spoils/verdict"), praise) << won;
        Play("tap featureCompleteSequenceView/nextButton \n wait 2s");
    }
}

TEST_F(ResultsTest, NoMessageClosesBeforeItsPraiseCouldBeRead) {
    SceneObject* const screen = &machine->OwnerSceneObject();
    const auto total = Template::Load("freeGamesComplete")->Instantiate<BaseFreeGamesCompleteView>(screen);
    const auto prize = Template::Load("wheelOutro")->Instantiate<WheelMessageView>(screen);
    const auto ribbon = Template::Load("winAnnouncement")->Instantiate<AnnouncementView>(screen);
    PlayOutcome("niceWin");
    // 28 bets, which earn "BIG WIN!" when nothing has been celebrated before.
    const std::int64_t won = 28 * machine->ActiveController()->PlayerBet();
    // The three views are started by different methods, so each is paired with its own start; the
    // rest of the test needs only their common base.
    const std::pair<Ref<BaseSlotGameUISequenceView>, std::function<void()>> messages[] = {
        {total, [&] { total->StartSequence(machine, won); }},
        {prize, [&] { prize->Tell(machine, won, {}); }},
        {ribbon, [&] { ribbon->AnnounceWin(machine, "RESPINS", won, {}); }},
    };
    for (const auto& [message, start] : messages) {
        SCOPED_TRACE(message->OwnerSceneObject().Name());
        // The same sum is praised three times, so each message has to begin as after a new spin.
        renderer->OnNewSpin();
        start();
        // Clicks in every frame, as the most impatient player would, and stops in the first frame
        // in which the message agrees to close.
        ASSERT_TRUE(StepUntil([&] {
            message->OnNextButtonClick();
            return message->CurrentStep<int>() == int(SequenceStep::Finish);
        }));
        const Ref<SceneObject> praise = message->OwnerSceneObject().Find("verdict");
        EXPECT_EQ(praise->Get<Label>()->Text(), "BIG WIN!");
        // The praise must have grown to about its full size by then, not just have been created.
        EXPECT_NEAR(praise->Scale().x, 1, 0.2);
        const auto fader = praise->GetInParent<CanvasGroup>();
        // A praise without a CanvasGroup above it cannot be faded out, so a missing one passes.
        EXPECT_TRUE(!fader || fader->Alpha() > 0.9f) << "nobody sees it";
        StepSeconds(1);
    }
}

TEST_F(ResultsTest, TheClosingMessageDependsOnWhetherAnythingWasWon) {
    const auto view = Template::Load("freeGamesComplete")->Instantiate<BaseFreeGamesCompleteView>(&machine->OwnerSceneObject());
    for (const std::int64_t won : {0, 12500}) {
        view->StartSequence(machine, won);
        // Exactly one of the two animations is active: one for a total, the other for no win at
        // all.
        EXPECT_EQ(view->OwnerSceneObject().Find("youHaveWonAnimator")->IsActive(), won > 0);
        EXPECT_EQ(view->OwnerSceneObject().Find("freeGamesCompleteAnimator")->IsActive(), won == 0);
        EXPECT_FALSE(view->IsNextButtonInteractionEnabled());
        StepSeconds(1.5);
        // The step between press and release lets the game see the pointer held down for a frame.
        // The point is near a corner of the screen, away from the button.
        Input::PressPointer({20, 20}), Step(), Input::ReleasePointer({20, 20});
        StepSeconds(0.5);
        EXPECT_FALSE(view->IsVisible()) << "a tap anywhere closes it";
    }
}

}
}
