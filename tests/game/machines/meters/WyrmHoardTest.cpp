/*
 * Tests the vines and the dragons of the WyrmHoard machine. Vines burn away during paid spins and
 * stay away at their bet until the last one has won a free game; weapons in the free game wear
 * down the dragons until a jackpot falls. The helpers turn the scene into short texts and numbers,
 * and the tests check them at set times, across changes of bet, restarts and resumed games.
 */
#include "game/machines/meters/WyrmHoard/WyrmHoardSymbols.h"

#include "engine/animation/Skeleton.h"
#include "engine/render/Material.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct WyrmHoardTest : MachineFixture {
    // Gives one digit for each reel, the number of its vines that are still locked. "04340" means
    // that the middle reel has lost one of its four.
    static std::string Vines() {
        std::string vines;
        for (const auto& reel : Machine()->Reels())
            vines += ToText(reel->OwnerSceneObject().GetAllInChildren<WyrmHoard::WyrmHoardVineView>().Count(
                [](const auto& vine) { return vine->IsLocked(); }));
        return vines;
    }
    static float Fire() { return Material::Load("WyrmHoardFire")->GetFloat(Material::DissolveAmount); }
    // The right anchor serves as the share of health that is left: 1 is an unhurt dragon, and 0.4
    // is one with two fifths remaining.
    static float Guard(int jackpot) { return Child("jpBars" + ToText(jackpot))->AnchorMax().x; }
    static std::string Dragon() { return Child("dragonVFX1")->Get<Skeleton>()->AnimationName(); }
};

TEST_F(WyrmHoardTest, ABurnedVineStaysAwayAtItsBetThroughAFreeGameAndARestart) {
    Enter("WyrmHoard");
    EXPECT_EQ(Vines(), "04440");
    Ask("oneVine");
    Spin();
    PlayUntil([] { return Vines() != "04440"; });
    EXPECT_EQ(Vines(), "04340");
    EXPECT_TRUE(Machine()->Reels()[2]->GetSymbolView(3)->IsAnimating());
    // The fire is caught halfway, where its value may be off by 0.05 because it changes with every
    // frame. After 2.2 seconds in all it must be exactly 0.
    StepSeconds(0.8);
    EXPECT_NEAR(Fire(), 0.5f, 0.05f);
    StepSeconds(1.4);
    EXPECT_EQ(Fire(), 0);
    WaitIdle();

    ChangeBet(1);
    EXPECT_EQ(Vines(), "04440");
    ChangeBet(-1);
    EXPECT_EQ(Vines(), "04340");
    PlayOutcome("strikes");
    EXPECT_EQ(Vines(), "04340");
    Restart();
    Enter("WyrmHoard");
    EXPECT_EQ(Vines(), "04340");
}

TEST_F(WyrmHoardTest, TheLastVineWinsFreeSpinsAndAllGrowAnewAfterThem) {
    Enter("WyrmHoard");
    // One request covers three spins, each of which clears a reel: "04440" becomes "00440", then
    // "00040", and the third spin burns the rest and wins the free game.
    Ask("lastVine");
    for (const char* left : {"00440", "00040"}) {
        Spin();
        WaitIdle();
        EXPECT_EQ(Vines(), left);
    }
    Spin();
    PlayUntil([] { return Machine()->Reels()[0]->GetSymbolView(0)->IsDimmed(); });
    EXPECT_FALSE(Machine()->GetSymbolViewsInResult("WH_Dragon")[0]->IsDimmed()) << "it has won them, and rings with their bell";
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    EXPECT_EQ(replies.Last().record["NumberOfFreeSpins"].AsInt(), 8);
    EXPECT_EQ(Vines(), "00000");
    WaitIdle();
    EXPECT_EQ(Vines(), "04440");
}

TEST_F(WyrmHoardTest, WeaponsHurtTheDragonsUntilAJackpotFallsAndAResumeFindsThemHurt) {
    Enter("WyrmHoard");
    Ask("strikes");
    Spin();
    // The reels have stopped, but the dragon must still be idle and its bar full, since the strike
    // comes after the stop.
    PlayUntil([&] { return replies.Count() == 2 && Machine()->Reels().Last()->IsStopped(); });
    EXPECT_TRUE(Machine()->Reels()[0]->OwnerSceneObject().IsInside(*Child("freeMachineFit")));
    EXPECT_EQ(Dragon(), "Idle");
    EXPECT_EQ(Guard(0), 1);

    PlayUntil([&] { return replies.Count() == 3 && Dragon() == "Hit"; });
    EXPECT_EQ(Child("slashVFX")->Get<Skeleton>()->AnimationName(), "Slash");
    StepSeconds(0.3);
    EXPECT_EQ(Dragon(), "Idle");
    // The bar shrinks gradually towards 0.4, so the test waits for a value just above it instead
    // of an exact one. The hold must still last at that moment.
    PlayUntil([] { return Guard(0) < 0.401f; });
    EXPECT_TRUE(Machine()->IsHeld()) << "the next spin covers the strike";
    EXPECT_FLOAT_EQ(Guard(1), 1);
    EXPECT_EQ(Machine()->FreeGameLogicController()->ExtraAnalyticsParam(), "JPInfo:Mini:2,Major:8,Grand:9");

    RestartAndResume();
    // After the restart no strike is played again, so the bar has to be set from the saved state
    // of the game.
    EXPECT_NEAR(Guard(0), 0.4f, 0.001f);
    PlayUntil([] { return Machine()->HasJackpotWins(); });
    EXPECT_EQ(replies.Last().record["JPWon"].AsText(), "Mini");
    PlayUntil([] { return Child("jpBarAnimators0/won")->IsActive(); });
    WaitIdle();
    EXPECT_FALSE(Child("freeMachineFit")->IsActive());
    EXPECT_TRUE(IsInSync());

    Ask("twoGuards");
    Spin();
    PlayUntil([] { return IsShown("jackpotText"); });
    EXPECT_THAT(TextOf("jackpotText"), testing::HasSubstr("MINI + MAJOR JACKPOT"));
    WaitIdle();

    // In the next free game, the dragons that guard the jackpots are unhurt.
    Ask("strikes");
    Spin();
    // The short step gives the new free game time to set up its bars before they are read. The
    // sign of the jackpot won earlier must be gone as well.
    PlayUntil([&] { return Child("freeMachineFit")->IsActive(); });
    StepSeconds(0.1);
    EXPECT_EQ(Guard(0), 1);
    EXPECT_FALSE(Child("jpBarAnimators0/won")->IsActive());
}

}
}
