#include "game/slots/sequences/StageVeil.h"
#include "engine/core/Clock.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/reels/ResultSymbols.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct StageVeilTest : MachineFixture {
    static StageVeil& Veil() { return *StageVeil::Of(*Machine()); }
    static bool IsMessageThere() { return Machine()->WaitsFor() == "a message"; }
    static float AlphaOf(const SceneObject& object) {
        const auto group = object.Get<CanvasGroup>();
        return (object.IsActive() && group ? group->Alpha() : float(object.IsActive())) * (object.Parent() ? AlphaOf(*object.Parent()) : 1);
    }
    static int ScattersInView() { return ResultScatters(Machine()->Reels()).Count(); }
    static bool IsAnyWinLit() {
        return ResultSymbols(Machine()->Reels()).Any([](const auto& symbol) { return symbol->IsWinning() || symbol->IsAnimating(); });
    }
};

struct Passage {
    const char* title;
    bool hasNewSymbols;
    const char* outcome = "freeGames";
};
struct StageVeilPassagesTest : StageVeilTest, testing::WithParamInterface<Passage> {};

TEST_P(StageVeilPassagesTest, TheReelsStayInSightFromTheBellToTheFirstFreeSpinAndComeBackWithoutTheOldWin) {
    EnterAndSpin(GetParam().title, GetParam().outcome);
    PlayUntil(IsMessageThere);
    EXPECT_GE(ScattersInView(), 3);
    float faintest = 1;
    bool hasMessageCome = false;
    PlayUntil([&, backdrop = Child("freeGamesSequenceView/message/dim")] {
        faintest = std::min(faintest, AlphaOf(Machine()->Reels().First()->OwnerSceneObject()));
        hasMessageCome |= backdrop->IsActiveInHierarchy();
        return hasMessageCome && !backdrop->IsActiveInHierarchy();
    });
    EXPECT_EQ(faintest, 1);
    EXPECT_FALSE(IsAnyWinLit());
    EXPECT_EQ(ScattersInView() < 3, GetParam().hasNewSymbols);
    for (const auto& symbol : ResultSymbols(Machine()->Reels())) EXPECT_EQ(AlphaOf(symbol->OwnerSceneObject()), 1) << symbol->SymbolId();
}

INSTANTIATE_TEST_SUITE_P(OfAMachine, StageVeilPassagesTest,
                         testing::Values(Passage{"SavannaHunt", true}, Passage{"KnightCrest", true}, Passage{"CloudPups", false},
                                         Passage{"StormCoffer", true, "levelOne"}),
                         [](const auto& info) { return std::string(info.param.title); });

TEST_F(StageVeilTest, WhatHasWonFliesIntoTheMessageEachTime) {
    Enter("LagoonSands");
    for (int time = 1; time <= 2; ++time) {
        Ask("nothingWon");
        Spin();
        PlayUntil([] { return Veil().IsDown(); });
        StepSeconds(0.1);
        EXPECT_TRUE(Veil().OwnerSceneObject().Find("air")->GetInChildren<Image>()) << "time " << time;
        WaitIdle();
    }
}

TEST_F(StageVeilTest, ItCoversTheChangeToTheRespinsGrid) {
    EnterAndSpin("MaskedRider", "respins");
    PlayUntil([] { return Child("independentReelsContainer")->IsActive(); });
    EXPECT_TRUE(Veil().IsDown());
    EXPECT_TRUE(StepUntil([] { return !Veil().IsDown(); }, 0.1));
}

// The symbols that win a feature fly into its first message. This feature has a choice in place of that message, and the symbols must not
// fly into the last message instead.
TEST_F(StageVeilTest, TheLastMessageOfAFeatureIsNotMadeOfItsFirstSymbols) {
    EnterAndSpin("TaikoStack", "freeGames");
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    EXPECT_FALSE(Veil().OwnerSceneObject().Find("air")->GetInChildren<Image>());
}

TEST_F(StageVeilTest, ATotalThatIsToldAtOnceDoesNotFlyAsWell) {
    EnterAndSpin("MesaCoins", "freeGames");
    PlayUntil([] { return IsShown("featureCompleteSequenceView/message"); });
    EXPECT_FALSE(Veil().OwnerSceneObject().Find("air")->GetInChildren<Label>());
}

TEST_F(StageVeilTest, CoinsFlyIntoAMessageThatCountsUpToItsTotal) {
    EnterAndSpin("MooseBucks", "freeGames");
    const auto flying = [] { return Veil().OwnerSceneObject().Find("air")->GetInChildren<Label>(); };
    PlayUntil([&] { return Child("featureCompleteSequenceView")->IsActive() && flying(); });
    EXPECT_EQ(flying()->Text(), "");
}

TEST_F(StageVeilTest, TheScenesChangeWhileNothingIsSeenBehindIt) {
    EnterAndSpin("VelvetDiva", "freeGames");
    for (const bool isFreeGame : {true, false}) {
        PlayUntil([&] { return Child("bonusMachine")->IsActive() == isFreeGame; });
        EXPECT_EQ(AlphaOf(*Child("stageVeil/curtain")), 1);
    }
}

TEST_F(StageVeilTest, ATotalShinesOnUntilTheBaseGameIsBack) {
    EnterAndSpin("JazzCellar", "freeGames freeWin");
    const auto isTold = [] { return IsShown("featureCompleteSequenceView/message/window"); };
    PlayUntil(isTold);
    const std::string total = Child("featureCompleteSequenceView/message/number")->Get<Label>()->Text();
    PlayUntil([&] { return !isTold(); });
    while (!Machine()->IsInStandardGame()) {
        ASSERT_TRUE(Veil().IsDown());
        ASSERT_EQ(Veil().OwnerSceneObject().Find("air")->GetInChildren<Label>()->Text(), total);
        StepSeconds(0.1);
    }
    StepSeconds(0.5);
    EXPECT_FALSE(Veil().OwnerSceneObject().Find("air")->GetInChildren<Label>());
}

TEST_F(StageVeilTest, TheTotalOfHeldSpinsShinesOnAsWell) {
    const auto kept = [] { return Veil().OwnerSceneObject().Find("air")->GetInChildren<Label>(); };
    const struct {
        const char *title, *outcome, *message;
    } cases[] = {{"BigTopRing", "respins", "respinCompleteSequence/message"}, {"BambooGrove", "fullHouse", "lockWinOutroSequence/message"}};
    for (const auto& [title, outcome, message] : cases) {
        SCOPED_TRACE(title);
        EnterAndSpin(title, outcome);
        const auto isTold = [&] { return IsShown(Format("{0}/window", message)); };
        PlayUntil(isTold);
        PlayUntil([&] { return !isTold(); });
        ASSERT_TRUE(kept());
        EXPECT_EQ(kept()->Text(), Child(Format("{0}/number", message))->Get<Label>()->Text());
        WaitIdle();
        StepSeconds(0.5);
        EXPECT_FALSE(kept());
        Play("leave");
    }
}

TEST_F(StageVeilTest, ASignThatIsPressedOnItsWayInFliesToTheCounterInItsShape) {
    EnterAndSpin("JadeWyrm", "freeGames");
    ASSERT_TRUE(StepUntil([] { return CanTap("freeGamesSequenceView/nextButton"); }));
    const auto sign = Child("freeGamesSequenceView/message/window");
    const auto isSquashed = [&] { return std::abs(sign->Scale().x - sign->Scale().y) > 0.01f; };
    EXPECT_TRUE(isSquashed());
    Tap("freeGamesSequenceView/nextButton");
    ASSERT_TRUE(StepUntil([&] {
        EXPECT_FALSE(isSquashed());
        return Machine()->BottomBarView()->FreeGamesContainer()->IsActiveInHierarchy();
    }));
}

TEST_F(StageVeilTest, WhatDoorsHideFliesToNoMessageInFrontOfThem) {
    EnterAndSpin("QuetzalStone", "freeGames");
    PlayUntil([] { return IsShown("freeGamesSequenceView/message"); });
    EXPECT_FALSE(Veil().OwnerSceneObject().Find("air")->GetInChildren<Image>());
}

TEST_F(StageVeilTest, ALevelThatIsReachedInAFeatureIsToldAfterIt) {
    const auto isLevelTold = [] { return Scene::Root().Find("SlotsTopBar/miniLevelUpPopupView")->IsActiveInHierarchy(); };
    // The news of a new level must wait until the feature is over, even on machines that play a part of it in the base game.
    for (const auto& [title, outcome] : {std::pair{"MoonLampMax", "freeGames"}, {"HiddenShaft", "respins"}}) {
        SCOPED_TRACE(title);
        EnterAndSpin(title, outcome);
        PlayUntil([this] { return IsMessageThere() || replies.Count() > 1; });
        ReachLevel(99);
        PlayUntil(isLevelTold);
        EXPECT_FALSE(IsFeatureOpen() || IsMessageThere() || Veil().IsDown());
        EXPECT_TRUE(Machine()->IsInStandardGame());
        WaitIdle();
        Play("leave");
    }
}

struct Celebration {
    const char *title, *outcome, *message;
};
struct StageVeilCelebrationsTest : StageVeilTest, testing::WithParamInterface<Celebration> {};

TEST_P(StageVeilCelebrationsTest, WhatHasWonAFeatureRingsAloneInSightBeforeItsMessageComes) {
    EnterAndSpin(GetParam().title, GetParam().outcome);
    double seconds = 0;
    ASSERT_TRUE(StepUntil([&] {
        const SymbolViews symbols = ResultSymbols(Machine()->Reels());
        const auto isLitOrDark = [](const auto& symbol) { return symbol->IsAnimating() != symbol->IsDimmed(); };
        const bool isRinging = symbols.All(isLitOrDark) && symbols.Any([](const auto& symbol) { return symbol->IsAnimating(); });
        if (isRinging) seconds += Clock::FrameSeconds;
        return IsShown(GetParam().message);
    }));
    EXPECT_GT(seconds, 0.7);
}

INSTANTIATE_TEST_SUITE_P(OfAMachine, StageVeilCelebrationsTest,
                         testing::Values(Celebration{"MaskedRider", "respins", "respinAwardedSequence/message"},
                                         Celebration{"SnapBlaze", "wheelCoins", "wheelIntroView/message"}),
                         [](const auto& info) { return std::string(info.param.title); });

TEST_F(StageVeilTest, TheCountersOfAFeatureAreNotSeenAgainAfterItsLastMessage) {
    EnterAndSpin("KingTouch", "freeGames");
    const auto isTold = [] { return IsShown("featureCompleteSequenceView/message"); };
    PlayUntil(isTold);
    PlayUntil([&] { return !isTold(); });
    ASSERT_TRUE(StepUntil(
        [] {
            EXPECT_TRUE(Veil().IsDown() || !Machine()->IsInFreeGame());
            return !Machine()->IsInFreeGame();
        },
        1));
}

TEST_F(StageVeilTest, TheCountOfFreeSpinsGoesWithTheirLastMessageWhereAShowFollowsInTheLight) {
    EnterAndSpin("SirenCove", "freeGames");
    const auto isTold = [] { return IsShown("featureCompleteSequenceView/message"); };
    PlayUntil(isTold);
    PlayUntil([&] { return !isTold(); });
    ASSERT_TRUE(StepUntil(
        [] {
            EXPECT_EQ(AlphaOf(*Machine()->BottomBarView()->FreeGamesContainer()), 0);
            return !Machine()->IsInFreeGame();
        },
        4));
}

}
}
