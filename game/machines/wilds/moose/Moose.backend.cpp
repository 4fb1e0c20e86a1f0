#include "game/machines/wilds/moose/Moose.backend.h"

namespace Com::Velquor::Server::Moose {

List<Forms::Form> GoldenForms(const Spin& spin, double multiplierChance, double goldChance) {
    const std::string& wild = spin.Setting("WildMultiplierPrefix");
    return {{wild, wild + "3", multiplierChance / 3},
            {wild, wild + "2", multiplierChance},
            {spin.Setting("MooseSymbolId"), spin.Setting("MooseGoldSymbolId"), goldChance}};
}

Forms::Tally Tell(Spin& spin) {
    auto& record = spin.Record<Corvane::Backend::GoldenSlotDataSTO>();
    record.TransferSymbolsInfo = Forms::Transfers(spin);
    if (spin.IsInBaseGame()) return {};
    const Forms::Tally tally = Forms::Count(spin, spin.Main().face.Count(spin.Symbol(spin.Setting("MooseGoldSymbolId"))));
    record.NumberOfGoldenSymbols = tally.after;
    return tally;
}

}
