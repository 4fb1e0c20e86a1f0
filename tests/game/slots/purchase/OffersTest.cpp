#include "engine/ui/controls/Pointer.h"
#include "game/notifications/News.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct OffersTest : MachineFixture {
    static std::string BetNews() {
        const Ref<SceneObject> sign = ScriptPlayer::FindShown("higherBet");
        return sign && sign->Get<News>()->CanBeSeen() ? TextOf("higherBet/label") : "";
    }
};

TEST_F(OffersTest, AnOfferSaysWhatItGivesAndWhatEachSpinCostsAfterIt) {
    Enter("ApeIdol");
    SetSideBet(1);
    Play("tap hyperBonusButton \n wait 1s");
    const char* offers[][3] = {{"8 FREE SPINS", "NO GOLD", "THEN BET 1,000"},
                               {"8 FREE SPINS", "GOLD APE", "BET STAYS 2,000"},
                               {"8 FREE SPINS", "+ GOLD TIGER", "THEN BET 3,000"}};
    for (int i = 0; i < 3; ++i) {
        const std::string offer = Format("buttons{0}/mainButton/", i);
        EXPECT_EQ(TextOf(offer + "spinsText"), offers[i][0]);
        EXPECT_EQ(TextOf(offer + "giftText"), offers[i][1]);
        EXPECT_EQ(TextOf(offer + "bet/betText"), offers[i][2]);
    }
    Tap("buttons1/mainButton");
    EXPECT_THAT(TextOf("bets/betText"), testing::HasSubstr("YOUR BET STAYS"));

    Enter("SavannaHunt");
    Play("tap hyperBonusContainer/ticket \n wait 1s");
    EXPECT_THAT(TextOf("bets/betText"), testing::HasSubstr("YOUR BET STAYS"));
    EXPECT_FALSE(IsShown("buttons1/betText")) << "that is said once for all offers";
}

TEST_F(OffersTest, WhoTapsJustBesideAnOfferChoosesIt) {
    Enter("ApeIdol");
    Play("tap hyperBonusButton \n wait 1s");
    const char *first = "buttons0/mainButton", *second = "buttons1/mainButton";
    const Vec2 between = (ScriptPlayer::PlaceOf(first) + ScriptPlayer::PlaceOf(second)) / 2;
    for (const auto& [offer, side] : {std::pair{first, -1}, {second, 1}})
        EXPECT_EQ(Pointer::PressHandlerOf(Pointer::ObjectAt(between + Vec2{float(side), 0})), ScriptPlayer::FindShown(offer));
}

TEST_F(OffersTest, WhatWasBoughtIsNotWonAndItsHigherBetIsToldWhenItIsOver) {
    Enter("ApeIdol");
    for (const bool isInterrupted : {false, true}) {
        SCOPED_TRACE(isInterrupted);
        SetSideBet(0);
        Buy(3);
        PlayUntil([] { return IsShown("freeGamesSequenceView/message/heading/label"); });
        EXPECT_EQ(TextOf("freeGamesSequenceView/message/heading/label"), "YOUR FREE SPINS");
        EXPECT_EQ(TextOf("freeGamesSequenceView/message/caption"), "+ GOLD PARROT");
        PlayUntil([&] { return replies.Last().record["CurrentSpin"].AsInt() > 1; });
        EXPECT_EQ(BetNews(), "");
        if (isInterrupted) RestartAndResume();
        PlayUntil([] { return Machine()->IsAtRest(); });
        StepSeconds(0.1);
        EXPECT_EQ(TextOf("betNumberText"), "4,000") << "the free spins were played at it already";
        StepSeconds(0.4);
        EXPECT_EQ(BetNews(), "EXTRA BET ON. YOUR BET IS 4,000");
        StepSeconds(4);
        EXPECT_EQ(BetNews(), "");
    }

    PlayOutcome("lose");
    Ask("freeGames");
    Spin();
    PlayUntil([] { return IsShown("freeGamesSequenceView/message/heading/label"); });
    EXPECT_EQ(TextOf("freeGamesSequenceView/message/heading/label"), "YOU WON");
    EXPECT_EQ(TextOf("freeGamesSequenceView/message/caption"), "FREE SPINS");
}

TEST_F(OffersTest, TheWinMeterSaysWhatABoughtFeatureMultipliesUntilThatIsOver) {
    Enter("LassoRunDeluxe");
    Buy(3);
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_THAT(TextOf("winCaption"), testing::HasSubstr("×3"));
    RestartAndResume();
    EXPECT_THAT(TextOf("winCaption"), testing::HasSubstr("×3"));
    PlayUntil([&] { return replies.Count() == 5 && Machine()->IsAtRest(); });
    EXPECT_EQ(TextOf("winCaption"), "WIN");
}

TEST_F(OffersTest, TheWinMeterSaysWhichWinsABoughtFeatureMultiplies) {
    struct Case {
        const char *machine, *gift, *wins;
        int option, times;
    };
    for (const Case& sold : {Case{"NeonStripMax", "WINS ×3", "WINS", 2, 3},
                             {"TwinArcMax", "PRIZES ×3", "PRIZES", 2, 3},
                             {"PrismPot", "LINE WINS ×5", "LINES", 3, 5}}) {
        SCOPED_TRACE(sold.machine);
        Enter(sold.machine);
        Buy(sold.option);
        PlayUntil([] { return IsShown("freeGamesSequenceView/message/caption"); });
        EXPECT_EQ(TextOf("freeGamesSequenceView/message/caption"), sold.gift);
        PlayUntil([&] { return replies.Last().record["CurrentSpin"].AsInt() == 1; });
        EXPECT_EQ(TextOf("winCaption"), Format("{0}<br><size=135%>×{1}</size>", sold.wins, sold.times));
        PlayUntil([] { return Machine()->IsAtRest(); });
        EXPECT_EQ(TextOf("winCaption"), "WIN");
    }
}

TEST_F(OffersTest, OnlyAHigherBetIsNews) {
    Enter("LotusNights");
    Tap("betSelectorsButtons2/betButton");
    StepSeconds(0.5);
    EXPECT_EQ(BetNews(), "EXTRA BET ON. YOUR BET IS 3,000");
    Tap("betSelectorsButtons1/betButton");
    Step();
    EXPECT_EQ(BetNews(), "");
    ChangeBet(1);
    StepSeconds(0.5);
    EXPECT_EQ(BetNews(), "");
}

TEST_F(OffersTest, ABetThatEndsTheExtraOneSaysSo) {
    Enter("MooseMaxTrove");
    // Changes the bet twice. Each change also opens a hint at the items that spins at this bet can bring. The second time, this hint is
    // still open, and must not hide the news about the bet.
    for (int times = 0; times < 2; ++times) {
        SetSideBet(1);
        ChangeBet(1);
        StepSeconds(1);
        EXPECT_EQ(BetNews(), "EXTRA BET OFF. YOUR BET IS 2,500");
        ChangeBet(-1);
        StepSeconds(1);
    }
}

}
}
