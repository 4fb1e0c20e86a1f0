#include "engine/animation/Skeleton.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "game/slots/blocks/Lights.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct ClassicMachinesTest : MachineFixture {
    static float VolumeOf(std::string_view soundId) {
        return Scene::Root()
            .GetAllInChildren<AudioSource>()
            .Find([&](const auto& source) { return source->IsPlaying() && source->GetSound()->Id().ends_with(soundId); })
            ->Volume();
    }
    void Start(const char* outcome) {
        Ask(outcome);
        Spin();
    }
    void Land() {
        PlayUntil([] { return !Machine()->IsSpinning(); });
    }
};

TEST_F(ClassicMachinesTest, ScorchPepperMaxWinnersDanceWithoutABox) {
    Enter("ScorchPepperMax");
    Start("wilds");
    Land();
    const auto symbols = Machine()->OwnerSceneObject().GetAllInChildren<BaseReelSymbolComponent>();
    EXPECT_GE(symbols.Count([](const auto& view) { return view->IsAnimating(); }), 3);
    EXPECT_FALSE(symbols.Any([](const auto& view) { return bool(view->OwnerSceneObject().Find("winHighlighter")); }));
    EXPECT_EQ(Child("reelSkeletons1")->Get<Skeleton>()->AnimationName(), "winReel");
}

TEST_F(ClassicMachinesTest, WildsThatMultiplyEachOtherSaySoBeforeTheWinCounts) {
    const auto sign = [] { return Child("callOut/sign"); };
    Enter("TripleIngot");
    ChangeBet(1);
    Start("twoKeys");
    Land();
    PlayUntil([&] { return sign()->IsActive(); });
    EXPECT_EQ(Child("callOut/timesText")->Get<Label>()->Text(), "×9");
    PlayUntil([&] { return !sign()->IsActive(); });
    EXPECT_THAT(Machine()->WinNumberText()->Text(), testing::AnyOf("", "0")) << "only now it counts";
    WaitIdle();
    Start("jackpot");
    PlayUntil([&] { return sign()->IsActive(); });
    EXPECT_EQ(Child("callOut/timesText")->Get<Label>()->Text(), "JACKPOT!");
    PlayUntil([] { return IsShown("jackpotText"); });
    EXPECT_EQ(TextOf("jackpotText"), "WITH THE JACKPOT") << "the line pays, too";
    EXPECT_EQ(TextOf("jackpots/progressiveValueText4"), FormatCount(Machine()->JackpotWinnings()));
    // The sign appears only if wilds multiply each other. A single wild shows its multiplier on a badge.
    WaitIdle();
    Start("win");
    PlayUntil([&] { return !Machine()->WinNumberText()->Text().empty() && !Machine()->IsSpinning(); });
    EXPECT_FALSE(sign()->IsActive());
}

TEST_F(ClassicMachinesTest, TheLastReelTakesItsTimeWhileItAloneDecidesOnTheJackpot) {
    for (const char* title : {"EmberTriple", "GlintTowerMax", "SavannaHunt", "CoralStorm"}) {
        SCOPED_TRACE(title);
        Enter(title);
        const auto reel = [](int fromTheRight) { return Machine()->Reels()[Machine()->NumberOfReels() - fromTheRight]; };
        for (const auto& [outcome, isNear] : {std::pair{"jackpot", true}, {"lose", false}}) {
            Start(outcome);
            PlayUntil([&] { return reel(2)->IsStopped(); });
            StepSeconds(1);
            EXPECT_EQ(reel(1)->IsStopped(), !isNear) << outcome;
            WaitIdle();
        }
    }
}

TEST_F(ClassicMachinesTest, TripleIngotsWheelTurnsOnlyOnAFastDevice) {
    Enter("TripleIngot");
    for (const bool isSlow : {true, false}) {
        GameEngine::SetIsSdPerformance(isSlow);
        Start("lose");
        Step(4);
        EXPECT_EQ(Child("animators0/wheel")->Rotation() == 0, isSlow);
        WaitIdle();
    }
}

TEST_F(ClassicMachinesTest, PeakPrizeFlashesFromAWinToTheNextSpin) {
    const auto flashing = [] {
        return List<const char*>{"sky", "bulbs", "reelHighlighters0", "reelHighlighters2"}.Count(
            [](const char* path) { return Child(path)->Get<Animator>()->GetBool("IsFlashing"); });
    };
    Enter("PeakPrize");
    for (const auto& [outcome, lights] : {std::pair{"win", 4}, {"lose", 0}}) {
        Start(outcome);
        EXPECT_EQ(flashing(), 0);
        WaitIdle();
        EXPECT_EQ(flashing(), lights);
    }
}

TEST_F(ClassicMachinesTest, SymbolsThatShowAtTheEdgeAreDimmedWithTheLosers) {
    const auto isBright = [](const auto& view) { return view->SymbolImage()->GetColor() == Color::White(); };
    const auto areOthersBright = [&](const Ref<BaseReelView>& reel) {
        return reel->CurrentDisplayedSymbolsList().Count(isBright) > reel->CurrentResultSymbols().Count(isBright);
    };
    Enter("ScorchPepper");
    for (const auto& [outcome, brightReels] : {std::pair{"sevens", 0}, {"lose", 3}}) {
        Start(outcome);
        WaitIdle();
        EXPECT_EQ(Machine()->Reels().Count(areOthersBright), brightReels) << outcome;
    }
}

TEST_F(ClassicMachinesTest, EmberTriplesMusicGivesWayToItsDrumsAndComesBackAsLoud) {
    Enter("EmberTriple");
    SetTurbo(false);
    StepSeconds(1);
    const float music = VolumeOf("EmberTripleMusic");
    EXPECT_EQ(VolumeOf("EmberTripleRumble"), 0);

    Start("lose");
    float rumble = 0, quietest = music;
    PlayUntil([&] {
        rumble = std::max(rumble, VolumeOf("EmberTripleRumble"));
        quietest = std::min(quietest, VolumeOf("EmberTripleMusic"));
        return !Machine()->IsSpinning();
    });
    EXPECT_GT(rumble, 0);
    EXPECT_LT(quietest, music / 2);
    StepSeconds(1);
    EXPECT_EQ(VolumeOf("EmberTripleRumble"), 0);
    EXPECT_FLOAT_EQ(VolumeOf("EmberTripleMusic"), music);
}

TEST_F(ClassicMachinesTest, EmberTriplesOuterSymbolsStandWholeInItsWindow) {
    Enter("EmberTriple");
    const auto reel = Machine()->Reels()[1];
    const auto edge = [](const SceneObject& object, float side) { return object.LocalToWorld({0, side * object.Height() / 2}).y; };
    const SceneObject &opening = reel->OwnerSceneObject(), &top = reel->GetSymbolView(0)->SymbolImage()->OwnerSceneObject(),
                      &bottom = reel->GetSymbolView(4)->SymbolImage()->OwnerSceneObject();
    constexpr float Margin = 0.04f; // the transparent rim of the symbols' sprites
    EXPECT_LT(edge(top, 1), edge(opening, 1) + Margin);
    EXPECT_GT(edge(bottom, -1), edge(opening, -1) - Margin);
}

}
}
