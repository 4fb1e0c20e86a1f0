// How often each machine wins, calculated from the weights of its outcomes.
#include "backend/slots/Machine.h"
#include "engine/assets/CookedContent.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "tests/support/UITest.h"

#include <cmath>

namespace Com::Velquor::Corvane {
namespace {

using Server::Machine, Server::Outcome, Server::Step;

// The share of paid spins without a side bet whose outcome passes the test.
template <class Test> double ChanceOf(const Machine& machine, Test test) {
    double sum = 0, all = 0;
    for (const Outcome& outcome : machine.plan.outcomes) {
        if (!outcome.in.empty() || outcome.sideBet > 0) continue;
        all += outcome.weight;
        if (test(outcome.steps[0])) sum += outcome.weight;
    }
    return sum / all;
}

bool WinsFreeGames(const Step& step) { return step.free > 0; }
bool WinsForSure(const Step& step) { return step.win.IsArray() && step.win[0].AsDouble() > 0; }

using TempersTest = UITest;

// A machine's temper, "gentle" or "wild", sets how often it wins. The weights of the machine's own outcomes must not change that.
TEST_F(TempersTest, EveryMachineKeepsTheOneThatItNames) {
    int gentle = 0, wild = 0;
    const List<std::string> titles = Machine::Titles(CookedContent::Folder());
    for (const std::string& title : titles) {
        SCOPED_TRACE(title);
        const Machine& machine = Machine::OfTitle(CookedContent::Folder(), title);
        if (machine.plan.family.Contains("gentle")) {
            ++gentle;
            // Many spins win by wilds that walk over the reels. So a machine with such wilds needs fewer outcomes that promise a win.
            EXPECT_GT(ChanceOf(machine, WinsForSure), machine.plan.family.Contains("walkingKeeps") ? 0.15 : 0.38);
        } else if (machine.plan.family.Contains("wild")) {
            ++wild;
            EXPECT_LT(ChanceOf(machine, WinsForSure), 0.26);
        }
    }
    EXPECT_GE(gentle, titles.Count() / 3);
    EXPECT_GE(wild, titles.Count() / 5);
}

TEST_F(TempersTest, ANewcomerMeetsGentleMachinesFirst) {
    auto games = GameEngine::GetVOList<GameLauncherVO>();
    games.Sort([](const auto& a, const auto& b) { return a->DisplayOrder < b->DisplayOrder; });
    for (int place = 0; place < 20; ++place)
        EXPECT_TRUE(Machine::OfTitle(CookedContent::Folder(), games[place]->Id).plan.family.Contains("gentle")) << games[place]->Id;

    const double freeGames = ChanceOf(Machine::OfTitle(CookedContent::Folder(), games[0]->Id), WinsFreeGames);
    EXPECT_GE(1 - std::pow(1 - freeGames, 50), 0.5) << "half of all newcomers see the first machine's free games within 50 spins";
}

}
}
