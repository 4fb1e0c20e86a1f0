#include "engine/animation/Animator.h"
#include "engine/assets/CookedContent.h"
#include "engine/scene/Template.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/lobby/jackpots/BaseProgressiveView.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"
#include "tests/game/jackpots/JackpotsTest.h"

namespace Com::Velquor::Corvane {
namespace {

class JackpotMetersTest : public JackpotsTest {
protected:
    // The titles and amounts of the jackpot meters on this display, the highest first.
    static std::string Meters(const ProgressivesValuesDisplayView& display) {
        List<std::string> words;
        for (int slot = 0; display.Slot(slot); ++slot)
            if (display.Slot(slot)->IsActiveInHierarchy())
                for (const Ref<Label>& label : display.Slot(slot)->GetAllInChildren<Label>()) words.Add(label->Text());
        return Text::Join(words, " ");
    }
    static Ref<ProgressivesValuesDisplayView> Display(std::string_view path) {
        return ScriptPlayer::FindShown(path)->Get<ProgressivesValuesDisplayView>();
    }
    static bool IsOn(std::string_view path) { return ScriptPlayer::FindShown(path)->Get<Animator>()->GetBool("IsVisible"); }
};

TEST_F(JackpotMetersTest, AMachinesMetersFollowTheBetAndItsOwnPoolsNeverFallDuringASpin) {
    Enter("ScorchPepperStack");
    EXPECT_THAT(Meters(*Machine()->ProgressivesView()), testing::MatchesRegex("GRAND 5[2-5].,... MAJOR 100,000 MINI 25,000"));
    ChangeBet(1);
    SetOwnPool("ScorchPepperStackMini", 1200);
    StepSeconds(4);
    EXPECT_THAT(Meters(*Machine()->ProgressivesView()), testing::EndsWith("MAJOR 250,000 MINI 63,700"));

    Ask("lose");
    Spin();
    SetOwnPool("ScorchPepperStackMini", 0);
    Step(10);
    EXPECT_THAT(Meters(*Machine()->ProgressivesView()), testing::EndsWith("MINI 63,700"));
    WaitIdle();
    Step(2);
    EXPECT_THAT(Meters(*Machine()->ProgressivesView()), testing::MatchesRegex(".*MINI 62,50."));
}

TEST_F(JackpotMetersTest, WhoLowersHisBetOverAWinAndSpinsOnSeesWhatThatBetCanWin) {
    Enter("ScorchPepperStack");
    ChangeBet(1);
    EXPECT_THAT(Meters(*Machine()->ProgressivesView()), testing::HasSubstr("MAJOR 250,000"));
    Ask("win lose");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsShowingWinnings(); }));
    ChangeBet(-1);
    Spin();
    EXPECT_THAT(Meters(*Machine()->ProgressivesView()), testing::MatchesRegex(".* MAJOR 100,00. MINI 25,00."));
}

TEST_F(JackpotMetersTest, AWonJackpotsMeterKeepsWhatItHasPaidUntilTheNextSpin) {
    const struct {
        const char *title, *outcome, *meters;
    } cases[] = {{"ReefCaptain", "jackpot", "jackpots"},
                 {"SilkRoadSecret", "silver", "jackpots"},
                 {"TwinArcMax", "fullGrid", "jackpots"},
                 {"TaikoStack", "allDrums", "progressivesTickersView"}};
    for (const auto& [title, outcome, meters] : cases) {
        SCOPED_TRACE(title);
        Enter(title);
        replies.Clear();
        PlayOutcome(outcome);
        StepSeconds(2);
        const std::string paid = FormatCount(replies.Last().record["ProgressivesWins"].AsInt64());
        EXPECT_THAT(Meters(*Display(meters)), testing::HasSubstr(paid));
        Spin();
        Step(2);
        EXPECT_THAT(Meters(*Display(meters)), testing::Not(testing::HasSubstr(paid)));
        WaitIdle();
        Play("leave");
    }
}

TEST_F(JackpotMetersTest, TheTileAndTheLauncherSayUpToHowMuchAndEachBetWhatItPlaysFor) {
    const auto worth = [] { return 250 * 25'000 + Tweened("ScorchPepperJackpot"); }; // 250 times the highest bet, and what bets have added
    Play("wait for ScorchPepperTile \n wait 1s");
    const std::int64_t before = NumberOf("ScorchPepperTile/progressiveValueText0");
    EXPECT_EQ(before, worth());
    backend.Command("jackpot add ScorchPepperJackpot 3000");
    ASSERT_TRUE(StepUntil([&] { return NumberOf("ScorchPepperTile/progressiveValueText0") > before; }, 4));
    const std::int64_t counting = NumberOf("ScorchPepperTile/progressiveValueText0");
    Step();
    EXPECT_EQ(NumberOf("ScorchPepperTile/progressiveValueText0"), counting + 11);
    Play("expect ScorchPepperTile/upTo UP TO \n tap ScorchPepperTile \n wait for betButton0 \n wait 2 frames");
    EXPECT_EQ(NumberOf("ScorchPepperLauncher/progressiveValueText2"), worth());
    EXPECT_TRUE(IsShown("ScorchPepperLauncher/upTo"));
    for (int i = 0; i < 4; ++i) {
        const std::string button = Format("betButton{0}/", i);
        EXPECT_EQ(NumberOf(button + "progressiveValueText"), 250 * NumberOf(button + "betText") + Tweened("ScorchPepperJackpot")) << button;
    }
}

TEST_F(JackpotMetersTest, TheTilesOfARoomSayWhatItsBetsCanWin) {
    backend.Command("tournament on");
    Restart();
    const auto highestIn = [](GameMode room) {
        CorvaneEngine::SetGameMode(room);
        return HighestMultiplierInRoom(*GameEngine::GetVO<SlotsConfigVO>("ScorchPepper"));
    };
    EXPECT_EQ(highestIn(GameMode::Battle), 100);
    EXPECT_EQ(highestIn(GameMode::Invitational), 50);
    EXPECT_EQ(highestIn(GameMode::Standard), 250);
}

TEST_F(JackpotMetersTest, ATilesMeterThatWaitedInItsPoolShowsTheMysteryJackpotOfNow) {
    EnterAndSpin("ScorchPepper", "lose");
    WaitIdle();
    Play("leave \n wait for ScorchPepperTile \n wait 1s");
    const auto display = ScriptPlayer::FindShown("ScorchPepperTile")->GetInChildren<ProgressivesValuesDisplayView>();
    EXPECT_TRUE(display->MysteryPoolVO());
    EXPECT_GT(NumberOf("ScorchPepperTile/progressiveValueText0"), 0);
}

TEST_F(JackpotMetersTest, AMysteryMeterWaitsHiddenForItsFirstAmount) {
    const auto showsWhenTheSocketComes = [&](const char* steps, const char* meter) {
        SCOPED_TRACE(meter);
        backend.Command("refuse socket");
        Restart();
        Play(steps);
        EXPECT_FALSE(IsShown(meter));
        backend.Command("heal");
        ASSERT_TRUE(StepUntil([&] { return IsShown(meter); }));
        Step();
        EXPECT_GT(NumberOf(meter), 400'000);
        ForgetErrors();
    };
    showsWhenTheSocketComes("wait for ScorchPepperTile \n tap ScorchPepperTile \n wait for betButton0 \n wait 1s",
                            "ScorchPepperLauncher/mysteryProgressiveValueText");
    showsWhenTheSocketComes("wait lobby \n enter ScorchPepper \n wait idle \n wait 1s",
                            "progressivesTickersView/mysteryProgressiveValueText");
}

TEST_F(JackpotMetersTest, EmberTripleMaxsLauncherLeavesOutWhatItsSettingNames) {
    for (const auto& [excluded, isShown] : {std::pair{"Mini", true}, {"Mini&Jackpot", false}}) {
        SetSetting("EmberTripleMaxExcludeProgressiveFromLauncherStr", excluded);
        Restart();
        GameEngine::AssetsManager()->LoadAsset("EmberTripleMaxLauncher", {this, [] {}}, {});
        ASSERT_TRUE(StepUntil([] { return GameEngine::AssetsManager()->IsAssetLoaded("EmberTripleMaxLauncher"); }));
        const auto display = Template::Load("EmberTripleMaxLauncher")->Instantiate()->GetInChildren<ProgressivesValuesDisplayView>();
        display->Populate({.configId = "EmberTripleMax", .excludeJackpots = {JackpotTypeEnum::Jackpot}});
        EXPECT_EQ(display->Slot(0)->IsActive(), isShown) << excluded;
    }
}

TEST_F(JackpotMetersTest, TheTopBarLocksTheMysteryJackpotAtTheLowestBetAndCyclesWhenItHasMore) {
    Enter("ScorchPepper");
    StepSeconds(0.5);
    EXPECT_EQ(NumberOf("progressivesTickersView/mysteryProgressiveValueText"), Tweened("MysteryLobby"));
    EXPECT_EQ(TextOf("progressivesTickersView/mysteryConditionText"), "Must hit by 2,000,000");
    EXPECT_TRUE(IsOn("mysteryLockAnimators1") && IsShown("statsView/gems/lock"));
    EXPECT_FALSE(IsShown("mysteryGemsDisabledTooltip")) << "a newcomer gets no hint before he changes his bet";
    Tap("lockedButton"), Step(5);
    EXPECT_TRUE(IsShown("lockedTooltip"));
    ChangeBet(1), ChangeBet(-1);
    EXPECT_TRUE(IsShown("mysteryGemsDisabledTooltip"));
    const auto widthOf = [](const char* path) { return ScriptPlayer::FindShown(path)->Width(); };
    EXPECT_EQ(widthOf("mysteryGemsDisabledTooltip"), widthOf("winBox")) << "which has the room of a tournament here";
    ChangeBet(1);
    StepSeconds(5);
    EXPECT_TRUE(!IsOn("mysteryLockAnimators1") && IsOn("mysteryProgressiveParent"));
    Tap("lockedButton"), Step(5);
    EXPECT_FALSE(IsShown("lockedTooltip")) << "there is no lock to explain";

    Display("progressivesTickersView")->Populate({.configId = "ScorchPepper", .ownerMachine = Machine()});
    StepSeconds(1);
    Clock::SetTimeScale(4); // as when many prizes are counted
    for (const bool isOwnTurn : {true, false, true}) {
        EXPECT_EQ(IsOn("progressivesTickersView/progressiveParents3"), isOwnTurn);
        EXPECT_NE(IsOn("mysteryProgressiveParent"), isOwnTurn);
        StepSeconds(2);
    }
    Clock::SetTimeScale(1);
}

TEST_F(JackpotMetersTest, TheNextMysteryJackpotShowsAtAMachineThatHadNone) {
    constexpr const char* meter = "progressivesTickersView/mysteryProgressiveValueText";
    backend.Command("jackpot win MysteryHourly");
    for (const bool isLastWonHere : {true, false}) {
        SCOPED_TRACE(isLastWonHere);
        if (isLastWonHere) Enter("ScorchPepper");
        backend.Command("jackpot win MysteryLobby");
        StepSeconds(15);
        if (!isLastWonHere) Enter("ScorchPepper");
        EXPECT_EQ(IsShown(meter), !isLastWonHere) << "the lobby asks for the next one, and a spin tells of it";
        Ask("lose");
        Spin();
        WaitIdle();
        StepSeconds(3);
        ASSERT_TRUE(IsShown(meter) && IsOn("mysteryProgressiveParent"));
        EXPECT_EQ(NumberOf(meter), Tweened("MysteryLobby"));
        Restart();
    }
}

TEST_F(JackpotMetersTest, TheHintAboutTheBetLeavesTheWinMeterWhenTheReelsTurn) {
    Enter("ScorchPepper");
    ChangeBet(1), ChangeBet(-1);
    Spin(); // at once: a later tap would close the hint by itself
    StepSeconds(0.5);
    EXPECT_FALSE(IsShown("mysteryGemsDisabledTooltip"));
}

TEST_F(JackpotMetersTest, NobodyIsAskedToRaiseTheBetOfAFeatureThatHeResumes) {
    const struct {
        const char *title, *outcome, *wayBack;
    } cases[] = {{"SavannaHunt", "freeGames", "resume"}, {"GrandCoin", "offers", "resume"}, {"KingTouch", "bronze", "enter KingTouch"}};
    for (const auto& [title, outcome, wayBack] : cases) {
        SCOPED_TRACE(title);
        EnterAndSpin(title, outcome);
        PlayUntil([] { return Machine()->IsInFreeGame() || Machine()->IsHeld(); });
        Restart();
        Play(wayBack);
        StepSeconds(0.5);
        EXPECT_FALSE(IsShown("mysteryGemsDisabledTooltip"));
        WaitIdle();
        Play("leave");
    }
}

TEST_F(JackpotMetersTest, ALineMeterShowsEachJackpotForThreeSeconds) {
    Template::Load("lineMeter")->Instantiate<BaseProgressiveView>()->Populate(10, GameEngine::GetVO<SlotsConfigVO>("ScorchPepperStack"));
    StepSeconds(0.2);
    EXPECT_EQ(TextOf("lineMeter/progressiveValueText"), "25,000");
    for (const char* title : {"MINI", "MAJOR", "GRAND", "MINI"}) {
        EXPECT_EQ(TextOf("lineMeter/progressiveTypeText"), title);
        StepSeconds(3.05);
    }
}

TEST_F(JackpotMetersTest, TheHighRollerRoomShowsTheNextMysteryJackpotToWhoEntersAsTheLastOneFalls) {
    constexpr const char* meter = "highRollerMysteryProgressiveView/progressiveValueText";
    SetLevel(100);
    Play("wait for HighRollerTile");
    backend.Command("jackpot win MysteryHighRoller");
    StepSeconds(0.1);
    Play("tap HighRollerTile \n wait for highRollerLobbyContainer/backButton");
    EXPECT_FALSE(IsShown(meter));
    StepSeconds(15);
    ASSERT_TRUE(IsShown(meter));
    EXPECT_EQ(NumberOf(meter), Tweened("MysteryHighRoller"));
    EXPECT_EQ(TextOf("highRollerMustHitBy/mustHitBy"), "Must hit by 42,000,000");
}

class EveryJackpotTest : public JackpotsTest, public testing::WithParamInterface<std::string> {};

TEST_P(EveryJackpotTest, HasAMeterOnTheScreen) {
    if (Server::Machine::OfTitle(CookedContent::Folder(), GetParam()).plan.jackpots.IsEmpty()) return;
    Enter(GetParam());
    Step(2);
    const float edge = Machine()->ActiveSlotsConfigVO()->IsVertical ? 540 : 960;
    List<Ref<Label>> labels;
    for (const auto& display : Scene::Root().GetAllInChildren<ProgressivesValuesDisplayView>()) // on the machine and in the top bar
        labels.AddRange(display->OwnerSceneObject().GetAllInChildren<Label>(Search::IncludeInactive));
    // Keeps only the meters that he gets to see: those that are shown, and hidden ones that take turns with a shown one at the same place.
    const auto placeOf = [](const Ref<Label>& label) { return label->OwnerSceneObject().LocalToCanvas().origin; };
    const auto shown = labels.Where([](const Ref<Label>& label) { return label->IsActiveAndEnabled(); }).Select(placeOf);
    labels.RemoveAll([&](const Ref<Label>& label) { return std::abs(placeOf(label).x) >= edge || !shown.Contains(placeOf(label)); });
    for (const auto& [type, jackpot] : Plan().jackpots) {
        const std::string worth = FormatCount(jackpot.seed * Plan().multipliers.First() + Tweened(jackpot.id));
        EXPECT_TRUE(labels.Any([&](const Ref<Label>& label) { return label->Text() == worth; })) << type << " " << worth;
    }
}

INSTANTIATE_TEST_SUITE_P(, EveryJackpotTest, testing::ValuesIn(Server::Machine::Titles(CookedContent::Folder())),
                         [](const auto& title) { return title.param; });

}
}
