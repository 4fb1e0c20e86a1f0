#include "backend/slots/Spin.h"
#include "game/machines/respins/CrimsonCount/CrimsonCountSlotDataSTO.h"

// A night has four spins, from the new moon to the full one. Bats and castles stay on the reels until the night ends, or until there are
// enough of them to start respins or a free game.
namespace Com::Velquor::Server::CrimsonCount {

namespace {

using Corvane::Backend::CrimsonCountSlotDataSTO;
using Corvane::Backend::CrimsonCountStateEntry;
using Corvane::Backend::CrimsonCountTransferSymbol;
using StuckSymbols = List<Ptr<CrimsonCountTransferSymbol>>;

constexpr int FullMoon = 3, TallReel = 4;
// Bats and castles that stay on the reels leave fewer ways to win. So a spin that should win much may be unable to. Below `FewWays` ways it
// may win any amount, and otherwise it should win about `LargestWin` times the bet at most.
constexpr int FewWays = 40;
constexpr double LargestWin = 6;

std::string BatOf(const Spin& spin) { return spin.Setting("BatSymbolId"); }
std::string CastleOf(const Spin& spin) { return spin.Setting("CastleSymbolId"); }
SymbolNumber WildOf(const Spin& spin) {
    return SymbolNumber(spin.evaluator.Rules().symbols.FindIndex([](const auto& symbol) { return symbol.isWild; }));
}

// Unless the outcome says how many bats or castles (`id`) the reels show, keeps them below the `needed` number that wins their feature. But
// if only one is missing, an outcome with "own": "last" brings it.
void WishForNew(Spin& spin, const std::string& id, int stuck, int needed) {
    Step& step = spin.step;
    if (step.see.Contains(id)) return;
    const bool bringsLast = step.own == "last" && stuck == needed - 1;
    const int most = spin.kind == Spin::Kind::Purchase ? stuck : std::min(stuck + spin.mode.most.Get(id), needed - 1);
    step.see.Set(id, bringsLast ? JsonValue(needed) : JsonValue::Array({stuck, most}));
}

// Lowers or drops the win that the step asks for, as the symbols that stay may make it impossible.
void WishForLess(Spin& spin, const StuckSymbols& stuck) {
    JsonValue& win = spin.step.win;
    if (stuck.IsEmpty() || win.IsNull() || win == false) return;
    List<int> open = spin.mode.rows;
    for (const auto& symbol : stuck) --open[symbol->Col];
    int ways = 1;
    for (int col = 0; col < open.Count() && (open[col] > 0 || col < 3); ++col) ways *= open[col];
    if (ways < FewWays) win = JsonValue();
    else if (win.IsArray() && win[0].AsDouble() > LargestWin) win = JsonValue::Array({LargestWin / 2, LargestWin * 2});
}

void PrepareNight(Spin& spin) {
    if (spin.IsInFreeGame() || spin.kind == Spin::Kind::Respin) return;
    const StuckSymbols& stuck = spin.State<CrimsonCountStateEntry>().TransferSymbolsList;
    spin.Record<CrimsonCountSlotDataSTO>().StuckSymbols = stuck;
    for (const auto& [id, needed] : {std::pair{BatOf(spin), spin.Number("Bats")}, {CastleOf(spin), spin.Number("Castles")}}) {
        List<Cell> cells;
        for (const auto& symbol : stuck)
            if (symbol->SymbolId == id) cells.Add({symbol->Col, symbol->Row});
        if (!cells.IsEmpty()) spin.step.show.Set(id, Rules::CellText::Write(cells));
        if (id != CastleOf(spin) || !spin.step.scatters) WishForNew(spin, id, cells.Count(), needed);
    }
    WishForLess(spin, stuck);
}

void SettleNight(Spin& spin) {
    if (spin.IsInFreeGame() || spin.kind != Spin::Kind::Ordinary) return;
    const Face& face = spin.Main().face;
    StuckSymbols stuck;
    for (const std::string& id : {BatOf(spin), CastleOf(spin)})
        for (const Cell cell : face.CellsOf(spin.Symbol(id)))
            stuck.Add(Create<CrimsonCountTransferSymbol>(CrimsonCountTransferSymbol{id, cell.col, cell.row}));
    Step& step = spin.step;
    if (face.Count(spin.Symbol(BatOf(spin))) >= spin.Number("Bats")) step.respins = spin.Number("Respins");
    if (face.Count(spin.Symbol(CastleOf(spin))) >= spin.Number("Castles") && step.free == 0) step.free = spin.Number("Spins");

    auto& state = spin.State<CrimsonCountStateEntry>();
    const bool isOver = state.MoonState == FullMoon || step.respins > 0 || step.free > 0;
    state.MoonState = isOver ? 0 : state.MoonState + 1;
    state.TransferSymbolsList = isOver ? StuckSymbols() : stuck;
}

// In the free game, a bat turns all symbols of its reel into wilds, if that is one of the reels with `TallReel` rows.
void WakeVampires(const Spin& spin, Face& face) {
    if (spin.IsInBaseGame()) return;
    const SymbolNumber bat = spin.Symbol(BatOf(spin)), wild = WildOf(spin);
    for (int col = 0; col < face.Reels(); ++col) {
        bool isAwake = false;
        for (int row = 0; row < face.Rows(col); ++row) isAwake |= face[{col, row}] == bat;
        for (int row = 0; isAwake && face.Rows(col) == TallReel && row < TallReel; ++row) face[{col, row}] = wild;
    }
}

const MachineHooks hooks("CrimsonCount", {.prepare = PrepareNight, .show = WakeVampires, .settle = SettleNight});

}

}
