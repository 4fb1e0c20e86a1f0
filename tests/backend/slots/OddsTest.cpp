#include "backend/slots/Odds.h"

#include "engine/assets/CookedContent.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Server {
namespace {

class MachineOdds : public EngineTest, public testing::WithParamInterface<std::string> {};

TEST_P(MachineOdds, ReturnMostOfTheBets) {
    const Machine& machine = Machine::OfTitle(CookedContent::Folder(), GetParam());
    for (int sideBet = 0; sideBet < machine.plan.minBets.Count(); ++sideBet) {
        // What a machine keeps from spin to spin makes its samples differ more.
        const Odds odds(machine, machine.plan.state.IsKept() ? 600 : 100, sideBet);
        std::puts(odds.ToText().c_str());
        EXPECT_GT(odds.ReturnToPlayer(), 0.80) << "side bet " << sideBet;
        EXPECT_LT(odds.ReturnToPlayer(), 0.99) << "side bet " << sideBet;
        // A purchase is played only some 25 times, so a fair one can stray by a fifth.
        for (const Odds::Row& row : odds.rows)
            if (row.chance == 0) {
                EXPECT_LT(row.win, 1.25) << row.name << " returns more than its price";
            }
    }
}

INSTANTIATE_TEST_SUITE_P(, MachineOdds, testing::ValuesIn(Machine::Titles(CookedContent::Folder())),
                         [](const auto& info) { return info.param; });

}
}
