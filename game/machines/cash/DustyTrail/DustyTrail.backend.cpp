#include "backend/slots/Prizes.h"
#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::DustyTrail {

namespace {

constexpr const char *DustyWild = "DUT_Wild", *DustyGold = "DUT_Gold";

void PlantDustyForms(Spin& spin) {
    Prizes::SellMultiplier(spin);
    if (spin.kind == Spin::Kind::Purchase) return;
    if (spin.mode.name.empty()) Forms::Plant(spin, {{DustyWild, "DUT_Wild3", 0.05}, {DustyWild, "DUT_Wild2", 0.15}});
    else Forms::Plant(spin, {{DustyWild, "DUT_Wild3", 0.33}, {DustyWild, "DUT_Wild2", 1}, {"DUT_Cowboy", DustyGold, 0.3}});
}

// In the free game each golden cowboy pays the bet, in a bought one as often as the wins count.
void PayDustyRewards(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    Forms::ListTransfers(spin);
    if (spin.mode.name.empty()) return;
    const int golden = spin.Main().face.Count(spin.Symbol(DustyGold));
    spin.fields.Set("NumberOfGoldenSymbols", Forms::Count(spin, golden).after);
    spin.Pay(golden * spin.Bet() * (spin.round.isBought ? spin.round.kept["HyperBonusMultiplier"].AsInt64() : 1));
}

const MachineHooks dustyTrailHooks("DustyTrail", {.prepare = PlantDustyForms, .settle = PayDustyRewards});

}

}
