#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::Ziggurat {

namespace {

// So many make a column, which then stays for as many further spins, and in a free game to its end.
int ZigguratGemsOfColumn(const Spin& spin) { return spin.Number("Gems"); }

bool IsZigguratFreeSpin(const Spin& spin) { return !spin.mode.name.empty(); }

JsonValue& ZigguratGems(Spin& spin) {
    if (!IsZigguratFreeSpin(spin)) return spin.State();
    if (spin.round.memory.IsNull()) spin.round.memory = spin.machine.plan.state.start;
    return spin.round.memory;
}

int ZigguratGemsLanded(const Spin& spin, int col) {
    const Window& window = spin.Main();
    const SymbolNumber gem = spin.Symbol(spin.machine.plan.settings["CollectionSymbolId"]);
    int landed = 0;
    for (int row = 0; row < window.face.Rows(col); ++row) landed += (*window.strips)[col][window.IndexAt({col, row})] == gem;
    return landed;
}

// With columns in place, the strips may have no face that loses or wins little, nor enough open reels for the scatters.
void PrepareZigguratSpin(Spin& spin) {
    JsonValue& gems = ZigguratGems(spin);
    Step& step = spin.step;
    int open = spin.mode.rows.Count();
    for (int col = 0; col < spin.mode.rows.Count(); ++col) {
        JsonValue &isWild = gems.Ensure("Collected").Items()[col], &count = gems.Ensure("Counters").Items()[col];
        if (isWild.AsBool() && !IsZigguratFreeSpin(spin)) {
            isWild = count.AsInt() > 0;
            count = std::max(count.AsInt() - 1, 0);
        }
        open -= isWild.AsBool();
    }
    step.own = gems;
    if (open == spin.mode.rows.Count()) return;
    step.win = {};
    if (step.scatters.value_or(0) <= open) return;
    step.scatters.reset();
    step.free = 0;
}

void RaiseZigguratColumns(const Spin& spin, Face& face) {
    const JsonValue& gems = spin.step.own;
    if (gems.IsNull()) return;
    const SymbolNumber wild = spin.Symbol(spin.machine.plan.settings["WildReelSymbolId"]);
    for (int col = 0; col < face.Reels(); ++col) {
        if (!gems["Collected"][col].AsBool() && gems["Counters"][col].AsInt() + ZigguratGemsLanded(spin, col) < ZigguratGemsOfColumn(spin))
            continue;
        for (int row = 0; row < face.Rows(col); ++row) face[{col, row}] = wild;
    }
}

void CollectZigguratGems(Spin& spin) {
    JsonValue& gems = ZigguratGems(spin);
    const SymbolNumber wild = spin.Symbol(spin.machine.plan.settings["WildReelSymbolId"]);
    for (int col = 0; col < spin.mode.rows.Count(); ++col) {
        const bool isWild = spin.Main().face[{col, 0}] == wild;
        JsonValue& count = gems.Ensure("Counters").Items()[col];
        count = std::min(count.AsInt() + ZigguratGemsLanded(spin, col), ZigguratGemsOfColumn(spin) - !isWild);
        gems.Ensure("Collected").Items()[col] = isWild;
    }
    if (IsZigguratFreeSpin(spin)) spin.fields.Set("FreeGameGemsState", gems);
}

const MachineHooks zigguratHooks("Ziggurat", {.prepare = PrepareZigguratSpin, .show = RaiseZigguratColumns, .settle = CollectZigguratGems});

}

}
