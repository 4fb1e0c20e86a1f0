#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"

namespace Com::Velquor::Server::LagoonSands {

namespace {

// Those that have not had their free games at this bet, in the bar's order.
List<std::string> FruitsLeft(Spin& spin) {
    const JsonValue& marked = spin.State()["ProgressState"];
    return spin.machine.plan.tables["LagoonSandsTriggerSymbolsInfo"]
        .Members()
        .Select([](const JsonValue::Member& row) { return row.key; })
        .Where([&](const std::string& id) { return !marked.Items().Contains(id); });
}

void PrepareLagoonSpin(Spin& spin) {
    if (!spin.mode.name.empty()) return;
    spin.step.own = spin.State()["CurrentTriggerSymbol"];
    if (spin.step.free > 0 && FruitsLeft(spin).Count() == 1) spin.step.free = spin.Number("LastFruitSpins");
}

// The trigger is no scatter that a step could wish for. So a face gets ice, which no spin may show, for each reel by which it disagrees
// with its step about the free games.
void RejectWrongTrigger(const Spin& spin, Face& face) {
    const auto& settings = spin.machine.plan.settings;
    const SymbolNumber fruit = spin.Symbol(spin.step.own.AsText()), wild = spin.Symbol(settings["WildStickySymbolId"]);
    int reels = 0;
    for (int col = 0; col < face.Reels(); ++col) {
        bool counts = false;
        for (int row = 0; row < face.Rows(col); ++row) counts |= face[{col, row}] == fruit || face[{col, row}] == wild;
        reels += counts;
    }
    const int needed = Parse::Int(settings["MinTriggerSymbolsCount"]).value();
    const int miss = spin.step.free > 0 ? needed - reels : reels - needed + 1;
    for (int col = 0; col < miss; ++col) face[{col, 0}] = spin.Symbol(settings["IceCubesSymbolId"]);
}

// A wild turns its cell and all above it.
void RaiseLagoonWilds(const Spin& spin, Face& face) {
    const auto& settings = spin.machine.plan.settings;
    for (const Cell cell : face.CellsOf(spin.Symbol(settings["WildSymbolId"])))
        for (int row = 0; row <= cell.row; ++row) face[{cell.col, row}] = spin.Symbol(settings["WildStickySymbolId"]);
    if (spin.step.own.IsText()) RejectWrongTrigger(spin, face);
}

// A full bar starts again.
void MarkFruit(Spin& spin) {
    JsonValue& state = spin.State();
    List<JsonValue>& slots = state.Ensure("ProgressState").Items();
    slots[slots.IndexOf("")] = state["CurrentTriggerSymbol"];
    if (FruitsLeft(spin).IsEmpty()) std::ranges::fill(slots, "");
    state.Set("CurrentTriggerSymbol", FruitsLeft(spin).First());
}

void SettleLagoonSpin(Spin& spin) {
    const List<Cell> turned = spin.Main().face.CellsOf(spin.Symbol(spin.machine.plan.settings["WildStickySymbolId"]));
    spin.fields.Set("TransformedWildMap", Rules::CellText::Write(turned, Rules::CellText::HeldCells));
    if (!spin.mode.name.empty() && spin.round.spinsLeft == 1 && spin.step.extraFree == 0) MarkFruit(spin);
}

const MachineHooks lagoonSandsHooks("LagoonSands", {.prepare = PrepareLagoonSpin, .show = RaiseLagoonWilds, .settle = SettleLagoonSpin});

}

}
