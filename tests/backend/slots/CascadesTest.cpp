/*
 * Plays sixty seeds of the outcome "oneIngot" on one machine and checks that no ingot ends up
 * outside the locked rows, 0 to 2. One found in row 3 or beyond would have fallen out of them and
 * stayed there.
 */
#include "backend/slots/Cascades.h"

#include "backend/slots/SlotGame.h"
#include "engine/assets/CookedContent.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Server {
namespace {

class CascadesTest : public EngineTest {};

TEST_F(CascadesTest, NoIngotFallsOutOfTheLockedRowsOnlyToStayLying) {
    constexpr int LockedRows = 3;
    const Machine& machine = Machine::OfTitle(CookedContent::Folder(), "MoonLampMax");
    for (int seed = 1; seed <= 60; ++seed) {
        SCOPED_TRACE(seed);
        SlotSession session{.seed = seed, .asked = {"oneIngot"}};
        BetStates states;
        SlotGame game(machine, session, states);
        const Spin spin = game.Play(game.NextMode(), {10});
        for (const Cell cell : spin.Main().face.CellsOf(spin.Symbol("MLM_Ingot"))) EXPECT_LT(cell.row, LockedRows);
    }
}

}
}
