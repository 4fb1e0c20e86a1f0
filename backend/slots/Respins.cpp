#include "backend/slots/Respins.h"

#include "engine/core/text/Parse.h"

namespace Com::Velquor::Server::Respins {

namespace {

namespace CellText = Rules::CellText;

const RespinRules& RulesOf(const Spin& spin) { return spin.machine.plan.respins; }
Cell CellOf(const HeldSymbol& symbol) { return {symbol.col, symbol.row}; }
bool IsFull(const Spin& spin) { return spin.round.held.Count() == spin.Main().face.Cells().Count(); }

JsonValue DrawValue(const Spin& spin) {
    const auto& values = RulesOf(spin).values.Entries();
    double sum = 0;
    for (const auto& [name, weight] : values) sum += weight;
    int at = 0;
    for (double left = spin.random.Value() * sum; at < values.Count() - 1 && (left -= values[at].value) >= 0;) ++at;
    const std::optional<double> times = Parse::Double(values[at].key);
    return times ? JsonValue(*times) : JsonValue(values[at].key);
}

void Hold(Spin& spin, const List<Cell>& cells) {
    const RespinRules& rules = RulesOf(spin);
    for (int i = 0; i < cells.Count(); ++i) {
        const JsonValue value = spin.step.values.HasIndex(i) ? spin.step.values[i] : DrawValue(spin);
        const std::string prize = value.IsText() ? value.AsText() : "";
        spin.round.held.Add({.col = cells[i].col,
                             .row = cells[i].row,
                             .value = spin.TimesBet(prize.empty() ? value.AsDouble() : rules.prizes[prize]),
                             .prize = prize,
                             .stripIndex = spin.kind == Spin::Kind::Respin ? rules.index : spin.Main().IndexAt(cells[i])});
    }
    spin.round.held.Sort([](const HeldSymbol& a, const HeldSymbol& b) { return CellOf(a) < CellOf(b); });
}

List<Cell> Landing(const Spin& spin, List<Cell> free) {
    const JsonValue& hold = spin.step.hold;
    if (hold.IsNull()) return free.Where([&](Cell) { return spin.random.Chance(RulesOf(spin).chance); });
    if (hold == "all") return free;
    if (hold.IsText()) return CellText::Read(hold.AsText()).Where([&](Cell cell) { return free.Contains(cell); });
    spin.random.Shuffle(free);
    free.Resize(std::min(hold.AsInt(), free.Count()));
    return free;
}

void PayAll(Spin& spin) {
    for (const HeldSymbol& symbol : spin.round.held) spin.Pay(Saturate::Multiply(symbol.value, symbol.multiplier));
    const JsonValue& full = RulesOf(spin).full;
    if (!IsFull(spin) || full.IsNull()) return;
    if (full.IsText()) spin.WinJackpot(full.AsText());
    else spin.Pay(spin.TimesBet(full.AsDouble()));
}

}

void Land(Spin& spin) {
    if (RulesOf(spin).symbol.empty()) return;
    spin.round.held.Clear();
    Hold(spin, spin.Main().face.CellsOf(spin.Symbol(RulesOf(spin).symbol)));
}

void Turn(Spin& spin) {
    const RespinRules& rules = RulesOf(spin);
    Round& round = spin.round;
    Window& grid =
        spin.windows.Add({.reelSet = rules.reelSet, .strips = &spin.machine.plan.reelSets[rules.reelSet], .face = Face(spin.mode.rows)});
    const auto isFree = [&](Cell cell) { return !round.held.Any([&](const HeldSymbol& symbol) { return CellOf(symbol) == cell; }); };
    const List<Cell> landing = Landing(spin, grid.face.Cells().Where(isFree));
    Hold(spin, landing);

    for (const Cell cell : grid.face.Cells()) {
        const List<SymbolNumber>& strip = (*grid.strips)[cell.col];
        const int index = (rules.index + (isFree(cell) ? spin.random.Range(1, strip.Count() - 1) : 0)) % strip.Count();
        grid.face[cell] = strip[grid.stops.Add(index)];
    }
    round.respinsLeft = IsFull(spin) ? 0 : rules.resets && !landing.IsEmpty() ? round.respinsAwarded : round.respinsLeft - 1;
}

void Settle(Spin& spin) {
    if (RulesOf(spin).symbol.empty()) return;
    Round& round = spin.round;
    const bool isRespin = spin.kind == Spin::Kind::Respin, isAward = !isRespin && spin.step.respins > 0;
    if (isAward && IsFull(spin)) Throw("Respins need a free cell");
    if (isAward) round.respinsAwarded = spin.step.respins;
    if (!IsFull(spin)) round.respinsLeft += spin.step.respins;
    if (isRespin && round.respinsLeft == 0) PayAll(spin);

    JsonValue infos = JsonValue::Array();
    for (const HeldSymbol& symbol : round.held)
        infos.Add(JsonValue::Object({{"Index", infos.Count()},
                                     {"Col", symbol.col},
                                     {"Row", symbol.row},
                                     {"Value", symbol.value},
                                     {"SymbolIndex", symbol.stripIndex},
                                     {"JackpotType", symbol.prize},
                                     {"RespinSymbolId", RulesOf(spin).symbol}}));
    spin.Suggest("RespinSymbolsInfo", std::move(infos));
    spin.Suggest("NumberOfRespinSymbols", round.held.Count());
    if (!isRespin && !isAward) return;
    spin.Suggest("IsRespin", isRespin);
    spin.Suggest("IsRespinTriggered", isAward);
    spin.Suggest("NumberOfRespins", round.respinsLeft);
    spin.Suggest("CurrentRespinSymbols", CellText::Write(round.held.Select(CellOf), CellText::HeldCells));
}

void DescribePrizes(Spin& spin) {
    for (const auto& [name, times] : RulesOf(spin).prizes) spin.Suggest(name + "JpValue", spin.TimesBet(times));
}

}
