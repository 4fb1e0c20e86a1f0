#include "backend/slots/Odds.h"

#include "backend/slots/SlotGame.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "rules/slots/WinEvaluator.h"
#include "tests/support/EngineTest.h"

#include <cmath>

namespace Com::Velquor::Server {
namespace {

// CORVANE_ODDS=10 simulates ten times as many spins, for more exact odds.
int Longer() {
    const char* wish = std::getenv("CORVANE_ODDS");
    return wish ? Parse::Int(wish).value() : 1;
}

class MachineOdds : public EngineTest, public testing::WithParamInterface<std::string> {};

// Every machine, side bet and purchase must return some 90 % of the bets, as far as so few spins can tell.
TEST_P(MachineOdds, ReturnMostOfTheBets) {
    const Machine& machine = Machine::OfTitle(CookedContent::Folder(), GetParam());
    const auto expectWithin = [](double least, double most, double win, double error) {
        EXPECT_GT(win + 3 * error, least);
        EXPECT_LT(win - 3 * error, most);
    };
    double plain = 0, plainError = 0;
    for (int sideBet = 0; sideBet < machine.plan.minBets.Count(); ++sideBet) {
        SCOPED_TRACE(Format("side bet {0}", sideBet));
        // A machine that keeps a state from spin to spin needs more spins, as its results differ more.
        const Odds odds(machine, Longer() * (machine.plan.state.IsKept() ? 8000 : 1500), Longer() * 300, sideBet);
        std::puts(odds.ToText().c_str());
        expectWithin(0.9, 0.95, odds.ReturnToPlayer(), odds.Error());
        if (sideBet == 0) plain = odds.ReturnToPlayer(), plainError = odds.Error();
        EXPECT_GT(odds.ReturnToPlayer() + 3 * std::hypot(odds.Error(), plainError), plain) << "it costs more, and returns less";
        for (const Odds::Row& row : odds.rows) {
            SCOPED_TRACE(row.name);
            if (row.chance == 0) expectWithin(0.88, 0.95, row.win, row.error);
        }
    }
}

// An option "Wins ×3" is worth three purchases without a multiplier, so it must not cost more than they do.
TEST_P(MachineOdds, SellNoMultiplierForMoreThanItMultiplies) {
    if (GetParam() == "ChimeraTrail") return; // its options multiply each wild, and wilds multiply each other, so they are worth more
    const Machine& machine = Machine::OfTitle(CookedContent::Folder(), GetParam());
    const auto& buy = machine.plan.buy;
    List<std::int64_t> times;
    for (int option = 0; option < buy.Count(); ++option) {
        SlotSession session{.seed = 1};
        BetStates states;
        const JsonValue record = SlotGame(machine, session, states).Purchase(option, {machine.plan.multipliers.First()}).ToJsonValue();
        const JsonValue& multiplier = record["HyperBonusMultiplier"];
        times.Add(multiplier.IsNull() ? 1 : multiplier.AsInt64());
    }
    for (int lower = 0; lower < buy.Count(); ++lower)
        for (int higher = 0; higher < buy.Count(); ++higher) {
            if (buy[lower].spins != buy[higher].spins || times[lower] >= times[higher]) continue;
            EXPECT_LE(buy[higher].price * times[lower], buy[lower].price * times[higher]) << "×" << times[higher];
        }
}

// If a line of one kind of wild pays, a line of two kinds must pay as well: the rules page promises it.
TEST_P(MachineOdds, PayALineOfWildsOfTwoKindsWhereOneKindPays) {
    for (const ModePlan& mode : Machine::OfTitle(CookedContent::Folder(), GetParam()).plan.modes) {
        const Rules::WinEvaluator evaluator(mode.pays);
        const List<Rules::SymbolRule> wilds =
            mode.pays.symbols.Where([](const auto& symbol) { return symbol.isWild && !symbol.isScatter; });
        for (const Rules::SymbolRule& wild : wilds) {
            Rules::Face face(mode.rows);
            for (const Rules::Cell cell : face.Cells()) face[cell] = evaluator.NumberOf(wild.id);
            if (evaluator.Total(face) == 0) continue;
            for (const Rules::SymbolRule& other : wilds) {
                for (int row = 0; row < face.Rows(0); ++row) face[{0, row}] = evaluator.NumberOf(other.id);
                EXPECT_GT(evaluator.Total(face), 0) << other.id << " beside " << wild.id;
            }
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, MachineOdds, testing::ValuesIn(Machine::Titles(CookedContent::Folder())),
                         [](const auto& info) { return info.param; });

}
}
