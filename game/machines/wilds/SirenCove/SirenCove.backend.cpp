#include "backend/slots/Prizes.h"
#include "game/machines/wilds/SirenCove/SirenCoveSlotDataSTO.h"

namespace Com::Velquor::Server::SirenCove {

namespace {

// In the free game each mermaid in view pays the spin's wins once more.
void RepeatWins(Spin& spin) {
    if (spin.mode.name.empty() || spin.record.MatchesWins == 0) return;
    Prizes::MultiplyBoughtWins(spin);
    const int times = 1 + spin.Main().face.Count(spin.Symbol(spin.machine.plan.settings["MermaidSymbolId"]));
    spin.MultiplyWins([&](const Rules::Win&) { return times; });
    spin.Record<Corvane::Backend::SirenCoveSlotDataSTO>().MermaidMultiplier = times;
}

const MachineHooks hooks("SirenCove", {.prepare = Prizes::SellMultiplier, .settle = RepeatWins});

}

}
