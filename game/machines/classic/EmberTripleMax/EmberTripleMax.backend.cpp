/*
 * Counts wilds when a spin is settled, records the number for the client and pays for the highest
 * mark reached.
 */
#include "backend/slots/Spin.h"
#include "game/machines/classic/EmberTripleMax/EmberTripleMaxSlotDataSTO.h"

namespace Com::Velquor::Server::EmberTripleMax {
namespace {

// Pays by the number of wilds in all windows together, wherever they are.
void PayWilds(Spin& spin) {
    int wilds = 0;
    for (const Window& window : spin.windows)
        for (const Cell cell : window.face.Cells()) wilds += spin.evaluator.Symbol(window.face[cell]).isWild;
    spin.Record<Corvane::Backend::EmberTripleMaxSlotDataSTO>().TotalWildSymbol = wilds;
    // The marks must ascend, as their count picks the pay: with marks 3, 4 and 5, four wilds reach
    // two, so entry 1 pays.
    const int reached = spin.Number<List<int>>("Wilds").Count([&](int mark) { return wilds >= mark; });
    if (reached > 0) spin.Pay(spin.TimesBet(spin.Number<List<int>>("WildPays")[reached - 1]));
}

const MachineHooks hooks("EmberTripleMax", {.settle = PayWilds});

}
}
