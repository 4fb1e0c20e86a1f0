/*
 * Gives the wilds of the free game their multipliers and reports them to the client. One random
 * shift per spin, kept in the step's `own`, decides them all, so the hooks that change the symbols
 * and list the wilds compute the same number for a cell.
 */
#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"
#include "game/machines/wilds/TuskRun/TuskRunSlotDataSTO.h"

namespace Com::Velquor::Server::TuskRun {

namespace {

// The multipliers lie over the window in diagonals, which each spin shifts.
constexpr int Multipliers[] = {2, 3, 2, 5, 2, 3};

int MultiplierAt(const Spin& spin, Cell cell) {
    // With a shift of 4, the cell in column 2 and row 1 gets entry 7 % 6 = 1, which is a 3.
    return Multipliers[(cell.col + cell.row + spin.step.own.AsInt()) % std::ssize(Multipliers)];
}

void ShiftMultipliers(Spin& spin) { spin.step.own = spin.random.Index(int(std::ssize(Multipliers))); }

void MultiplyWilds(const Spin& spin, Face& face) {
    if (spin.IsInBaseGame()) return;
    for (const Cell cell : face.Cells())
        if (spin.evaluator.Symbol(face[cell]).isWild) face[cell] = spin.Symbol(spin.IdOf(face[cell]) + ToText(MultiplierAt(spin, cell)));
}

void ListWilds(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    const Window& window = spin.Main();
    // Each reel has a list, even if it stays empty, and an index and its multiplier share the same
    // position in both.
    auto indices = List<List<int>>::Filled(window.face.Reels(), {}), multipliers = indices;
    for (const Cell cell : window.face.Cells()) {
        if (!spin.evaluator.Symbol(window.face[cell]).isWild) continue;
        indices[cell.col].Add(window.IndexAt(cell));
        multipliers[cell.col].Add(MultiplierAt(spin, cell));
    }
    auto& record = spin.Record<Corvane::Backend::TuskRunSlotDataSTO>();
    record.WildIndices = ToJson(indices);
    record.WildMultipliers = ToJson(multipliers);
}

const MachineHooks hooks("TuskRun", {.prepare = ShiftMultipliers, .show = MultiplyWilds, .settle = ListWilds});

}

}
