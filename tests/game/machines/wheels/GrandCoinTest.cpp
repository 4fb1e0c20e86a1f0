#include "game/machines/wheels/offerGame/OfferRecords.h"
#include "tests/game/machines/wheels/OfferFixture.h"

namespace Com::Velquor::Corvane {
namespace {

TEST(OfferWorth, AddsCreditsAndMultipliesThemOnlyByMoreThanOne) {
    const std::pair<List<OfferStop>, std::int64_t> cases[] = {{{{false, 500}, {false, 250}}, 750},
                                                              {{{false, 1000}, {true, 2}, {false, 500}}, 3000},
                                                              {{{true, 2}, {true, 3}, {false, 50}}, 300},
                                                              {{{false, 500}, {true, 0}}, 500}};
    for (const auto& [stops, worth] : cases) EXPECT_EQ(WorthOf(stops), worth);
}

struct GrandCoinTest : OfferFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("GrandCoin");
    }
};

TEST_F(GrandCoinTest, AfterTwoTriesAndARestartTheThirdOfferComesAgainAndIsPaidOnceAsShown) {
    Ask("offers");
    Spin();
    for (const char* left : {"3", "2"}) {
        AwaitOffer();
        EXPECT_EQ(TextOf("offersLeftText"), left);
        Tap("tryAgainButton");
    }
    const std::int64_t third = Session().round->offers[2];
    RestartAndResume();
    AwaitOffer();
    EXPECT_EQ(TextOf("offersLeftText"), "1");
    EXPECT_EQ(TextOf("currentOfferText"), ToText(third / 10));
    EXPECT_EQ(TextOf("offerCoinsText"), FormatCount(third));
    EXPECT_EQ(LitStops(0), StopsOf(2));
    for (const auto& [rung, offer] : {std::pair{"first", 0}, {"second", 1}})
        EXPECT_EQ(TextOf(Format("{0}/amount", rung)), FormatCount(Session().round->offers[offer])) << "what was turned down";

    const auto events = HearAnalytics();
    Tap("takeOfferButton");
    WaitIdle();
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - Bet + third);
    EXPECT_TRUE(IsInSync());
    events->FireSpinResultEvent();
    EXPECT_THAT(events->Take(),
                testing::AllOf(testing::HasSubstr("'GrandCoin_BONUS'"), testing::HasSubstr(Format("Offer:3,Value:{0}", third / 10))));
}

TEST_F(GrandCoinTest, ATapTooManyAtTryAgainTurnsDownNoOfferThatHeHasNotRead) {
    Ask("offers");
    Spin();
    AwaitOffer();
    Tap("tryAgainButton");
    const auto isNext = [] { return TextOf("offersLeftText") == "2" && CanTap("tryAgainButton"); };
    for (int taps = 0; taps < 60 && !isNext(); ++taps) StepSeconds(0.2), ScriptPlayer().TapAgain();
    StepSeconds(0.2), ScriptPlayer().TapAgain();
    EXPECT_EQ(TextOf("offersLeftText"), "2");
    StepSeconds(0.7), ScriptPlayer().TapAgain();
    AwaitOffer();
    EXPECT_EQ(TextOf("offersLeftText"), "1") << "he has read it";
}

TEST_F(GrandCoinTest, TheFactorOfAnOfferComesLastWhenThereIsSomethingToMultiply) {
    Ask("offers");
    Spin();
    ASSERT_TRUE(StepUntil([] { return IsShown("featureIntroView/message"); }));
    Forge(Machine()->Data<OfferSlotDataSTO>()).FeatureStops[0] = "2@0@3";
    std::set<int> lit;
    std::string order;
    ASSERT_TRUE(StepUntil([&] {
        for (const int stop : LitStops(0))
            if (lit.insert(stop).second) order += ToText(stop) + " ";
        return lit.size() == 3;
    }));
    EXPECT_EQ(order, "0 3 2 ");
    EXPECT_EQ(TextOf("offerCoinsText"), "11,000");
    AwaitOffer();
    EXPECT_EQ(TextOf("offerCoinsText"), "22,000");
    EXPECT_EQ(TextOf("best/amount"), "60,000");
}

TEST_F(GrandCoinTest, AfterAGameThatWasGivenUpTheNextOneStartsAtItsFirstOfferAndItsPrizeOutlastsASlowLine) {
    Ask("offers");
    Spin();
    AwaitOffer();
    Tap("tryAgainButton");
    AwaitOffer();
    Restart();
    Play("wait for secondaryButton \n wait 1s \n tap secondaryButton \n wait 2s");
    Enter("GrandCoin");
    Ask("offers");
    Spin();
    AwaitOffer();
    EXPECT_EQ(TextOf("offersLeftText"), "3");

    backend.Command("delay 70000");
    SetSetting("ServiceTimeoutSeconds", "100");
    Tap("takeOfferButton");
    StepSeconds(72);
    backend.Command("heal");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(GrandCoinTest, ThePrizesAreCoinsAtThePlayersBet) {
    EXPECT_EQ(TextOf("position1/valueText"), "5K");
    ChangeBet(1);
    EXPECT_EQ(TextOf("position1/valueText"), "12.5K");
    EXPECT_EQ(TextOf("position2/valueText"), "×2");
}

TEST_F(GrandCoinTest, AStaleIndexStartsAtTheFirstOfferAndTheFourthTakesItself) {
    GameEngine::LocalPlayerDataManager()->SetInt("GrandCoinMachineView.OfferIndex", 7);
    Ask("offers");
    Spin();
    for (int offer = 0; offer < 3; ++offer) {
        AwaitOffer();
        Tap("tryAgainButton");
    }
    EXPECT_EQ(TextOf("descriptionText"), "FINAL OFFER");
    const std::int64_t last = Session().round->offers[3];
    ASSERT_TRUE(StepUntil([] { return Machine()->IsAtRest(); }));
    EXPECT_EQ(TextOf("offersLeftText"), "FINAL");
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - Bet + last);
    EXPECT_EQ(GameEngine::LocalPlayerDataManager()->GetInt("GrandCoinMachineView.OfferIndex"), 0);
}

TEST_F(GrandCoinTest, ARefusedChoiceEndsInTheErrorPopupAndItsOfferIsThereAfterTheRestart) {
    Ask("offers");
    Spin();
    AwaitOffer();
    Tap("tryAgainButton");
    AwaitOffer();
    const std::string offer = TextOf("offerCoinsText");
    backend.Command("fail 13 grandCoinFeatureRewardSelect");
    Tap("takeOfferButton");
    const auto run = Stats();
    Play("wait for window/primaryButton \n tap window/primaryButton");
    ASSERT_TRUE(StepUntil([&] { return !run; }, 2));
    ForgetErrors();
    AwaitStart();
    if (!Machine()) Play("resume");
    AwaitOffer();
    EXPECT_EQ(TextOf("offerCoinsText"), offer);
}

TEST_F(GrandCoinTest, ACherrysWinLightsTheCherryAndTheWildThatCountsAsOneButNotTheKey) {
    Ask("wildCherry");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsShowingWinnings(); }));
    EXPECT_TRUE(Machine()->Reels()[0]->IsSymbolHighlighted(0));
    EXPECT_TRUE(Machine()->Reels()[1]->IsSymbolHighlighted(0));
    EXPECT_FALSE(Machine()->Reels()[2]->IsSymbolHighlighted(0));
    EXPECT_EQ(replies.Last().won, 2 * Bet);
}

}
}
