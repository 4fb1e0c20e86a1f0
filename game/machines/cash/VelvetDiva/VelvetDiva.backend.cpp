#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/machines/cash/VelvetDiva/VelvetDivaSlotDataSTO.h"

namespace Com::Velquor::Server::VelvetDiva {

namespace {

void SetMiddleOnFire(const Spin& spin, Face& face) {
    if (spin.Record<Corvane::Backend::VelvetDivaSlotDataSTO>().IsWildFeature) face[{2, 1}] = spin.Symbol("VD_WW");
}

// In the free game every coin on the reels pays its value, times the multiplier if the game was bought.
void PayCoins(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    std::int64_t coins = 0;
    for (const std::string& pair : Text::Split(spin.Setting("CoinValuesStr"), '&')) {
        const List<std::string> coin = Text::Split(pair, '~');
        coins += spin.Main().face.Count(spin.Symbol(coin[0])) * std::int64_t(Parse::Int(coin[1]).value());
    }
    spin.Pay(coins * spin.round.multiplier * spin.boughtTimes);
}

const MachineHooks hooks("VelvetDiva", {.show = SetMiddleOnFire, .settle = PayCoins});

}

}
