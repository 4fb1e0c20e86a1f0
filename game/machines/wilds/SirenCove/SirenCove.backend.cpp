#include "backend/slots/Spin.h"
#include "game/machines/wilds/SirenCove/SirenCoveSlotDataSTO.h"

namespace Com::Velquor::Server::SirenCove {

namespace {

// In the free game each mermaid in view pays the spin's wins once more.
void RepeatWins(Spin& spin) {
    if (spin.IsInBaseGame() || spin.record.MatchesWins == 0) return;
    const int times = 1 + spin.Main().face.Count(spin.Symbol(spin.Setting("MermaidSymbolId")));
    spin.MultiplyWins([&](const Rules::Win&) { return times; });
    spin.Record<Corvane::Backend::SirenCoveSlotDataSTO>().MermaidMultiplier = times;
}

const MachineHooks hooks("SirenCove", {.settle = RepeatWins});

}

}
