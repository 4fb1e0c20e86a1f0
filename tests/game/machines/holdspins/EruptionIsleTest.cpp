#include "game/machines/holdspins/EruptionIsle/EruptionIsleMachineView.h"

#include "game/machines/holdspins/EruptionIsle/EruptionIsleSettings.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using EruptionIsle::EruptionIsleMachineView;

struct EruptionIsleTest : MachineFixture {
    static std::string TextOf(std::string_view path) { return Child(path)->GetInChildren<Label>(Search::IncludeInactive)->Text(); }
    static std::string Gems() {
        return Text::Join(List<std::string>{TextOf("rubyMeter/label"), TextOf("sapphireMeter/label"), TextOf("jadeiteMeter/label"),
                                            TextOf("opalMeter/label")},
                          " ");
    }
    static int Lava() {
        int states = 0;
        while (states < 5 && Child(Format("volcanoStates{0}", states))->IsActive()) ++states;
        return states;
    }
    static Ptr<const EruptionIsleSlotDataSTO> Record() { return Machine()->Data<EruptionIsleSlotDataSTO>(); }
    // The blocks on screen and what they pay, in bets: "TwoXThree 10".
    static std::string Blocks() {
        List<std::string> blocks;
        for (const auto& view : Cast<EruptionIsleMachineView>(Machine())->CurrentBlockSymbols())
            blocks.Add(Format("{0} {1}", view->BlockInfo->BlockType, view->BlockInfo->Value / Machine()->ActiveController()->PlayerBet()));
        return Text::Join(blocks, ", ");
    }
    static std::string Wilds() { return Rules::CellText::Write(StickyMap(Machine()->Reels()).Cells()); }

    void Start(const char* outcome) { EnterAndSpin("EruptionIsle", outcome); }
    void PlayUntilResult(int reply) {
        PlayUntil(
            [&] { return replies.Count() == reply && Machine()->IsResultReceived() && !Machine()->IsSpinning() && !Machine()->IsHeld(); });
    }
};

TEST_F(EruptionIsleTest, VolcanoesFeedTheLargeOneAndThrowGemsIntoTheMetersOfTheirBet) {
    Start("gems");
    EXPECT_EQ(Gems(), "8 8 8 8");
    ASSERT_TRUE(StepUntil([] { return Child("rubyImage")->IsActive(); }));
    EXPECT_EQ(Gems(), "8 8 8 8");
    ASSERT_TRUE(StepUntil([] { return !Child("rubyImage")->IsActive(); }));
    EXPECT_EQ(Gems(), "9 8 8 8");
    ASSERT_TRUE(StepUntil([] { return Child("opalImage")->IsActive(); }));
    EXPECT_TRUE(Machine()->IsHeld());
    WaitIdle();
    EXPECT_EQ(Gems(), "9 8 8 9");
    EXPECT_EQ(Lava(), 1);

    PlayOutcome("volcano");
    EXPECT_EQ(Lava(), 4);
    ChangeBet(1);
    EXPECT_EQ(Gems(), "8 8 8 8");
    EXPECT_EQ(Lava(), 1);
    ChangeBet(-1);
    EXPECT_EQ(Lava(), 4);
}

TEST_F(EruptionIsleTest, LavaSetsIntoGrowingBlocksAndTheBiggestWinsTheJackpot) {
    Start("blocks");
    const std::int64_t bet = Machine()->ActiveController()->PlayerBet();
    ASSERT_TRUE(StepUntil([] { return Child("featureSpinCounterContainer")->IsActive(); }, 30));
    EXPECT_EQ(TextOf("lockNWinSpinsText"), "3 SPINS LEFT");
    EXPECT_FALSE(Child("waysBadgeContainer")->IsActive());
    ASSERT_TRUE(StepUntil([] { return Machine()->IsReadyToSpin(); }));
    EXPECT_EQ(Machine()->SpinButtonSubText()->Text(), "TAP TO SPIN");
    EXPECT_TRUE(StepUntil([] { return IsShown("holdHint"); }, 5)) << "which plays all";
    Spin();
    EXPECT_EQ(TextOf("lockNWinSpinsText"), "2 SPINS LEFT");
    PlayUntilResult(2);
    EXPECT_THAT(Blocks(), testing::HasSubstr("TwoXThree 10"));
    PlayUntilResult(3);
    EXPECT_THAT(Blocks(), testing::HasSubstr("ThreeXThree 20"));
    EXPECT_EQ(TextOf("lockNWinSpinsText"), "3 SPINS LEFT");

    List<std::string> told;
    PlayUntil([&] {
        for (const auto& view : Cast<EruptionIsleMachineView>(Machine())->CurrentBlockSymbols())
            if (const std::string text = view->LavaBallText()->Text(); view->BlockInfo->Width == 3 && !told.Contains(text)) told.Add(text);
        return Machine()->IsAtRest() && !Session().round;
    });
    const Reply& last = replies.Last();
    const std::int64_t lava = last.record["TotalAdditionalPay"].AsInt64(), mini = last.record["ProgressivesWins"].AsInt64();
    EXPECT_THAT(
        told, testing::ElementsAre("20K", FormatCount(lava), testing::HasSubstr("+ MINI " + FormatCount(mini)), FormatCount(lava + mini)));
    EXPECT_EQ(PaidSpins(), 1);
    EXPECT_GE(last.record["TotalAdditionalPay"].AsInt64(), 20 * bet);
    EXPECT_GE(last.record["ProgressivesWins"].AsInt64(), 10 * bet);
    EXPECT_EQ(highestWinShown, last.record["TotalAdditionalPay"].AsInt64() + last.record["ProgressivesWins"].AsInt64());
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), highestWinShown);
    EXPECT_EQ(Blocks(), "");
    EXPECT_TRUE(Child("waysBadgeContainer")->IsActive());
    ChangeBet(1);
    EXPECT_GT(Machine()->ActiveController()->PendingPlayerBet(), bet);
}

TEST_F(EruptionIsleTest, FullReelsAreSeenBeforeTheySetIntoOneBlockWhichNamesTheGrand) {
    Start("grand");
    ASSERT_TRUE(StepUntil([] { return Child("featureSpinCounterContainer")->IsActive() && Machine()->IsReadyToSpin(); }, 30));
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsHeld(); });
    const std::string before = Blocks();
    StepSeconds(1.5);
    EXPECT_EQ(Blocks(), before);
    ASSERT_TRUE(StepUntil([] { return Blocks() == "FiveXThree 100"; }));
    const auto block = Cast<EruptionIsleMachineView>(Machine())->CurrentBlockSymbols().First();
    const std::string grand = "+ GRAND " + FormatCount(replies.Last().record["ProgressivesWins"].AsInt64());
    EXPECT_TRUE(StepUntil([&] { return Text::Contains(block->LavaBallText()->Text(), grand); }));
    WaitIdle();
}

TEST_F(EruptionIsleTest, TheLavaThatHasWonLockNWinRingsBeforeItsMessage) {
    const auto dimmed = [] {
        int count = 0;
        for (const auto& reel : Machine()->Reels())
            for (const auto& symbol : reel->CurrentResultSymbols()) {
                const bool isLava = symbol->SymbolId() == EruptionIsle::GameSettings().EruptionIsleLavaBallSymbolId();
                EXPECT_FALSE(isLava && symbol->IsDimmed());
                count += symbol->IsDimmed();
            }
        return count;
    };
    Start("noLava");
    PlayUntil([&] { return dimmed() > 0; });
    EXPECT_EQ(dimmed(), 10);
    EXPECT_FALSE(Child("lockNWinIntro/message")->IsActive());
    PlayUntil([] { return Child("featureSpinCounterContainer")->IsActive(); });
    EXPECT_EQ(dimmed(), 0);
}

TEST_F(EruptionIsleTest, AutoSpinsRunLockNWinAndGoOnAfterIt) {
    Enter("EruptionIsle");
    Ask("lose noLava lose lose lose lose lose lose lose lose");
    StartAutoSpins(10);
    PlayUntil([&] { return replies.Count() == 5; });
    EXPECT_TRUE(Machine()->IsAutoSpin() || Machine()->IsSpinning());
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 10);
}

TEST_F(EruptionIsleTest, AHeldButtonPlaysLockNWinOnceItHasBegunAndBuysNoSpins) {
    const auto hold = [] { ScriptPlayer().Hold(Machine()->SpinButton()->OwnerSceneObject().Name(), 1); };
    Enter("EruptionIsle");
    SetTurbo(false);
    Ask("noLava");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsResultReceived(); }));
    hold();
    EXPECT_TRUE(Machine()->IsSpinning());
    ASSERT_TRUE(StepUntil([] { return Machine()->IsAtRest(); }, 30));
    EXPECT_EQ(replies.Count(), 1);
    hold();
    EXPECT_TRUE(StepUntil([&] { return replies.Count() == 4; }, 60));
    WaitIdle();
    EXPECT_EQ(replies.Count(), 4);
}

TEST_F(EruptionIsleTest, AButtonHeldWhileOneSpinOfLockNWinTurnsPlaysTheOthers) {
    Enter("EruptionIsle");
    SetTurbo(false);
    Ask("noLava");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsAtRest(); }, 30));
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsResultReceived(); }));
    ScriptPlayer().Hold(Machine()->SpinButton()->OwnerSceneObject().Name(), 1);
    EXPECT_TRUE(StepUntil([&] { return replies.Count() == 4; }, 60));
}

TEST_F(EruptionIsleTest, ResumedLockNWinHasItsBlocksAndGoesOnWithoutABet) {
    Start("blocks");
    PlayUntilResult(3);
    const auto places = [] {
        return Child("blockSymbolsContainer")->Children().Select([](const SceneObject* block) { return block->WorldPosition(); });
    };
    const std::string blocks = Blocks();
    const List<Vec2> placesBefore = places();
    RestartAndResume();
    EXPECT_EQ(Blocks(), blocks);
    EXPECT_THAT(places(), testing::UnorderedElementsAreArray(placesBefore));
    EXPECT_EQ(TextOf("lockNWinSpinsText"), "3 SPINS LEFT");
    EXPECT_FALSE(Machine()->CanLeave());
    replies.Clear();
    WaitIdle();
    EXPECT_EQ(replies.Count(), 3);
    EXPECT_EQ(PaidSpins(), 0);
    EXPECT_TRUE(IsInSync());
}

TEST_F(EruptionIsleTest, AFeatureCutOffBeforeItsFirstSpinIsStillPlayed) {
    for (const char* outcome : {"noLava", "opal"}) {
        SCOPED_TRACE(outcome);
        replies.Clear();
        Start(outcome);
        ASSERT_TRUE(StepUntil([&] { return replies.Count() == 1 && !Machine()->IsSpinning(); }, 30));
        RestartAndResume();
        EXPECT_TRUE(Machine()->IsInFreeGame() || !Machine()->CanLeave());
        WaitIdle();
        EXPECT_GE(replies.Count(), 4);
        EXPECT_EQ(PaidSpins(), 1);
        EXPECT_TRUE(IsInSync());
    }
}

// Plays one of the four free games, which are named after gems. The wheel must stop on the gem, whose meter sets the number of spins. The
// wilds on screen must be those that the backend has paid, and a restart in the middle must change nothing.
struct EruptionIsleGemTest : EruptionIsleTest, testing::WithParamInterface<const char*> {};

TEST_P(EruptionIsleGemTest, PlaysItsFreeGame) {
    const std::string gem = GetParam();
    std::string outcome = gem;
    outcome[0] = char(std::tolower(outcome[0]));
    Start(outcome.c_str());
    ASSERT_TRUE(StepUntil([] { return Child("wheelStage")->IsActive(); }, 30));
    StepSeconds(2.6);
    const auto wheel = Child("wheelView")->Get<Wheel>();
    EXPECT_THAT(wheel->UnderPointer(), testing::AnyOf(0, 1, 2, 3));
    EXPECT_EQ(wheel->Angle(), wheel->EndAngle(45.0f * float(wheel->UnderPointer()), 3));
    EXPECT_FALSE(Child("freeGamesSequenceView")->IsActive());
    PlayUntil([&] { return Machine()->IsInFreeGame() && replies.Count() == 3; });
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), Record()->NumberOfFreeSpins + 2);
    EXPECT_FALSE(Child("gemMetersView")->IsActive());
    PlayUntil([&] { return Machine()->IsShowingWinnings(); });
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());

    const std::string wilds = Wilds();
    RestartAndResume();
    EXPECT_EQ(Wilds(), gem == "Jadeite" ? wilds : "");
    EXPECT_FALSE(Child("gemMetersView")->IsActive());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_TRUE(Child("gemMetersView")->IsActive());
    EXPECT_EQ(Gems(), "8 8 8 8");
    EXPECT_EQ(Lava(), 0);
}

INSTANTIATE_TEST_SUITE_P(, EruptionIsleGemTest, testing::Values("Ruby", "Sapphire", "Jadeite", "Opal"));

TEST(EruptionIsleRecords, TheFirstOfTheLargestBlocksIsTheBiggest) {
    EruptionIsleSlotDataSTO data;
    const auto add = [&](int width, int height) {
        return data.BlockSymbolsList.Add(Create<EruptionIsleBlockSymbol>(EruptionIsleBlockSymbol{.Height = height, .Width = width}));
    };
    const auto single = add(1, 1);
    EXPECT_FALSE(data.IsBiggestBlock(single));
    const auto small = add(2, 2), large = add(2, 3), other = add(3, 2);
    EXPECT_TRUE(data.IsBiggestBlock(large));
    EXPECT_FALSE(data.IsBiggestBlock(small) || data.IsBiggestBlock(other) || data.IsBiggestBlock(single));
}

struct EruptionIsleSettingsTest : FrameworkTest {};

TEST_F(EruptionIsleSettingsTest, OnlyTheKnownBlocksHaveASize) {
    SetSetting("EruptionIsleTwoThreeBlockSize", "2.5&3");
    const auto settings = EruptionIsle::GameSettings();
    EXPECT_EQ(settings.GetEruptionIsleBlockSize("TwoXThree"), (Vec2{2.5f, 3}));
    EXPECT_EQ(settings.GetEruptionIsleBlockSize("twoxthree"), Vec2{});
}

}
}
