/*
 * Plays bought games on the server's slot game, once for each of two machine titles, to check that
 * the four free game modes return about the same and that a mode, once accepted, cannot be
 * changed. The session starts from a fixed seed.
 */
#include "backend/slots/SlotGame.h"
#include "engine/assets/CookedContent.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Server {
namespace {

struct TaikoMaxModesTest : EngineTest, testing::WithParamInterface<const char*> {
    const Machine& machine = Machine::OfTitle(CookedContent::Folder(), GetParam());
    SlotSession session{.seed = 1};
    BetStates states;
    SlotGame game{machine, session, states};
};

TEST_P(TaikoMaxModesTest, NoModeIsABadChoiceAndNoneMakesAPurchasePay) {
    for (const auto& [mode, games] : {std::pair{"0", 150}, {"1", 200}, {"2", 300}, {"3", 600}}) {
        double cost = 0, won = 0;
        for (int played = 0; played < games; ++played) {
            // The purchase options 0, 1 and 2 take turns, so each has a nearly equal share in a
            // mode's result.
            cost += double(game.Purchase(played % 3, {10}).cost);
            while (session.round) won += double(game.Play(game.NextMode(), {10, 0, mode}).record.AllWinnings());
        }
        EXPECT_NEAR(won / cost, 0.9, 0.14) << "mode " << mode;
    }
}

TEST_P(TaikoMaxModesTest, TheFirstFreeSpinSettlesTheMode) {
    game.Purchase(0, {10});
    EXPECT_ANY_THROW(game.Play(game.NextMode(), {10, 0, "4"}));
    // The first accepted parameter stands: "3" after "1" still shows four rows.
    for (const char* parameter : {"1", "3", ""}) EXPECT_EQ(game.Play(game.NextMode(), {10, 0, parameter}).Main().face.Rows(0), 4);
}

INSTANTIATE_TEST_SUITE_P(, TaikoMaxModesTest, testing::Values("TaikoMax", "AshCityMax"), [](const auto& title) { return title.param; });

}
}
