#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/wheels/NeonBayDial/NeonBayDialSlotDataSTO.h"

namespace Com::Velquor::Server::NeonBayDial {

namespace {

using Corvane::Backend::NeonBayDialSlotDataSTO;
using Meters = Corvane::Backend::NeonBayDialStateEntry;

// A kind of wild in the free game: what lands, what it becomes, and the field that lists its cells.
struct Wild {
    std::string landed, stuck;
    std::string NeonBayDialSlotDataSTO::*cells;
};

std::array<Wild, 2> WildsOf(const Spin& spin) {
    const std::string level = ToText(spin.Kept<NeonBayDialSlotDataSTO>().WildMultiplier);
    return {{{spin.Setting("WildSymbolId"), spin.Setting("WildOverlaySymbolId"), &NeonBayDialSlotDataSTO::StickyWilds},
             {"NBD_WR_" + level, spin.Setting("WildMultiplierOverlayPrefix") + level, &NeonBayDialSlotDataSTO::StickyWildMultipliers}}};
}

// Each level of the free game has a meter of free spins. Each turn of the wheel adds one spin to every meter. If the wheel stops at a
// level, the player wins as many free spins as its meter shows, and the meter starts again.
void RaiseMeters(Spin& spin) {
    const int won = FromJsonValue<NeonBayDialSlotDataSTO>(spin.step.keep)->WildMultiplier;
    for (int level = 1; level <= Meters::Levels; ++level) {
        int& spins = spin.State<Meters>().Spins(level);
        spins = std::min(spins + 1, Meters::MAX_NUM_OF_SPINS);
        if (level == won) spin.step.free = std::exchange(spins, Meters::INIT_NUM_OF_FREE_SPINS);
    }
}

void Prepare(Spin& spin) {
    if (!spin.step.wheel.empty()) RaiseMeters(spin);
    if (spin.IsInBaseGame()) return;
    const auto wilds = WildsOf(spin);
    spin.Record<NeonBayDialSlotDataSTO>().WildMultiplierSymbolId = wilds[1].landed;
    if (spin.round.spinsPlayed == 0) return;
    for (const Wild& wild : wilds) spin.step.show.Set(wild.stuck, spin.Kept<NeonBayDialSlotDataSTO>().*wild.cells);
}

void StickWilds(const Spin& spin, Face& face) {
    if (spin.IsInBaseGame()) return;
    for (const Wild& wild : WildsOf(spin))
        for (const Cell cell : face.CellsOf(spin.Symbol(wild.landed))) face[cell] = spin.Symbol(wild.stuck);
}

void Settle(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    for (const Wild& wild : WildsOf(spin)) {
        const std::string cells = Rules::CellText::Write(spin.Main().face.CellsOf(spin.Symbol(wild.stuck)), Rules::CellText::HeldCells);
        spin.Record<NeonBayDialSlotDataSTO>().*wild.cells = spin.Kept<NeonBayDialSlotDataSTO>().*wild.cells = cells;
    }
}

const MachineHooks hooks("NeonBayDial", {.prepare = Prepare, .show = StickWilds, .settle = Settle});

}

}
