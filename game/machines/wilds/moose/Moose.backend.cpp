#include "game/machines/wilds/moose/Moose.backend.h"

namespace Com::Velquor::Server::Moose {

List<Forms::Form> GoldenForms(const Spin& spin, double multiplierChance, double goldChance) {
    const auto& settings = spin.machine.plan.settings;
    const std::string& wild = settings["WildMultiplierPrefix"];
    return {{wild, wild + "3", multiplierChance / 3},
            {wild, wild + "2", multiplierChance},
            {settings["MooseSymbolId"], settings["MooseGoldSymbolId"], goldChance}};
}

Forms::Tally Tell(Spin& spin) {
    auto& record = spin.Record<Corvane::Backend::GoldenSlotDataSTO>();
    record.TransferSymbolsInfo = Forms::Transfers(spin);
    if (spin.mode.name.empty()) return {};
    const Forms::Tally tally = Forms::Count(spin, spin.Main().face.Count(spin.Symbol(spin.machine.plan.settings["MooseGoldSymbolId"])));
    record.NumberOfGoldenSymbols = tally.after;
    return tally;
}

}
