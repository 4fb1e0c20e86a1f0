#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "game/machines/wilds/LagoonSands/LagoonSandsSlotDataSTO.h"

namespace Com::Velquor::Server::LagoonSands {

namespace {

using Corvane::Backend::LagoonSandsSlotDataSTO;
using Corvane::Backend::LagoonSandsStateInfo;

// The fruits with which the player hasn't won free games yet at this bet.
List<std::string> FruitsLeft(const Spin& spin, const LagoonSandsStateInfo& state) {
    const List<std::string> fruits = spin.Rows<Corvane::LagoonSandsTriggerSymbolsInfoVO>().Keys();
    return fruits.Where([&](const std::string& id) { return !state.ProgressState.Contains(id); });
}

void Prepare(Spin& spin) {
    if (spin.IsInFreeGame()) return;
    const auto& state = spin.State<LagoonSandsStateInfo>();
    spin.step.own = state.CurrentTriggerSymbol;
    if (spin.step.free > 0 && FruitsLeft(spin, state).Count() == 1) spin.step.free = spin.Number("LastFruitSpins");
}

// Fruits and wilds on enough reels start free games. Rejects a face that would start them although the step awards none, or the reverse:
// puts ice cubes into it, which the machine file forbids (`most` is 0), so that the backend looks for another face.
void RejectWrongTrigger(const Spin& spin, Face& face) {
    const SymbolNumber fruit = spin.Symbol(spin.step.own.AsText()), wild = spin.Symbol(spin.Setting("WildStickySymbolId"));
    int reels = 0;
    for (int col = 0; col < face.Reels(); ++col) {
        bool counts = false;
        for (int row = 0; row < face.Rows(col); ++row) counts |= face[{col, row}] == fruit || face[{col, row}] == wild;
        reels += counts;
    }
    const int needed = Parse::Int(spin.Setting("MinTriggerSymbolsCount")).value();
    const int miss = spin.step.free > 0 ? needed - reels : reels - needed + 1;
    for (int col = 0; col < miss; ++col) face[{col, 0}] = spin.Symbol(spin.Setting("IceCubesSymbolId"));
}

// Each wild also turns all cells above it wild.
void RaiseWilds(const Spin& spin, Face& face) {
    for (const Cell cell : face.CellsOf(spin.Symbol(spin.Setting("WildSymbolId"))))
        for (int row = 0; row <= cell.row; ++row) face[{cell.col, row}] = spin.Symbol(spin.Setting("WildStickySymbolId"));
    if (spin.step.own.IsText()) RejectWrongTrigger(spin, face);
}

// After the free games of a fruit, marks this fruit on the progress bar. When all fruits are marked, the bar starts again.
void MarkFruit(Spin& spin) {
    auto& state = spin.State<LagoonSandsStateInfo>();
    List<std::string>& slots = state.ProgressState;
    slots[slots.IndexOf("")] = state.CurrentTriggerSymbol;
    if (FruitsLeft(spin, state).IsEmpty()) std::ranges::fill(slots, "");
    state.CurrentTriggerSymbol = FruitsLeft(spin, state).First();
}

void Settle(Spin& spin) {
    const List<Cell> turned = spin.Main().face.CellsOf(spin.Symbol(spin.Setting("WildStickySymbolId")));
    spin.Record<LagoonSandsSlotDataSTO>().TransformedWildMap = Rules::CellText::Write(turned, Rules::CellText::HeldCells);
    if (spin.IsLast()) MarkFruit(spin);
}

const MachineHooks hooks("LagoonSands", {.prepare = Prepare, .show = RaiseWilds, .settle = Settle});

}

}
