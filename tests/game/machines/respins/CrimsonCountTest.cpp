/*
 * Checks the CrimsonCount machine, where symbols stick to the reels for a few spins while a moon
 * changes, separately for each bet. The stuck cells and the ways on screen are compared with the
 * state in the last reply, looked up by the current bet. Respins run on 17 independent cells and
 * free games can wake a vampire; both take the stuck symbols off the reels. The static helpers
 * read the screen as it is at the call, so their timing matters.
 */
#include "engine/render/Sprite.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/respins/CrimsonCount/CrimsonCountReels.h"
#include "game/machines/respins/CrimsonCount/CrimsonCountSlotDataSTO.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/game/slots/respins/RespinFixture.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

struct CrimsonCountTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("CrimsonCount");
    }

    static std::string Ways() { return Child("waysBadge/label")->Get<Label>()->Text(); }
    static std::string Moon() { return Child("moon/phase")->Get<Image>()->GetSprite()->Name(); }
    static List<Cell> Stuck() { return StickyMap(Machine()->Reels()).Cells(); }
    static int Glowing() {
        int count = 0;
        for (const auto& reel : Machine()->Reels())
            for (const auto& symbol : reel->CurrentDisplayedSymbolsList()) {
                const auto glow = symbol->OwnerSceneObject().FindChild("stickyOverlay");
                count += glow && glow->IsActive();
            }
        return count;
    }
    static std::int64_t CoinCounter() { return Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(); }

    // The cells of the stuck symbols at the current bet, from the last reply.
    List<Cell> Listed() const {
        List<Cell> cells;
        // The reply can hold a state per bet; choosing by the pending bet lets the result follow
        // ChangeBet without a new spin.
        for (const JsonValue& bet : replies.Last().record["StateMap"]["CCOState"].Items())
            if (bet["BetMultiplier"].AsInt64() == Machine()->ActiveController()->PendingPlayerBetMultiplier())
                for (const JsonValue& symbol : bet["TransferSymbolsList"].Items())
                    cells.Add({symbol["Col"].AsInt(), symbol["Row"].AsInt()});
        // Sorted, because lists are compared element by element and the order in the reply need
        // not match the screen's.
        cells.Sort();
        return cells;
    }
    // Multiplies the free rows of the reels: 3 x 4 x 3 x 4 x 3 = 432 with nothing stuck. Each
    // stuck symbol takes a row from its reel, so a single one on the first reel leaves 2 x 144 =
    // 288.
    static std::string WaysOver(const List<Cell>& stuck) {
        int ways = 1;
        for (int col = 0; col < 5; ++col) ways *= (col % 2 ? 4 : 3) - stuck.Count([&](Cell cell) { return cell.col == col; });
        return Format("{0} WAYS", ways);
    }

    // Plays a free game of one spin, until its reels stop.
    void SpinFreely(const char* outcome) {
        Ask(Format("freeGames {0}", outcome));
        Spin();
        // The first reply is the spin that wins the free game, the second its only free spin.
        PlayUntil([&] { return replies.Count() == 2; });
        ASSERT_TRUE(StepUntil([] { return !Machine()->Reels().Any([](const auto& reel) { return reel->IsSpinning(); }); }));
    }
};

TEST_F(CrimsonCountTest, EachBetHasItsMoonItsStuckSymbolsAndItsWays) {
    EXPECT_EQ(Ways(), "432 WAYS");
    PlayOutcome("fiveBats");
    const List<Cell> stuck = Stuck();
    // Two empty lists would match as well, so there have to be symbols first.
    EXPECT_FALSE(stuck.IsEmpty());
    EXPECT_EQ(stuck, Listed());
    EXPECT_EQ(Ways(), WaysOver(stuck));

    ChangeBet(1);
    StepSeconds(1);
    EXPECT_TRUE(Stuck().IsEmpty());
    EXPECT_EQ(Ways(), "432 WAYS");
    EXPECT_EQ(Moon(), "CrimsonCountNewMoon");
    // Back at the first bet its symbols, ways and moon must return, though no spin was played in
    // between.
    ChangeBet(-1);
    StepSeconds(1);
    EXPECT_EQ(Stuck(), stuck);
    EXPECT_EQ(Ways(), WaysOver(stuck));
    EXPECT_EQ(Moon(), "CrimsonCountCrescentMoon");
}

TEST_F(CrimsonCountTest, SymbolsStayOverTheTurningReelsUntilTheFullMoonHasSet) {
    PlayOutcome("fiveBats");
    for (const char* moon : {"CrimsonCountCrescentMoon", "CrimsonCountHalfMoon", "CrimsonCountFullMoon"}) {
        const List<Cell> before = Listed();
        Ask("lose");
        Spin();
        StepSeconds(0.6);
        EXPECT_EQ(Moon(), moon);
        EXPECT_EQ(Stuck(), before);
        WaitIdle();
        // Asks for the old cells only, so a spin may add new ones.
        for (const Cell cell : before) EXPECT_TRUE(Stuck().Contains(cell));
    }
    // After the full moon the reply already lists nothing, while the symbols stay on the reels
    // until the next spin begins.
    EXPECT_TRUE(Listed().IsEmpty());
    Ask("lose");
    Spin();
    EXPECT_TRUE(Stuck().IsEmpty());
    StepSeconds(0.6);
    EXPECT_EQ(Moon(), "CrimsonCountNewMoon");
    WaitIdle();
}

TEST_F(CrimsonCountTest, SixBatsStartRespinsOnSeventeenCellsAndPayWhatTheySay) {
    Ask("noNewBat");
    Spin();
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 1 && Machine()->IsResultReceived(); }));
    // Until the hold the spin button must behave as in a plain spin; from then until the award
    // message a press may not mean a paid spin.
    for (; !Machine()->IsHeld(); Step()) ASSERT_TRUE(Machine()->SpinButton()->Interactable()) << "as in any spin";
    for (; !IsShown("respinAwardedSequence/message"); Step()) ASSERT_NE(Machine()->Meaning(), SpinPress::SpinPaid);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(replies[1].record["ResultIndices"].Count(), 17);
    EXPECT_TRUE(Stuck().IsEmpty());

    RestartAndResume();
    const auto& cells = View()->IndependentReelsList();
    ASSERT_EQ(cells.Count(), 17);
    const auto shownValues = [&] {
        List<std::string> values;
        for (const auto& cell : cells)
            if (cell->IsRespinSymbol()) values.Add(cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue());
        return values;
    };
    EXPECT_THAT(shownValues(), testing::UnorderedElementsAre("1X", "2X", "3X", "5X", "8X", "10X"));

    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    // The six values add up to 1 + 2 + 3 + 5 + 8 + 10 = 29 bets, and no bat joins them on the way.
    EXPECT_EQ(replies.Last().record["TotalAdditionalPay"].AsInt64(), 29 * Machine()->ActiveController()->PlayerBet());
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), replies.Last().record["AccumulatedWinnings"].AsInt64());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(CrimsonCountTest, AFullGridCountsUpTheJackpotInPlaceOfTheCollection) {
    Ask("fullGrid");
    Spin();
    PlayUntil([] { return IsShown("respinAwardedSequence/message"); });
    EXPECT_GE(Glowing(), 8);
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted() && View()->IsAtRest(); });
    const std::int64_t coins = CoinCounter();
    const std::int64_t celebrated = AwaitCelebration(*this);
    EXPECT_EQ(CoinCounter(), coins) << "they fly there at the end";
    const JsonValue& last = replies.Last().record;
    EXPECT_EQ(last["ProgressiveVoId"].AsText(), "CrimsonCountPlatinum");
    EXPECT_EQ(celebrated, last["AccumulatedWinnings"].AsInt64());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(Glowing(), 0);
    // The flying coins need time to reach the counter, so it is compared with the balance only
    // after this wait.
    StepSeconds(8);
    EXPECT_EQ(CoinCounter(), Machine()->PlayerStats()->RegularCurrency());
}

// The wait for the vampire is under way once the reels stand: it is hidden at 1.4 seconds, shown
// at 1.7, and the wait is over by 2.7.
TEST_F(CrimsonCountTest, ABatWakesTheVampireOnATallReelOnly) {
    SpinFreely("vampire");
    EXPECT_EQ(Machine()->WaitsFor(), "the vampire");
    StepSeconds(1.4);
    EXPECT_FALSE(IsShown("vampireVFX"));
    StepSeconds(0.3);
    EXPECT_TRUE(IsShown("vampireVFX"));
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    StepSeconds(1);
    EXPECT_NE(Machine()->WaitsFor(), "the vampire");
    EXPECT_FALSE(IsShown("dramaticOverlay"));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(CrimsonCountTest, ABatOnAShortReelOnlyDancesInAFreeGame) {
    Ask("freeGames idleBat");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    const ReelViews reels = Machine()->Reels();
    // Reel 2 has three rows. Its bat must move while reel 4 still turns, so this has to be checked
    // between the two stops.
    ASSERT_TRUE(StepUntil([&] { return reels[2]->IsStopped(); }));
    EXPECT_TRUE(reels[2]->GetSymbolView(1)->IsAnimating());
    EXPECT_TRUE(reels[4]->IsSpinning()) << "it starts as its own reel stops";
    ASSERT_TRUE(StepUntil([&] { return !reels[4]->IsSpinning(); }));
    EXPECT_THAT(ShownFace(), testing::HasSubstr("CCO_Bat"));
    EXPECT_NE(Machine()->WaitsFor(), "the vampire");
    EXPECT_FALSE(IsShown("vampireVFX"));
    WaitIdle();
}

TEST_F(CrimsonCountTest, ABoughtFreeGameLeavesWhatIsStuck) {
    PlayOutcome("fiveBats");
    const List<Cell> stuck = Stuck();
    Buy(2);
    PlayUntil([] { return IsShown("freeGamesSequenceView/message"); });
    EXPECT_TRUE(GameEngine::AudioManager()->IsClipPlaying(AudioChannelTypeEnum::Music, "CrimsonCountChase"));
    // One reply is from the fiveBats spin, so the fourth lies within the bought game, where the
    // stuck symbols are out of sight.
    PlayUntil([&] { return replies.Count() == 4; });
    EXPECT_TRUE(Stuck().IsEmpty());
    EXPECT_EQ(Moon(), "CrimsonCountFullMoon");
    WaitIdle();
    StepSeconds(1);
    EXPECT_EQ(Stuck(), stuck);
    EXPECT_EQ(Ways(), WaysOver(stuck));
    EXPECT_TRUE(IsInSync());
}

}
}
