#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/classic/PepperFiesta/PepperFiestaSlotDataSTO.h"
#include "game/slots/blocks/Windows.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/WidgetPlace.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct PepperFiestaTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("PepperFiesta");
    }

    static std::string Chilis() { return Child("counter/count")->Get<Label>()->Text(); }
    static int SpunWindows() { return Cast<WindowsMachineView>(Machine())->SpunWindows().Count(); }

    // The layout, such as "windows 34 notes 56 at 150 280": the numbers of the open windows, the numbers of those with a note on how to
    // open them, and how far the two groups of notes have risen.
    static std::string Layout() {
        std::string windows, notes;
        for (int i = 0; i < 4; ++i) {
            if (Child(Format("place{0}/window", i + 3))->IsActive()) windows += ToText(i + 3);
            if (Child(Format("IntoTexts{0}", i))->Get<CanvasGroup>()->Alpha() > 0) notes += ToText(i + 3);
        }
        const auto rise = [](const char* block, const char* home) {
            return int(Child(block)->LocalPosition().y - Child(home)->LocalPosition().y);
        };
        return Format("windows {0} notes {1} at {2} {3}", windows, notes, rise("InfoTextParent", "InfoContainerInitReference"),
                      rise("ExtraSpinInfoTextParent", "ExtraSpinInfoContainerInitReference"));
    }

    void PlayUntilReelsRestOn(int reply) {
        PlayUntil([&] { return replies.Count() == reply && Machine()->IsResultReceived() && Machine()->IsHeld(); });
    }
};

TEST_F(PepperFiestaTest, NineChilisFlyOneByOneAndOpenTwoWindowsUntilTheFreeGameEnds) {
    Ask("twoWindows");
    Spin();
    PlayUntilReelsRestOn(2);
    EXPECT_EQ(SpunWindows(), 2);
    List<std::string> counted;
    const double start = Clock::Time();
    ASSERT_TRUE(StepUntil([&] {
        if (!counted.Contains(Chilis())) counted.Add(Chilis());
        return !Machine()->IsHeld();
    }));
    EXPECT_THAT(counted, testing::ElementsAre("00", "1", "2", "3", "4", "5", "6", "7", "8", "9"));
    EXPECT_NEAR(Clock::Time() - start, 9 * 0.35 + 0.7 + 2 * 0.5, 0.15);

    PlayUntilReelsRestOn(3);
    EXPECT_EQ(SpunWindows(), 4);
    EXPECT_EQ(Layout(), "windows 34 notes 56 at 150 280");

    WaitIdle();
    EXPECT_EQ(Layout(), "windows  notes 3456 at 0 0");
    EXPECT_EQ(Chilis(), "00");
    EXPECT_TRUE(Machine()->Reels().First()->OwnerSceneObject().IsInside(*Child("basePrimaryReelParent")));
    PlayOutcome("lose");
    EXPECT_EQ(SpunWindows(), 1);
}

TEST_F(PepperFiestaTest, NoChiliFliesOnceAllWindowsAreOpen) {
    Ask("allWindows");
    Spin();
    bool hasFlown = false;
    PlayUntil([&] {
        const bool flies = !Child("chiliCollectionContainer")->Children().IsEmpty();
        hasFlown |= flies;
        EXPECT_FALSE(flies && SpunWindows() == 6);
        return HasFailure() || (hasFlown && Machine()->IsAtRest());
    });
    EXPECT_TRUE(hasFlown);
}

TEST_F(PepperFiestaTest, AReplyThatOpensTooManyWindowsIsLoggedAndTheFreeGameEnds) {
    Ask("noWin");
    Spin();
    PlayUntilReelsRestOn(2);
    Forge(Machine()->Data<PepperFiestaSlotDataSTO>()).CurrentWindowCount = 9;
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_EQ(SpunWindows(), 6);
    WaitIdle();
    ExpectError("has no 9 windows");
    ExpectError("no result for the extra window");
    EXPECT_TRUE(IsInSync());
}

TEST_F(PepperFiestaTest, AResumedFreeGameHasItsWindowsAndChilis) {
    Ask("allWindows");
    Spin();
    PlayUntilReelsRestOn(3);
    const JsonValue record = replies.Last().record;
    ASSERT_EQ(record["CurrentWindowCount"].AsInt(), 5);
    RestartAndResume();
    EXPECT_EQ(Layout(), "windows 345 notes 6 at 365 560");
    EXPECT_EQ(Chilis(), ToText(record["CurrentChiliCount"].AsInt()));
    PlayUntil([] { return Machine()->IsSpinning(); });
    EXPECT_EQ(SpunWindows(), 5);
    EXPECT_TRUE(Machine()->Reels().First()->OwnerSceneObject().IsInside(*Child("freePrimaryReelParent")));
}

// When the free game resumes, two sets of reels are open, with the button of the clan's chat beside them. The third set opens in the
// button's place, so the button must move away.
TEST_F(PepperFiestaTest, TheClansChatMakesWayForEachWindowThatOpens) {
    Play("leave \n backend clan join \n fetch \n wait 1s \n enter PepperFiesta \n wait idle");
    Ask("allWindows");
    Spin();
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    RestartAndResume();
    Play("wait for chatButton \n wait 1s");
    const auto hidesSymbol = [] {
        return LiesOnReels(*ScriptPlayer::FindShown("chatButton"), Machine()->OwnerHomeView()->OwnerSceneObject());
    };
    for (int spin = 2; spin < 7; ++spin) {
        PlayUntil([&] { return replies.Count() == spin && Machine()->IsResultReceived(); });
        EXPECT_FALSE(hidesSymbol()) << SpunWindows();
    }
    EXPECT_EQ(SpunWindows(), 6);
}

TEST_F(PepperFiestaTest, TheDearestOptionDoublesWinsAndSaysSoToAnalytics) {
    Buy(2);
    PlayUntil([&] { return Machine()->IsInFreeGame() && !Machine()->CurrentPayResultsList().IsEmpty(); });
    for (const auto& result : Machine()->CurrentPayResultsList()) EXPECT_EQ(result->FinalPay, result->PayEntryVO->RewardAmount1 * 10 * 2);
    const JsonValue& record = replies.Last().record;
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(),
              Format("Windows:{0},Chilis:{1},Multiplier:2", record["CurrentWindowCount"].AsInt(), record["CurrentChiliCount"].AsInt()));
}

}
}
