#include "backend/slots/SlotGame.h"
#include "engine/assets/CookedContent.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinSlotDataSTO.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "tests/game/machines/wheels/OfferFixture.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::HasSubstr;

struct ZanyCoinTest : OfferFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("ZanyCoin");
    }

    static Wheel& WheelAt(const char* side) { return *Child(Format("wheels/{0}/wheel", side))->Get<Wheel>(); }
    // Waits until this wheel has stopped, and returns the text under its pointer.
    static std::string AwaitStop(const char* side) {
        Wheel& wheel = WheelAt(side);
        const auto button = Child(Format("{0}SpinButton", side));
        if (!StepUntil([&] { return button->IsActive(); }, 30) || !StepUntil([&] { return !button->IsActive() && !wheel.IsMoving(); }, 30))
            throw ScriptFailure("the wheel did not turn and stop");
        return wheel.Wedges()[wheel.UnderPointer()]->OwnerSceneObject().Find("label")->Get<Label>()->Text();
    }
    static bool IsFlashing(const char* side) {
        Wheel& wheel = WheelAt(side);
        return wheel.Wedges()[wheel.UnderPointer()]->OwnerSceneObject().Get<Animator>()->GetBool("IsWinning");
    }
    static std::int64_t NumberIn(const std::string& words) { return *Parse::Long(Text::Trim(words, "XBETWINS×\n")); }

    // Buys this option, with a seed for which the left wheel stops on this feature.
    void BuyFeature(int option, std::string_view feature) {
        const auto& machine = Server::Machine::OfTitle(CookedContent::Folder(), "ZanyCoin");
        for (LiveSession().seed = 1;; ++LiveSession().seed) {
            Server::SlotSession session = Session();
            Server::BetStates states;
            Server::SlotGame game(machine, session, states);
            if (game.Purchase(option, {10}).fields["WheelSpinsResult"][0]["FeatureType"].AsText() == feature) break;
        }
        Buy(option);
    }
};

TEST_F(ZanyCoinTest, ThreeRespinsPayTheirWedgesOnceAndAreReportedTogether) {
    const auto events = HearAnalytics();
    Ask("threeRespins");
    Spin();
    List<std::int64_t> prizes;
    std::int64_t won = 0;
    for (int turn = 0; turn < 3; ++turn) {
        EXPECT_EQ(AwaitStop("left"), turn < 2 ? "CASH +\nRESPIN" : "CASH");
        won += Bet * prizes.Add(NumberIn(AwaitStop("right")));
        if (turn == 2) break;
        StepSeconds(1.1);
        EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), Machine()->MatchesWinnings() + won) << turn;
    }
    EXPECT_TRUE(StepUntil([] { return CountOfShower() > 0 || IsShown("banner/winMessageText"); }, 6)) << "nothing praises the sum";
    WaitIdle();
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), Machine()->MatchesWinnings() + won);
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - Bet + Machine()->MatchesWinnings() + won);
    events->FireSpinResultEvent();
    EXPECT_THAT(events->Take(),
                HasSubstr(Format("Win:{0},BetX:{1}&Win:{2},BetX:{3}", prizes[1] * Bet, prizes[1], prizes[0] * Bet, prizes[0])));
}

TEST_F(ZanyCoinTest, OnlyTheWheelThatHasJustStoppedFlashesAndNoneDuringTheFreeSpins) {
    Ask("freeGames");
    Spin();
    AwaitStop("left");
    EXPECT_TRUE(IsFlashing("left"));
    AwaitStop("right");
    EXPECT_FALSE(IsFlashing("left"));
    EXPECT_TRUE(IsFlashing("right"));
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    EXPECT_FALSE(IsFlashing("right"));
    EXPECT_FALSE(WheelAt("right").IsMoving());
    WaitIdle();
    StepSeconds(2.6);
    EXPECT_TRUE(WheelAt("right").IsMoving());
}

TEST_F(ZanyCoinTest, ABoughtRespinShowsItsMultipliedWedgeAndIsPaidOnce) {
    BuyFeature(2, "Respin");
    AwaitStop("left");
    EXPECT_EQ(NumberIn(AwaitStop("right")) * Bet, replies.Last().record["WheelSpinsResult"][0]["RewardAmount"].AsInt64());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(ZanyCoinTest, ABoughtJackpotIsMultipliedAndStaysOnItsMeterUntilTheNextSpin) {
    PlayOutcome("lose lose lose");
    const auto meters = Cast<JackpotRow>(Machine()->ProgressivesView());
    const List<std::int64_t> before = meters->Values();
    BuyFeature(2, "Jackpot");
    EXPECT_EQ(AwaitStop("left"), "JACKPOT");
    EXPECT_TRUE(std::ranges::equal(meters->Values(), before, std::greater_equal())) << "a fall would give away which jackpot it is";
    EXPECT_EQ(meters->LitSlot(), -1);
    const auto jackpot = Machine()->WonProgressivesDataVo();
    EXPECT_EQ(AwaitStop("right"), Text::ToUpper(jackpot->JackpotType) + "\n×5");
    WaitIdle();
    EXPECT_GE(replies.Last().won, 5 * jackpot->PoolSeed * (Bet / 100));
    EXPECT_EQ(highestWinShown, replies.Last().won);
    EXPECT_EQ(TextOf(Format("jackpots/progressiveValueText{0}", 4 - meters->LitSlot())), FormatCount(replies.Last().won));
    PlayOutcome("lose");
    EXPECT_EQ(meters->LitSlot(), -1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(ZanyCoinTest, ABoughtJackpotIsWorthItsSeedAgainAndTheNextPurchaseShowsThat) {
    BuyFeature(0, "Jackpot");
    WaitIdle();
    const auto meters = Cast<JackpotRow>(Machine()->ProgressivesView());
    const int won = meters->LitSlot();
    EXPECT_EQ(meters->Values().At(won), meters->PoolVOs()[won]->PoolSeed * (Bet / 100));
    BuyFeature(0, "Respin");
    AwaitStop("left");
    EXPECT_EQ(meters->LitSlot(), -1);
    EXPECT_EQ(TextOf(Format("jackpots/progressiveValueText{0}", 4 - won)), FormatCount(meters->Values()[won]));
}

TEST_F(ZanyCoinTest, ResumedOffersOfADearPurchaseShowTheirPrizesAtOnce) {
    BuyFeature(2, "ZanyCoin");
    AwaitOffer();
    const std::string prize = TextOf("position0/valueText");
    RestartAndResume();
    std::set<std::string> shown;
    ASSERT_TRUE(StepUntil(
        [&] {
            if (IsShown("position0/valueText")) shown.insert(TextOf("position0/valueText"));
            return Child("takeOfferButton")->Get<Button>()->CanBeUsed();
        },
        90));
    EXPECT_THAT(shown, testing::ElementsAre(prize));
}

TEST_F(ZanyCoinTest, APurchaseWhileAPrizeIsCountedShowsNothingOfWhatItsWheelsWillWin) {
    Ask("offers");
    Spin();
    AwaitOffer();
    Tap("takeOfferButton");
    const auto isFlying = [] { return GameEngine::GetService<DooberManager>()->HasDoobers() && Machine()->IsReadyToSpin(); };
    ASSERT_TRUE(StepUntil(isFlying, 20));
    BuyFeature(0, "Respin");
    AwaitStop("left");
    const std::int64_t won = replies.Last().won;
    EXPECT_GT(won, 0);
    EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency() - won);
}

TEST_F(ZanyCoinTest, ResumedFreeSpinsShowTheirWedgeAndReportItOnTheLastSpin) {
    BuyFeature(1, "FreeSpins");
    EXPECT_EQ(AwaitStop("left"), "FREE\nSPINS");
    const std::int64_t times = NumberIn(AwaitStop("right"));
    RestartAndResume();
    EXPECT_FALSE(IsFlashing("left") || IsFlashing("right"));
    PlayUntil([] { return Machine()->IsInFreeGame() && Machine()->Data()->NumberOfFreeSpins == 0; });
    Wheel& right = WheelAt("right");
    EXPECT_EQ(NumberIn(right.Wedges()[right.UnderPointer()]->OwnerSceneObject().Find("label")->Get<Label>()->Text()), times);
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), Format("WinX_{0}; HB:2x", times / 2));
}

TEST_F(ZanyCoinTest, TheOutroOfAnOfferAddsTheLineWinAndTheRespinButOnlyTheOfferIsPaidThen) {
    Ask("offers");
    Spin();
    AwaitOffer();
    EXPECT_EQ(LitStops(24), StopsOf(0));
    const std::int64_t offer = Session().round->offers[0], before = replies.Last().won;
    EXPECT_EQ(TextOf("offerCoinsText"), FormatCount(offer));
    Tap("takeOfferButton");
    WaitIdle();
    EXPECT_EQ(TextOf("offerOutroView/number"), FormatCount(before + offer));
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - Bet + before + offer);
}

TEST_F(ZanyCoinTest, AFeatureWithoutANameIsLoggedAndItsOffersStillCome) {
    Ask("offers");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsResultReceived(); }));
    Forge(Machine()->Data<ZanyCoinSlotDataSTO>()).WheelSpinsResult.Last().FeatureType = "lost";
    WaitIdle();
    ExpectError("cannot show", 1);
    EXPECT_EQ(replies.Count(), 2);
    EXPECT_TRUE(IsInSync());
}

}
}
