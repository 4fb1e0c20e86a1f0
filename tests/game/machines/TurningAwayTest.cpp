#include "framework/core/events/IGameEventsManager.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct RevealingCase {
    const char *title, *outcomes;
    friend void PrintTo(const RevealingCase& tested, std::ostream* out) { *out << tested.title; }
};

// Some machines cover symbols on their reels with others. The covers must stay until the reels turn, so that the player doesn't see the old
// symbols come back.
struct TurningAwayTest : MachineFixture, testing::WithParamInterface<RevealingCase> {
    void NoteFace() { resting = ShownFace(); }

    std::string resting;
};

TEST_P(TurningAwayTest, TheReelsStartWithWhatTheyHaveShown) {
    Enter(GetParam().title);
    GameEngine::AddEventListener(SlotsControllerEvent::OnStartSpinRequestSuccess, {this, &TurningAwayTest::NoteFace}, Priority::High);
    Ask(GetParam().outcomes);
    int starts = 0;
    do {
        Spin();
        PlayUntil([&] {
            if (Machine()->IsSpinning() && !resting.empty()) {
                EXPECT_EQ(ShownFace(), std::exchange(resting, {}));
                ++starts;
            }
            return Machine()->IsAtRest();
        });
    } while (HasStepsLeft());
    EXPECT_GT(starts, 1);
}

INSTANTIATE_TEST_SUITE_P(Machines, TurningAwayTest,
                         testing::Values(RevealingCase{"LagoonSands", "fullReel lose"}, RevealingCase{"EruptionIsle", "ruby"},
                                         RevealingCase{"KittyCrown", "threeRespins lose"},
                                         RevealingCase{"SkyTalon", "freeGames freeRespin"}, RevealingCase{"SugarPaws", "oneThrow lose"},
                                         RevealingCase{"SilkThrone", "curtains"}, RevealingCase{"StoneSeeker", "firstSpin"},
                                         RevealingCase{"ValorShrine", "freeGames threeReels"},
                                         RevealingCase{"PixieGlow", "dragonWilds lose"}, RevealingCase{"Ziggurat", "column lose"}),
                         [](const auto& tested) { return std::string(tested.param.title); });

}
}
