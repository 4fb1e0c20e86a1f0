#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::DustyTrail {

namespace {

using Corvane::Backend::GoldenSlotDataSTO;

constexpr const char *Wild = "DUT_Wild", *GoldenCowboy = "DUT_Gold";

void PlantForms(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) return;
    if (spin.IsInBaseGame()) Forms::Plant(spin, {{Wild, "DUT_Wild3", 0.05}, {Wild, "DUT_Wild2", 0.15}});
    else Forms::Plant(spin, {{Wild, "DUT_Wild3", 0.33}, {Wild, "DUT_Wild2", 1}, {"DUT_Cowboy", GoldenCowboy, 0.3}});
}

// Pays for the golden cowboys of the free game. Each pays the bet, times the multiplier if the game was bought.
void PayRewards(Spin& spin) {
    auto& record = spin.Record<GoldenSlotDataSTO>();
    record.TransferSymbolsInfo = Forms::Transfers(spin);
    if (spin.IsInBaseGame()) return;
    const int golden = spin.Main().face.Count(spin.Symbol(GoldenCowboy));
    record.NumberOfGoldenSymbols = Forms::Count(spin, golden).after;
    spin.Pay(golden * spin.Bet() * spin.boughtTimes);
}

const MachineHooks hooks("DustyTrail", {.prepare = PlantForms, .settle = PayRewards});

}

}
