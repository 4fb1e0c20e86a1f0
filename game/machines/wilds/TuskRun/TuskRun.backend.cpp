#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server::TuskRun {

namespace {

// They lie over the window in diagonals, which each spin shifts.
constexpr int TuskMultipliers[] = {2, 3, 2, 5, 2, 3};

int TuskMultiplierAt(const Spin& spin, Cell cell) {
    return TuskMultipliers[(cell.col + cell.row + spin.step.own.AsInt()) % std::ssize(TuskMultipliers)];
}

void ShiftTuskMultipliers(Spin& spin) { spin.step.own = spin.random.Index(int(std::ssize(TuskMultipliers))); }

void MultiplyTuskWilds(const Spin& spin, Face& face) {
    if (spin.mode.name.empty()) return;
    for (const Cell cell : face.Cells())
        if (spin.evaluator.Symbol(face[cell]).isWild)
            face[cell] = spin.Symbol(spin.IdOf(face[cell]) + ToText(TuskMultiplierAt(spin, cell)));
}

void ListTuskWilds(Spin& spin) {
    if (spin.mode.name.empty()) return;
    const Window& window = spin.Main();
    auto indices = List<List<int>>::Filled(window.face.Reels(), {}), multipliers = indices;
    for (const Cell cell : window.face.Cells()) {
        if (!spin.evaluator.Symbol(window.face[cell]).isWild) continue;
        indices[cell.col].Add(window.IndexAt(cell));
        multipliers[cell.col].Add(TuskMultiplierAt(spin, cell));
    }
    spin.fields.Set("WildIndices", ToJson(indices));
    spin.fields.Set("WildMultipliers", ToJson(multipliers));
}

const MachineHooks tuskRunHooks("TuskRun", {.prepare = ShiftTuskMultipliers, .show = MultiplyTuskWilds, .settle = ListTuskWilds});

}

}
