#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/wheels/NeonBayDial/NeonBayDialSlotDataSTO.h"

namespace Com::Velquor::Server::NeonBayDial {

namespace {

using NeonMeters = Corvane::Backend::NeonBayDialStateEntry;

// A kind of wild in the free game: what lands, what it becomes, and the field that lists its cells.
struct NeonWild {
    std::string landed, stuck;
    const char* field;
};

std::array<NeonWild, 2> NeonWildsOf(const Spin& spin) {
    const auto& settings = spin.machine.plan.settings;
    const std::string level = ToText(spin.round.kept["WildMultiplier"].AsInt());
    return {{{settings.Get("WildSymbolId"), settings.Get("WildOverlaySymbolId"), "StickyWilds"},
             {"NBD_WR_" + level, settings.Get("WildMultiplierOverlayPrefix") + level, "StickyWildMultipliers"}}};
}

// Every turn of the wheel raises all meters. A wedge of free spins wins its level's count, which then starts again.
void RaiseNeonMeters(Spin& spin) {
    for (int level = 1; level <= NeonMeters::Levels; ++level) {
        const std::string meter = Format("X{0}NumOfSpins", level);
        const int spins = std::min(spin.State()[meter].AsInt() + 1, NeonMeters::MAX_NUM_OF_SPINS);
        const bool isWon = spin.step.keep["WildMultiplier"] == level;
        if (isWon) spin.step.free = spins;
        spin.State().Set(meter, isWon ? NeonMeters::INIT_NUM_OF_FREE_SPINS : spins);
    }
}

void PrepareNeonSpin(Spin& spin) {
    if (!spin.step.wheel.empty()) RaiseNeonMeters(spin);
    if (spin.mode.name.empty()) return;
    const auto wilds = NeonWildsOf(spin);
    spin.fields.Set("WildMultiplierSymbolId", wilds[1].landed);
    for (const NeonWild& wild : wilds)
        if (spin.round.kept.Contains(wild.field)) spin.step.show.Set(wild.stuck, spin.round.kept[wild.field].AsText());
}

void StickNeonWilds(const Spin& spin, Face& face) {
    if (spin.mode.name.empty()) return;
    for (const NeonWild& wild : NeonWildsOf(spin))
        for (const Cell cell : face.CellsOf(spin.Symbol(wild.landed))) face[cell] = spin.Symbol(wild.stuck);
}

void SettleNeonSpin(Spin& spin) {
    if (spin.mode.name.empty()) return;
    for (const NeonWild& wild : NeonWildsOf(spin)) {
        const std::string cells = Rules::CellText::Write(spin.Main().face.CellsOf(spin.Symbol(wild.stuck)), Rules::CellText::HeldCells);
        spin.fields.Set(wild.field, spin.round.kept.Set(wild.field, cells));
    }
}

const MachineHooks neonBayDialHooks("NeonBayDial", {.prepare = PrepareNeonSpin, .show = StickNeonWilds, .settle = SettleNeonSpin});

}

}
