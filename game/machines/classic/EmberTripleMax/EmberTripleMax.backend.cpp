#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::EmberTripleMax {
namespace {

constexpr int WildsForPrize = 3;
// Times the bet, for three wilds and for each one more.
constexpr double Prizes[] = {2, 6, 20, 60};

// The wilds of both machines pay together, wherever they stand.
void PayWilds(Spin& spin) {
    int wilds = 0;
    for (const Window& window : spin.windows)
        for (const Cell cell : window.face.Cells()) wilds += spin.evaluator.Symbol(window.face[cell]).isWild;
    spin.fields.Set("TotalWildSymbol", wilds);
    if (wilds >= WildsForPrize) spin.Pay(spin.TimesBet(Prizes[std::min<int>(wilds - WildsForPrize, std::ssize(Prizes) - 1)]));
}

const MachineHooks hooks("EmberTripleMax", {.settle = PayWilds});

}
}
