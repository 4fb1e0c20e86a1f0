#include "backend/slots/Odds.h"

#include "engine/assets/CookedContent.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Server {
namespace {

// A visit so many times as long.
int Longer() {
    const char* wish = std::getenv("CORVANE_ODDS");
    return wish ? Parse::Int(wish).value() : 1;
}

class MachineOdds : public EngineTest, public testing::WithParamInterface<std::string> {};

// What is asked of every machine, side bet and purchase, as far as so short a visit can tell.
TEST_P(MachineOdds, ReturnMostOfTheBets) {
    const Machine& machine = Machine::OfTitle(CookedContent::Folder(), GetParam());
    const auto expectFair = [](double win, double error) {
        EXPECT_GT(win + 3 * error, 0.85);
        EXPECT_LT(win - 3 * error, 0.97);
    };
    for (int sideBet = 0; sideBet < machine.plan.minBets.Count(); ++sideBet) {
        SCOPED_TRACE(Format("side bet {0}", sideBet));
        // What a machine keeps from spin to spin makes its samples differ more.
        const Odds odds(machine, Longer() * (machine.plan.state.IsKept() ? 8000 : 1500), Longer() * 150, sideBet);
        std::puts(odds.ToText().c_str());
        expectFair(odds.ReturnToPlayer(), odds.Error());
        for (const Odds::Row& row : odds.rows) {
            SCOPED_TRACE(row.name);
            if (row.chance == 0) expectFair(row.win, row.error);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, MachineOdds, testing::ValuesIn(Machine::Titles(CookedContent::Folder())),
                         [](const auto& info) { return info.param; });

}
}
