#include "game/machines/kit/CashSymbolView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Values.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct VelvetDivaTest : MachineFixture {
    static std::string SpinsLeft() { return Child("remainingSpinsText")->Get<Label>()->Text(); }
    // How many coins with each label are on the reels.
    static std::map<std::string, int> Coins() {
        std::map<std::string, int> coins;
        for (const auto& reel : Machine()->Reels())
            for (const auto& symbol : reel->CurrentResultSymbols())
                if (Cast<CashSymbolView>(symbol)) ++coins[symbol->OwnerSceneObject().Find("valueText")->Get<Label>()->Text()];
        return coins;
    }
};

TEST_F(VelvetDivaTest, TheMiddleBurnsForTwoSecondsWhileTheReelsTurnAndIsWild) {
    Enter("VelvetDiva");
    Ask("fire");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Child("fireFeatureGraphic")->IsActive(); }));
    StepSeconds(1.9);
    EXPECT_TRUE(Machine()->IsHeld());
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }, 0.2));
    PlayUntil([] { return !Machine()->IsSpinning(); });
    EXPECT_FALSE(Child("fireFeatureGraphic")->IsActive());
    EXPECT_EQ(Machine()->Reels()[2]->CurrentResultSymbols()[1]->SymbolVO()->Id, "VD_WW");
    EXPECT_EQ(ShownFace(), replies[0].record["SlotFace"].AsText());
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "WildFeature");
}

TEST_F(VelvetDivaTest, TheFreeGameOpensWithoutACoinThatNobodyWins) {
    Enter("VelvetDiva");
    Ask("freeGames");
    Spin();
    PlayUntil([] { return Machine()->Reels().Count() == 3; });
    EXPECT_THAT(Coins(), testing::IsEmpty());
}

TEST_F(VelvetDivaTest, EveryCoinPaysWhatItSaysOnThreeReelsOfTheirOwnAlsoAfterAResume) {
    Enter("VelvetDiva");
    ChangeBet(1);
    Ask("everyCoin");
    Spin();
    std::map<std::string, std::int64_t> worth;
    for (const int value : {500, 1250, 2500, 5000, 12500}) worth[Values::Shown(ToText(value))] = value;
    for (int spin = 1; spin <= 2; ++spin) {
        PlayUntil([&] { return replies.Count() == spin + 1 && !Machine()->IsSpinning(); });
        EXPECT_EQ(Machine()->Reels().Count(), 3);
        EXPECT_EQ(SpinsLeft(), ToText(2 - spin));
        std::int64_t sum = 0;
        for (const auto& [label, count] : Coins()) sum += count * worth.at(label);
        EXPECT_GT(sum, 0);
        EXPECT_EQ(replies[spin].won, sum);
        if (spin == 1) RestartAndResume();
    }
    WaitIdle();
    EXPECT_EQ(Machine()->Reels().Count(), 5);
    EXPECT_FALSE(Child("bonusMachine")->IsActive());
    EXPECT_TRUE(IsInSync());
}

}
}
