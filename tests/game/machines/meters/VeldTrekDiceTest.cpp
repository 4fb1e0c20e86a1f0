/*
 * Tests the two meters of the VeldTrekDice machine, one for the cashpots and one for the number of
 * free spins, together with purchases, dice and the loose prize components. Most tests play a
 * counted number of losing spins, because the meters move with the spins of a bet, and then read
 * the labels. The exact counts matter: one spin more or less would shift a level. The last two
 * tests build a strip and a wheel from JSON templates instead of entering the machine.
 */
#include "game/machines/meters/VeldTrekDice/VeldTrekDice.h"
#include "engine/core/text/Text.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/meters/VeldTrekDice/VeldTrekDiceFeatureViews.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct VeldTrekDiceTest : MachineFixture {
    static std::string TextOf(std::string_view path) { return Child(path)->Get<Label>()->Text(); }
    static std::string Level() { return TextOf("cashpotProgressRedial/label"); }
    static std::string FreeSpins() { return TextOf("freeSpinMeterLevelText"); }
    // Lists the six amounts in the order of their indices, separated by spaces, so that one
    // comparison covers them all.
    static std::string Cashpots() {
        return Text::Join(List<int>{0, 1, 2, 3, 4, 5}.Select([](int i) { return TextOf(Format("cashpot{0}/amount", i)); }), " ");
    }
    static float Ring() { return Child("cashpotProgressRedial")->Get<Meter>()->Fill(); }

    void PlayLosses(int count) {
        for (int i = 0; i < count; ++i) PlayOutcome("lose");
    }
};

TEST_F(VeldTrekDiceTest, CashpotsGrowWithTheSpinsOfTheirBetAndPayWhatTheyShow) {
    Enter("VeldTrekDice");
    EXPECT_EQ(Cashpots(), "2,000 3,000 5,000 10,000 30,000 100,000");
    // The cashpots are this machine's jackpots. They grow with every tenth spin at the same bet, and a ring announces this during the
    // ninth.
    PlayLosses(8);
    EXPECT_EQ(Ring(), 0);
    // These are the ninth and tenth spins. The ring must be full as soon as the ninth starts, and
    // the level must rise as soon as the tenth starts, before its result is shown.
    Ask("lose lose");
    Spin();
    EXPECT_EQ(Ring(), 1);
    WaitIdle();
    EXPECT_EQ(Level(), "1");
    Spin();
    EXPECT_EQ(Ring(), 0);
    EXPECT_EQ(Level(), "1.5");
    WaitIdle();
    // Level 1.5 multiplies the starting amounts: 2,000 becomes 3,000 and 100,000 becomes 150,000.
    EXPECT_EQ(Cashpots(), "3,000 4,500 7,500 15,000 45,000 150,000");

    // The level belongs to the bet. Another bet still shows its own first level, and going back
    // must bring 1.5 again.
    ChangeBet(1);
    EXPECT_EQ(Level(), "1");
    ChangeBet(-1);
    EXPECT_EQ(Level(), "1.5");

    Ask("fours");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsShowingWinnings(); }));
    EXPECT_TRUE(Child("cashpot3/light")->IsActive());
    EXPECT_FALSE(Child("cashpot2/light")->IsActive());
    WaitIdle();
    // The cashpot with index 3 started at 10,000, and at level 1.5 it pays 15,000, the amount it
    // showed.
    EXPECT_EQ(replies.Last().record["TotalAdditionalPay"].AsInt64(), 15'000);
    EXPECT_TRUE(Child("cashpot3/light")->IsActive());
    ChangeBet(1);
    EXPECT_FALSE(Child("cashpot3/light")->IsActive()) << "another bet's cashpot has not been won";
    ChangeBet(-1);
    // The cashpot is won again so that its light is surely on. This time the next spin has to put
    // it out, not a change of bet.
    PlayOutcome("fours");
    Ask("lose");
    Spin();
    EXPECT_FALSE(Child("cashpot3/light")->IsActive());
}

TEST_F(VeldTrekDiceTest, CompassesWinTheFreeSpinsAndNotTheDiceWhichAreScattersToo) {
    Enter("VeldTrekDice");
    Ask("freeGames");
    Spin();
    PlayUntil([] { return !Machine()->IsSpinning(); });
    EXPECT_EQ(Machine()->GetSymbolViewsInResult("VTD_Bonus").Count(), 3);
}

TEST_F(VeldTrekDiceTest, TheMetersAreStillThereAfterAFreeGameTheLobbyAndARestart) {
    Enter("VeldTrekDice");
    // The level rises by 0.5 with every tenth spin, so 30 spins lead from 1 to 2.5. The meter for
    // free spins stands at 8 then, and the 31st spin raises it to 9.
    PlayLosses(30);
    EXPECT_EQ(FreeSpins(), "8");
    Ask("moreFreeGames");
    Spin();
    EXPECT_EQ(FreeSpins(), "9");
    PlayUntil([] { return Machine()->IsInFreeGame() && Machine()->IsSpinning(); });
    // Index 30 is the 31st reply, the spin that won the free game. It must grant the 9 spins that
    // the meter showed when it started.
    EXPECT_EQ(replies[30].record["NumberOfFreeSpins"].AsInt(), 9);
    EXPECT_EQ(TextOf("multiplierTextSkeleton/multiplier"), "x3");
    EXPECT_FALSE(Child("cashpots")->IsActiveInHierarchy());
    RestartAndResume();
    EXPECT_EQ(TextOf("multiplierTextSkeleton/multiplier"), "x3");
    WaitIdle();
    // Once the free game has used up its spins, this meter is back at 8, while the cashpots keep
    // the level they had before.
    EXPECT_EQ(FreeSpins(), "8");
    EXPECT_EQ(Level(), "2.5");
    int freeWins = 0;
    for (const Reply& reply : replies)
        if (reply.record["SlotConfigId"] == "VeldTrekDiceFree")
            for (const JsonValue& pay : reply.record["SlotPayResultInfos"].Items()) {
                // The free game multiplies its wins by 3, so every multiplier it reports must be
                // divisible by 3. The count of wins makes sure that the loop has checked at least
                // one.
                EXPECT_EQ(pay["Multiplier"].AsInt64() % 3, 0);
                ++freeWins;
            }
    EXPECT_GT(freeWins, 0);

    // With the 31 paid spins before, these 9 make 40, which raises the level to 3. The free spins
    // in between haven't been counted.
    PlayLosses(9);
    Play("leave\n wait lobby\n enter VeldTrekDice\n wait idle");
    EXPECT_EQ(Level(), "3");
    Restart();
    Enter("VeldTrekDice");
    EXPECT_EQ(Level(), "3");
    // The first level follows the highest one.
    PlayLosses(10);
    EXPECT_EQ(Level(), "1");
}

TEST_F(VeldTrekDiceTest, APurchaseSendsItsSpinsAndPriceAndLeavesTheMetersAlone) {
    Enter("VeldTrekDice");
    PlayLosses(38);
    // The purchase comes after 38 losses, close to the next step of the cashpots at 40. If it were
    // counted, the loss below would be the 40th spin and the level would be 3 instead of 2.5.
    Buy(1);
    const auto offers = Machine()->OwnerSceneObject().GetAllInChildren<BaseHyperBonusButtonView>(Search::IncludeInactive);
    // The parameter of an offer holds its number of spins and then its price, so the first one
    // sells 8 spins for 4800.
    EXPECT_EQ(Text::Join(offers.Select([](const auto& offer) { return offer->AdditionalParam(); }), " "), "[8, 4800] [12, 11600]");
    PlayUntil([] { return Machine()->IsInFreeGame() && Machine()->IsSpinning(); });
    EXPECT_EQ(replies.Last().record["FreeGameMultiplier"].AsInt(), 2);
    EXPECT_EQ(replies.Last().record["IsHyperBonus"], true);
    WaitIdle();
    EXPECT_EQ(FreeSpins(), "9");
    // The cashpots grow with every tenth paid spin. The purchase doesn't count as one, so this is only the 39th.
    Ask("lose");
    Spin();
    EXPECT_EQ(Level(), "2.5");
}

TEST_F(VeldTrekDiceTest, TwoDiceKeepThePlayerWaitingOnlyWhenTheyAreEqual) {
    Enter("VeldTrekDice");
    int equal = 0, different = 0;
    // The symbols around the dice vary, so the test spins until it has seen one equal pair and
    // four different ones. The limit of 60 spins keeps it from running on forever, and the checks
    // after the loop fail if the limit came first.
    for (int i = 0; i < 60 && (equal < 1 || different < 4); ++i) {
        Ask(equal < 1 ? "twoSixes" : "lose");
        Spin();
        ASSERT_TRUE(StepUntil([] { return Machine()->IsResultReceived(); }));
        // This has to be read when the result has just arrived, because the waiting is over once
        // the machine is idle.
        const bool waits = Machine()->Reels().Last()->IsDramaticAnticipation();
        const std::string face = replies.Last().record["SlotFace"].AsText();
        const List<std::string> reels = Text::Split(face, '&');
        // Tells whether the first and the third reel both contain the given text. "VTD_D" matches
        // any die, while "VTD_D4" asks for the same number on both.
        const auto share = [&](std::string_view die) { return Text::Contains(reels[0], die) && Text::Contains(reels[2], die); };
        WaitIdle();
        // A spin without dice on both of these reels, or with a compass anywhere, says nothing
        // about the dice alone, so it is left out of both counts.
        if (!share("VTD_D") || Text::Contains(face, "VTD_Bonus")) continue;
        const bool areEqual = List<int>{1, 2, 3, 4, 5, 6}.Any([&](int die) { return share(Format("VTD_D{0}", die)); });
        EXPECT_EQ(waits, areEqual) << face;
        ++(areEqual ? equal : different);
    }
    EXPECT_GE(equal, 1);
    EXPECT_GE(different, 4);
}

TEST_F(VeldTrekDiceTest, TheBackendTellsTheMetersOfAnyBet) {
    Enter("VeldTrekDice");
    PlayLosses(10);
    const auto view = Cast<VeldTrekDice::VeldTrekDiceMachineView>(Machine());
    // The request runs as a coroutine, so its answer shows up only while the game is stepped. The
    // amounts for 50 are five times the starting ones, for example 10,000 instead of 2,000.
    Velquor::Start(view->RequestMeterInfo(50));
    ASSERT_TRUE(StepUntil([] { return Cashpots() == "10,000 15,000 25,000 50,000 150,000 500,000"; }));
    EXPECT_EQ(Level(), "1");
    // Asking for the player's own bet must bring back the level that the ten losses have earned
    // there.
    Velquor::Start(view->RequestMeterInfo(Machine()->ActiveController()->PendingPlayerBetMultiplier()));
    ASSERT_TRUE(StepUntil([] { return Level() == "1.5"; }));
}

// Tests the components of a moving strip of prizes and of a wheel. The machine's screen doesn't use them, so the test creates them by
// itself.
struct VeldTrekDiceWedgesTest : MachineFixture {
    // The templates of `count` wedges, with a label for each kind of prize.
    static std::string Wedges(const std::string& component, const std::string& name, int count) {
        // `Format` turns doubled braces into single ones, so only {0}, {1} and {2} are filled in.
        // The copies made by "repeat" are found under the name with their number behind it, such
        // as wheelWedges0.
        return Format(R"("{1}": {{ "repeat": {2}, "step": [0, 50], "component": "{0}", "children": {{
            "cashpotTextParent": {{ "children": {{ "cashpotText": {{ "base": "label" }} }} }},
            "creditTextParent": {{ "children": {{ "creditText": {{ "base": "label" }} }} }},
            "freeSpinTextParent": {{ "children": {{ "freeSpinText": {{ "base": "label" }} }} }} }} }})",
                      component, name, count);
    }
};

TEST_F(VeldTrekDiceWedgesTest, TheStripHandsOutItsPartOfTheWedgesWithoutEnd) {
    const auto strip =
        Instantiate(R"({ "component": "VeldTrekDiceFeatureMeterView", "wedgeMinIndex": 1, "wedgeMaxIndex": 4, "children": {)" +
                    Wedges("VeldTrekDiceFeatureMeterWedgeView", "meterWheelWedges", 3) + "} }")
            ->Get<VeldTrekDice::VeldTrekDiceFeatureMeterView>();
    // Joins the indices in the order of the scene's children, so the text shows the sequence of
    // the wedges as well as their content.
    const auto shown = [&] {
        std::string indices;
        for (const auto& item : strip->OwnerSceneObject().GetAllInChildren<VeldTrekDice::VeldTrekDiceFeatureMeterWedgeView>())
            indices += ToText(item->CurrentWedgeInfo()->Index);
        return indices;
    };
    // Three wedges share the four indices 1 to 4. About every two seconds the strip moves on by
    // one: index 4 comes in before 1, then 3 before 4, so the indices run around without a gap.
    // The extra 0.1 seconds put the checks just behind a move.
    strip->Populate();
    EXPECT_EQ(shown(), "123");
    StepSeconds(2.1);
    EXPECT_EQ(shown(), "412");
    StepSeconds(2);
    EXPECT_EQ(shown(), "341");
}

TEST_F(VeldTrekDiceWedgesTest, AWheelShowsTheKindOfEachOfItsNineWedges) {
    const auto make = [](int wedges) {
        return Instantiate(R"({ "component": "VeldTrekDiceFeatureWheelView", "children": {
                                "featureWheelSkeleton": { "component": "Skeleton4AnimationControllerComponent", "Skeleton": {} },
                                "featureWheelHeaderSkeleton": { "component": "Skeleton4AnimationControllerComponent", "Skeleton": {} },)" +
                           Wedges("VeldTrekDiceFeatureWheelWedgeView", "wheelWedges", wedges) + "} }")
            ->Get<VeldTrekDice::VeldTrekDiceFeatureWheelView>();
    };
    const auto wheel = make(9);
    wheel->Populate();
    std::string kinds;
    for (int i = 0; i < 9; ++i)
        for (const char* kind : {"cashpot", "credit", "freeSpin"})
            if (wheel->OwnerSceneObject().Find(Format("wheelWedges{0}/{1}TextParent", i, kind))->IsActive()) kinds += kind[0];
    // Cashpot and credit both add a "c" and freeSpin adds an "f", so the free spins are expected
    // at wedges 2, 5 and 8. Nine letters for nine wedges also mean that no wedge shows several
    // kinds while the others show one.
    EXPECT_EQ(kinds, "ccfccfccf");
}

}
}
