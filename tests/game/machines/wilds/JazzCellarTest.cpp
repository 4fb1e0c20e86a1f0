#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/Label.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct JazzCellarTest : MachineFixture {
    static constexpr int Sizes[] = {15, 33, 50};
    static constexpr const char* Names[] = {"one", "two", "three"};

    static Ref<SceneObject> Part(int meter, const char* name) {
        return Machine()->OwnerSceneObject().Find(Format("bonusMeterView/{0}/{1}", Names[meter], name));
    }
    // What the three meters show, such as "8+0 7+15 7+15 ": the free spins that each promises, and the spins that it has counted towards
    // one more.
    static std::string Meters() {
        std::string text;
        for (int i = 0; i < 3; ++i)
            text += Format("{0}+{1} ", Part(i, "counter")->Get<Label>()->Text(),
                           int(std::lround(Part(i, "column")->Get<Meter>()->Fill() * float(Sizes[i]))));
        return text;
    }
};

TEST_F(JazzCellarTest, EachBetFillsItsOwnMetersAndAWonLevelPlaysItsSpinsAndStartsAgain) {
    Enter("JazzCellar");
    for (int spin = 0; spin < 14; ++spin) PlayOutcome("lose");
    EXPECT_EQ(Meters(), "7+14 7+14 7+14 ");
    ChangeBet(1);
    EXPECT_EQ(Meters(), "7+0 7+0 7+0 ");
    ChangeBet(-1);
    EXPECT_EQ(Meters(), "7+14 7+14 7+14 ");

    Ask("freeGames");
    Spin();
    EXPECT_EQ(Meters(), "8+0 7+15 7+15 ");
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    EXPECT_EQ(Machine()->BaseGameLogicController()->ExtraAnalyticsParam(), "BonusLevel=1,FreeSpins=8");
    RestartAndResume();
    WaitIdle();
    EXPECT_EQ(Meters(), "7+0 7+15 7+15 ");
}

TEST_F(JazzCellarTest, AnAutoSpinThatFollowsTheFreeGameIsCountedByTheMeters) {
    Enter("JazzCellar");
    Ask("levelTwo lose lose lose lose lose lose lose lose lose");
    StartAutoSpins(10);
    WaitIdle();
    EXPECT_EQ(Meters(), "7+10 7+9 7+10 ");
}

TEST_F(JazzCellarTest, TheThirdLevelLightsOnlyItsMeterAndItsWildCountsThreeTimes) {
    Enter("JazzCellar");
    Ask("tripleWilds");
    Spin();
    PlayUntil([] { return Machine()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::PlayFeatureSound; });
    EXPECT_THAT(ShownFace(), testing::HasSubstr("JC_BN_3"));
    StepSeconds(2.2);
    EXPECT_EQ(Machine()->ResultsRenderer()->CurrentResultStep(), ResultStepEnum::PlayFeatureSound) << "the longest fanfare";

    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsShowingWinnings(); });
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(Part(i, "dimmer")->IsActive(), i != 2);
        EXPECT_EQ(Part(i, "column")->IsActive(), i == 2);
        EXPECT_FALSE(Part(i, "counter")->IsActive());
    }
    EXPECT_TRUE(Part(2, "column")->Get<Meter>()->IsFull());
    EXPECT_EQ(Machine()->Reels()[0]->GetSymbolView(1)->SymbolId(), "JC_S1_2");
    EXPECT_EQ(Machine()->Reels()[1]->GetSymbolView(1)->SymbolId(), "JC_WR_3");
    const auto middleLine =
        Machine()->CurrentPayResultsList().Find([](const auto& win) { return win->LineVO && win->LineVO->LineNumber == 1; });
    ASSERT_TRUE(middleLine);
    EXPECT_GE(middleLine->PayEntryVO->MatchCount, 5);
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "BonusLevel=3");
    EXPECT_EQ(Machine()->OwnerSceneObject().Find("machineSkeleton")->Get<Skeleton>()->AnimationName(), "Win");

    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "");
    EXPECT_EQ(Machine()->OwnerSceneObject().Find("machineSkeleton")->Get<Skeleton>()->AnimationName(), "Alive_1");
}

// In some spins, the symbols of an instrument count two or three times. Each of the five instruments has a lamp above the reels, which is
// lit then and shows that number. `band` returns what the lamps show, with "-" for a dark one.
TEST_F(JazzCellarTest, TheBandGrowsSpinBySpinStaysForAnEncoreAndShoutsOnTheLastSpin) {
    const auto band = [] {
        std::string text;
        for (int seat = 0; seat < 5; ++seat) {
            const auto view = Machine()->OwnerSceneObject().Find(Format("band/seats{0}", seat));
            text += view->Get<Animator>()->GetBool("IsPlaying") ? view->Find("count")->Get<Label>()->Text() : "-";
        }
        return text;
    };
    Enter("JazzCellar");
    Ask("freeGames freeWin freeWin freeWin freeWin freeWin freeWin encore freeWin freeLoss freeLoss");
    Spin();
    List<std::string> shown;
    const auto watch = [&](int spins) {
        while (shown.Count() < spins) {
            PlayUntil([&] { return replies.Count() > shown.Count() + 1 && Machine()->IsResultReceived(); });
            shown.Add(band());
        }
    };
    const auto isAnnounced = [] { return IsShown("freeGamesSequenceView/message"); };
    PlayUntil(isAnnounced);
    PlayUntil([&] { return !isAnnounced(); });
    EXPECT_EQ(band(), "-----");
    EXPECT_THAT(ShownFace(), testing::Not(testing::ContainsRegex("_[23]"))) << "so nothing is split";
    watch(4);
    EXPECT_EQ(shown, (List<std::string>{"×2×2---", "×2×2---", "×2×2×2--", "×2×2×2×2-"}));
    RestartAndResume();
    EXPECT_EQ(band(), shown.Last());
    watch(10);
    EXPECT_EQ(shown[6], "×2×2×2×2×2") << "the encore puts the shout off";
    EXPECT_EQ(shown[8], "×2×2×2×2×2");
    EXPECT_EQ(shown[9], "×3×3×3×3×3");
    EXPECT_GE(replies.Last().won, 4 * replies.First().cost) << "and always wins";
    EXPECT_TRUE(IsHeard("JazzCellarShout"));
    WaitIdle();
}

}
}
