#include "framework/services/audio/IAudioManager.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftLogic.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct HiddenShaftTest : WildMachineFixture {
    void SetUp() override {
        WildMachineFixture::SetUp();
        Enter("HiddenShaft");
    }

    static int WildReels() {
        return Machine()->Reels().Count([](const auto& reel) {
            return reel->CurrentResultSymbols().All([](const auto& symbol) { return symbol->SymbolId() == "HIS_WI"; });
        });
    }
    static int Dynamites() { return Machine()->GetSymbolViewsInResult("HIS_MR").Count(); }
    static bool IsCounterShown() { return Child("respinCounterAnimator")->Get<Animator>()->GetBool("IsVisible"); }
    static std::string Counter() { return Child("respinCounterText")->Get<Label>()->Text(); }
    static std::string MessageText(const char* label) {
        const auto text = Child(Format("respinMessage/{0}", label));
        return text->IsActiveInHierarchy() ? text->Get<Label>()->Text() : "";
    }

    void PlayUntilMessage() {
        PlayUntil([] { return !MessageText("messageText").empty(); });
    }
};

TEST(HiddenShaftDynamite, HasFeaturesOfTheirOwnForTheThirdAndFourthReel) {
    HiddenShaftDynamiteWeightVO row;
    row.AssignedFeature1 = "HIS_GR";
    row.AssignedFeature2 = "RESPIN";
    EXPECT_EQ(row.SymbolOn(1), "HIS_GR");
    EXPECT_EQ(row.SymbolOn(2), "HIS_WI");
    EXPECT_EQ(row.SymbolOn(3), "HIS_GR");
    row.AssignedFeature3 = "HIS_MX";
    EXPECT_EQ(row.SymbolOn(3), "HIS_MX");
}

TEST_F(HiddenShaftTest, TwoDynamitesBlowTwoReelsThatStandThroughTheRespinsAlsoWithoutSound) {
    GameEngine::AudioManager()->ToggleMuteAllChannels(true);
    Ask("motherLode");
    Spin();
    PlayUntilHeld();
    EXPECT_EQ(Dynamites(), 2);
    StepSeconds(1);
    EXPECT_EQ(WildReels(), 0);
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }));
    EXPECT_EQ(WildReels(), 2);
    EXPECT_EQ(Dynamites(), 0);
    EXPECT_EQ(ShownFace(), LastRecord()["SlotFace"].AsText());

    PlayUntilMessage();
    EXPECT_EQ(MessageText("messageText"), "3 RESPINS");
    EXPECT_EQ(MessageText("secondText"), "");
    EXPECT_FALSE(IsCounterShown());
    ASSERT_TRUE(StepUntil([] { return Machine()->IsAtRest(); }));
    StepSeconds(5);
    EXPECT_EQ(replies.Count(), 1) << "the player starts the respins";
    EXPECT_EQ(Counter(), "RESPINS LEFT: 3");
    EXPECT_FALSE(Machine()->InfoButton()->Interactable());

    const std::int64_t before = Stats()->RegularCurrency();
    Ask("lose");
    Spin();
    EXPECT_EQ(TurningReels(), 3);
    EXPECT_EQ(WildReels(), 2);
    EXPECT_EQ(Counter(), "RESPINS LEFT: 2");
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsSpinning(); }));
    EXPECT_EQ(Stats()->RegularCurrency(), before + LastRecord()["MatchesWins"].AsInt64());
    RestartAndResume();
    WaitIdle();
    EXPECT_FALSE(IsCounterShown());
    std::int64_t won = 0;
    for (const Reply& reply : replies) won += reply.won;
    EXPECT_EQ(TextOf("blastTotal/text"), Format("THE BLAST WON {0}", FormatCount(won)));
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), won);
    EXPECT_TRUE(Machine()->InfoButton()->Interactable());
    Spin();
    EXPECT_EQ(TurningReels(), 5);
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 2);
}

TEST_F(HiddenShaftTest, TheReelsThatAreBlownWildRingWithTheMotherLode) {
    Ask("motherLode");
    Spin();
    PlayUntil([] { return Machine()->Reels()[0]->GetSymbolView(0)->IsDimmed(); });
    EXPECT_EQ(WildReels(), 2);
    for (const auto& wild : Machine()->GetSymbolViewsInResult("HIS_WI")) EXPECT_FALSE(wild->IsDimmed());
}

TEST_F(HiddenShaftTest, WhatABlastWinsInAllIsPraisedLikeTheTotalOfFreeSpinsOnceNoWindowCoversIt) {
    Ask("extraRespins");
    Spin();
    PlayUntil([&] { return replies.Count() > 1 && LastRecord()["RemainingRespins"].AsInt64() == 0; });
    Play("tap settingsButton \n wait 20s");
    EXPECT_EQ(TextOf("blastTotal/text"), "");
    Play("tap settingsView/closeButton \n wait 1s");
    EXPECT_THAT(TextOf("blastTotal/text"), testing::StartsWith("THE BLAST WON "));
    EXPECT_THAT(TextOf("blastTotal/spoils/tiers1/verdict"), testing::EndsWith(" WIN!"));
}

TEST_F(HiddenShaftTest, TheWinMeterAddsUpWhatTheBlastWins) {
    const auto shown = [] { return Machine()->ResultsRenderer()->WinMeter().Shown(); };
    Ask("respins");
    Spin();
    PlayUntil([] { return IsCounterShown(); });
    std::int64_t before = 0;
    PlayUntil([&] {
        EXPECT_GE(shown(), std::exchange(before, shown())) << "after " << replies.Count() << " replies";
        return HasFailure() || !IsCounterShown();
    });
    std::int64_t won = 0;
    for (const Reply& reply : replies) won += reply.won;
    EXPECT_GT(won, replies.Last().won);
    EXPECT_EQ(shown(), won);
}

TEST_F(HiddenShaftTest, FreeGamesBehindABlastCountFromNothingForItsSumHasBeenTold) {
    Ask("winningRespinBeforeFreeGames");
    Spin();
    PlayUntil([] { return IsShown("freeGamesSequenceView/message/window"); });
    ASSERT_GT(LastRecord()["AccumulatedWinnings"].AsInt64(), 0);
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), 0);
    replies.Clear();
    PlayUntil([] { return IsShown("featureCompleteSequenceView/message"); });
    std::int64_t won = 0;
    for (const Reply& reply : replies) won += reply.won;
    EXPECT_GT(won, 0);
    EXPECT_EQ(Machine()->ResultsRenderer()->AccumulatedWinnings(), won);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(HiddenShaftTest, AutoSpinsPlayTheRespinsAndThenGoOnWithTheirCountAlsoWhenTheLastOneWinsMore) {
    Ask("lastRespinWinsMore lose lose lose lose");
    StartAutoSpins(5);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 4);
    PlayUntil([&] { return replies.Count() == 4; });
    PlayUntilMessage();
    EXPECT_EQ(MessageText("messageText"), "EXTRA RESPIN");
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), LastRecord()["AccumulatedWinnings"].AsInt64()) << "the win comes first";
    ASSERT_TRUE(StepUntil([] { return !TextOf("blastTotal/text").empty(); })) << "nobody taps";
    StepSeconds(1.9);
    EXPECT_EQ(replies.Count(), 5) << "what the blast has won can be read";
    Play("tap settingsButton \n wait 10s");
    EXPECT_EQ(replies.Count(), 5) << "nobody would see the spin";
    Tap("settingsView/closeButton");
    PlayUntil([&] { return replies.Count() == 6; });
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 3);
    WaitIdle();
    EXPECT_EQ(replies.Count(), 9);
    EXPECT_EQ(PaidSpins(), 5);
}

TEST_F(HiddenShaftTest, WhoEndsHisAutoSpinsWhileTheBlastsSumIsToldCanLeave) {
    Ask("lastRespinWinsMore lose lose lose lose");
    StartAutoSpins(5);
    PlayUntil([] { return Machine()->WaitsFor() == "the respins' sum"; });
    Tap("spinButton");
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 1);
    for (const char* way : {"homeButton", "storeButton", "infoButton"}) EXPECT_TRUE(IsOn(way)) << way;
}

TEST_F(HiddenShaftTest, WhoWantsToLeaveBeforeWonRespinsBeginBetsNoMore) {
    const std::pair<const char*, bool (*)()> moments[] = {
        {"the reels still hide them", [] { return Machine()->IsSpinning() && Machine()->ActiveController()->IsFreeOfCharge(); }},
        {"the dynamite burns", [] { return Machine()->WaitsFor() == "the dynamite"; }}};
    for (const auto& [moment, hasCome] : moments) {
        SCOPED_TRACE(moment);
        replies.Clear();
        Ask("respins lose lose lose lose");
        StartAutoSpins(5);
        PlayUntil(hasCome);
        Tap("spinButton");
        WaitIdle();
        EXPECT_EQ(PaidSpins(), 1);
        EXPECT_TRUE(IsOn("homeButton"));
        LiveSession().asked.Clear();
    }
}

TEST_F(HiddenShaftTest, ALongPressBeforeTheRespinsAreAnnouncedStartsNoSpinsThatCost) {
    Ask("motherLode");
    Spin();
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 1 && Machine()->SpinButton()->Interactable(); }));
    Play("hold spinButton 1s");
    PlayUntilMessage();
    EXPECT_FALSE(Machine()->IsAutoSpin());
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(HiddenShaftTest, ReelsThatStandRaiseNoHopesOfTheLastSpinsScatters) {
    Ask("respinsAndFreeGames");
    Spin();
    PlayUntilMessage();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsAtRest(); }));
    Spin();
    EXPECT_FALSE(IsHeard(Machine()->WindUpSoundId()));
}

TEST_F(HiddenShaftTest, FreeGamesThatComeWithRespinsWaitForTheLastOneAlsoOverAResume) {
    Ask("respinsAndFreeGames");
    Spin();
    PlayUntilMessage();
    EXPECT_EQ(MessageText("secondText"), "AND 8 FREE SPINS");
    ASSERT_TRUE(StepUntil([] { return Machine()->IsAtRest(); }));

    RestartAndResume();
    EXPECT_TRUE(Machine()->IsInStandardGame());
    EXPECT_EQ(WildReels(), 1);
    EXPECT_TRUE(IsCounterShown());
    EXPECT_EQ(Counter(), "RESPINS LEFT: 3");
    EXPECT_FALSE(Child("betUpButton")->Get<Button>()->Interactable());
    PlayUntil([&] { return Machine()->IsInFreeGame(); });
    std::int64_t won = 0;
    for (const Reply& reply : replies) won += reply.won;
    EXPECT_EQ(TextOf("blastTotal/text"), Format("THE BLAST WON {0}", FormatCount(won))) << "before the free games are announced";
    EXPECT_EQ(LastRecord()["RemainingRespins"], 0);
    EXPECT_EQ(Machine()->TotalSpinsText()->Text(), "8");

    RestartAndResume(); // during the free game's intro, before its first spin
    ASSERT_TRUE(Machine()->IsInFreeGame());
    EXPECT_EQ(Machine()->TotalSpinsText()->Text(), "8");
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(HiddenShaftTest, TheLastFreeSpinBlowsAReelWildWhateverItsDynamiteWouldReveal) {
    Ask("freeGames freeSpin freeSpin freeSpin freeSpin freeSpin freeSpin freeSpin freeWilds");
    Spin();
    PlayUntilMessage();
    EXPECT_EQ(replies.Count(), 9);
    EXPECT_EQ(MessageText("messageText"), "3 RESPINS");
    EXPECT_EQ(WildReels(), 1);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(HiddenShaftTest, RespinsOfTheLastFreeSpinUseNoSpinAndGoOnAfterAResume) {
    Ask("lastSpin");
    Spin();
    PlayUntil([&] { return replies.Count() == 4; });
    EXPECT_EQ(LastRecord()["ExtraRespins"], 1);
    EXPECT_EQ(Machine()->CurrentSpinText()->Text(), "2");
    RestartAndResume();
    ASSERT_TRUE(Machine()->IsInFreeGame());
    EXPECT_EQ(WildReels(), 3);
    EXPECT_TRUE(IsCounterShown());
    EXPECT_TRUE(StepUntil([] { return Counter() == "RESPINS LEFT: 2"; }, 3)) << "the next one starts";
    EXPECT_EQ(Machine()->CurrentSpinText()->Text(), "2");
    WaitIdle();
    EXPECT_EQ(replies.Count(), 7);
    EXPECT_TRUE(IsInSync());
}

TEST_F(HiddenShaftTest, TheMeterOfAJackpotLightsUpOnceTheDynamiteHasShownTheOre) {
    const auto litSlot = [] { return Child("jackpots")->Get<JackpotRow>()->LitSlot(); };
    Ask("gold");
    Spin();
    PlayUntil([&] {
        EXPECT_TRUE(Dynamites() == 0 || litSlot() == -1);
        return !Machine()->IsSpinning() && Dynamites() == 0;
    });
    PlayUntil([] { return IsShown("callOut/sign"); });
    EXPECT_EQ(litSlot(), Child("jackpots")->Get<JackpotRow>()->SlotOf(JackpotTypeEnum::Gold));
    EXPECT_EQ(TextOf("callOut/timesText"), "GOLD JACKPOT!");
}

TEST_F(HiddenShaftTest, BronzeOreCelebratesOnlyWhenItHasWon) {
    const auto celebrates = [](const char* id) {
        return Machine()->GetSymbolViewsInResult(id).Any([](const auto& symbol) { return symbol->IsAnimating(); });
    };
    Ask("bronze");
    Spin();
    PlayUntil([] { return Machine()->IsShowingWinnings(); });
    EXPECT_TRUE(celebrates("HIS_JP"));
    EXPECT_TRUE(IsHeard("HiddenShaftEureka"));
    WaitIdle();
    Ask("silverAndBronzeOre");
    Spin();
    PlayUntil([&] { return celebrates("HIS_GR"); });
    EXPECT_FALSE(celebrates("HIS_JP"));
}

}
}
