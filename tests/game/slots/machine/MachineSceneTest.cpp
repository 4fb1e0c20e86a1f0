#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

class MachineSceneTest : public MachineFixture {
protected:
    static Ref<SceneObject> Part(std::string_view name) { return Machine()->HomeViewAnimator()->OwnerSceneObject().Find(name); }

    // How far the hero, the figure that reacts to wins, sinks and rises in the second after the reels have stopped.
    std::pair<float, float> HeroMovesAfter(std::string_view outcome) {
        Ask(outcome);
        Spin();
        PlayUntil([] { return !Machine()->IsSpinning(); });
        float lowest = 0, highest = 0;
        for (int frame = 0; frame < 30; ++frame) {
            Step();
            const float lift = Part("hero")->AnchoredPosition().y - ground;
            lowest = std::min(lowest, lift), highest = std::max(highest, lift);
        }
        WaitIdle();
        Play("wait 4s");
        return {lowest, highest};
    }

    const float ground = 350;
};

TEST_F(MachineSceneTest, TheHeroSlumpsAfterANearMissHopsForAWinAndLeapsForAFeature) {
    Enter("SavannaHunt");
    // The hero only slumps if a later reel could still have brought the third scatter, so this tries several spins.
    float slump = 0;
    for (int spin = 0; spin < 8 && slump == 0; ++spin) slump = HeroMovesAfter("nearMiss").first;
    EXPECT_LT(slump, -20);
    const float hop = HeroMovesAfter("smallWin").second;
    EXPECT_GT(hop, 40);
    EXPECT_GT(HeroMovesAfter("freeGames").second, 1.5 * hop);
}

TEST_F(MachineSceneTest, TheOtherSkyStaysForAsLongAsTheFeature) {
    Enter("SavannaHunt");
    EXPECT_FALSE(Part("featureSky")->IsActive());
    Ask("freeGames");
    Spin();
    PlayUntil([] { return Machine()->IsInFreeGame() && Machine()->IsSpinning(); });
    EXPECT_TRUE(Part("featureSky")->IsActive());
    WaitIdle();
    Play("wait 2s");
    EXPECT_FALSE(Part("featureSky")->IsActive());
}

}
}
