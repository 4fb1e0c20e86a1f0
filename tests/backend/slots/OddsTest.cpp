#include "backend/slots/Odds.h"

#include "engine/assets/CookedContent.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Server {
namespace {

class MachineOdds : public EngineTest, public testing::WithParamInterface<std::string> {};

TEST_P(MachineOdds, ReturnMostOfTheBets) {
    const Odds odds(Machine::OfTitle(CookedContent::Folder(), GetParam()), 100);
    std::puts(odds.ToText().c_str());
    EXPECT_GT(odds.ReturnToPlayer(), 0.80);
    EXPECT_LT(odds.ReturnToPlayer(), 0.99);
}

INSTANTIATE_TEST_SUITE_P(, MachineOdds, testing::ValuesIn(Machine::Titles(CookedContent::Folder())),
                         [](const auto& info) { return info.param; });

}
}
