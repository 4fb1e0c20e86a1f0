#include "backend/slots/Prizes.h"
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::PrismPot {

namespace {

// Draws what the pots' light makes of a prism; the most valuable ones stay as they are.
void Raise(Spin& spin, HeldSymbol& prism) {
    double sum = 0;
    std::optional<std::int64_t> raised;
    for (const auto& [id, row] : spin.machine.plan.tables["PrismPotRespinWeights"].Members()) {
        if (spin.TimesBet(row["CurrentNumber"].AsDouble()) != prism.value) continue;
        if (spin.random.Chance(row["Weight"].AsDouble() / (sum += row["Weight"].AsDouble())))
            raised = spin.TimesBet(row["FinalNumber"].AsDouble());
    }
    prism.value = raised.value_or(prism.value);
}

void SettlePrismPot(Spin& spin) {
    Round& round = spin.round;
    const auto& settings = spin.machine.plan.settings;
    Prizes::MultiplyBoughtWins(spin);

    const bool hasPot = round.held.Any([&](const HeldSymbol& held) { return held.symbol == settings["Prog3SymbolId"]; });
    if (spin.kind == Spin::Kind::Respin && round.respinsLeft > 0 && hasPot)
        for (HeldSymbol& held : round.held)
            if (held.symbol == settings["Prog2SymbolId"]) Raise(spin, held);

    // In a free spin they pay by themselves, unless they are held.
    if (spin.kind == Spin::Kind::Ordinary && !spin.mode.name.empty() && spin.step.respins == 0)
        for (const HeldSymbol& prize : round.held) spin.Pay(prize.value);
}

const MachineHooks prismPotHooks("PrismPot", {.prepare = Prizes::SellMultiplier, .settle = SettlePrismPot});

}

}
