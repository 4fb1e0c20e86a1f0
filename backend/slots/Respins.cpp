#include "backend/slots/Respins.h"

#include "backend/slots/Prizes.h"

namespace Com::Velquor::Server::Respins {

namespace {

namespace CellText = Rules::CellText;

constexpr int FaceTries = 50;

const RespinRules& RulesOf(const Spin& spin) { return spin.machine.plan.respins; }
Cell CellOf(const HeldSymbol& symbol) { return {symbol.col, symbol.row}; }
bool IsFull(const Spin& spin) { return spin.round.held.Count() == spin.Main().face.Cells().Count(); }
bool IsHeldSymbol(const Spin& spin, const std::string& id) { return id == RulesOf(spin).symbol || RulesOf(spin).also.Contains(id); }
std::string KeyOf(const Spin& spin, const std::string& field) { return RulesOf(spin).keys.Get(field, field); }

void ShowHeld(const Spin& spin, Face& face) {
    for (const HeldSymbol& symbol : spin.round.held) face[CellOf(symbol)] = spin.Symbol(symbol.symbol);
}

// Which of the held symbols lands in a respin, or where the reels show the first one.
std::string DrawKind(const Spin& spin) {
    const RespinRules& rules = RulesOf(spin);
    double left = rules.also.IsEmpty() ? 1 : spin.random.Value();
    for (const auto& [symbol, also] : rules.also)
        if ((spin.kind == Spin::Kind::Respin || also.onReels) && (left -= also.chance) < 0) return symbol;
    return rules.symbol;
}

// The money symbol's rules, with the values of that kind.
CashRules CashOf(const Spin& spin, const std::string& kind) {
    CashRules cash = RulesOf(spin);
    if (const AlsoHeld* also = RulesOf(spin).also.Find(kind); also && !also->values.IsEmpty()) cash.values = also->values;
    return cash;
}

void Hold(Spin& spin, const List<Cell>& cells) {
    const RespinRules& rules = RulesOf(spin);
    for (int i = 0; i < cells.Count(); ++i) {
        const std::string landed = spin.kind == Spin::Kind::Respin ? rules.symbol : spin.IdOf(spin.Main().face[cells[i]]);
        const std::string kind = spin.step.kinds.HasIndex(i) ? spin.step.kinds[i] : landed == rules.symbol ? DrawKind(spin) : landed;
        const Prizes::Cash cash = Prizes::DrawCash(spin, CashOf(spin, kind), spin.step.values.At(i));
        spin.round.held.Add({.col = cells[i].col,
                             .row = cells[i].row,
                             .value = cash.value,
                             .prize = cash.prize,
                             .stripIndex = spin.kind == Spin::Kind::Respin ? rules.index : spin.Main().IndexAt(cells[i]),
                             .symbol = kind});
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
    Face& face = spin.Main().face;
    Hold(spin, face.Cells().Where([&](Cell cell) { return IsHeldSymbol(spin, spin.IdOf(face[cell])); }));
    ShowHeld(spin, face);
}

void Turn(Spin& spin) {
    const RespinRules& rules = RulesOf(spin);
    Round& round = spin.round;
    Window& grid =
        spin.windows.Add({.reelSet = rules.reelSet, .strips = &spin.machine.plan.reelSets[rules.reelSet], .face = Face(spin.mode.rows)});
    const auto isFree = [&](Cell cell) { return !round.held.Any([&](const HeldSymbol& symbol) { return CellOf(symbol) == cell; }); };
    const List<Cell> landing = Landing(spin, grid.face.Cells().Where(isFree));
    Hold(spin, landing);

    // What the free cells show must not look like a win, for respins pay none.
    for (int tries = 0; tries == 0 || (tries < FaceTries && !spin.Payer().Wins(grid.face).IsEmpty()); ++tries) {
        grid.stops.Clear();
        for (const Cell cell : grid.face.Cells()) {
            const List<SymbolNumber>& strip = (*grid.strips)[cell.col];
            const int index = (rules.index + (isFree(cell) ? spin.random.Range(1, strip.Count() - 1) : 0)) % strip.Count();
            grid.face[cell] = strip[grid.stops.Add(index)];
        }
        ShowHeld(spin, grid.face);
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
                                     {KeyOf(spin, "RespinSymbolId"), symbol.symbol}}));
    spin.Suggest(KeyOf(spin, "RespinSymbolsInfo"), std::move(infos));
    spin.Suggest(KeyOf(spin, "NumberOfRespinSymbols"), round.held.Count());
    if (!isRespin && !isAward) return;
    spin.Suggest("IsRespin", isRespin);
    spin.Suggest("IsRespinTriggered", isAward);
    spin.Suggest("NumberOfRespins", round.respinsLeft);
    const auto list = [&](const std::string& field, const std::string& kind) {
        const auto ofKind = round.held.Where([&](const HeldSymbol& symbol) { return symbol.symbol == kind; });
        spin.Suggest(field, CellText::Write(ofKind.Select(CellOf), CellText::HeldCells));
    };
    list(KeyOf(spin, "CurrentRespinSymbols"), RulesOf(spin).symbol);
    for (const auto& [symbol, also] : RulesOf(spin).also) list(also.field, symbol);
}

void DescribePrizes(Spin& spin) {
    for (const auto& [name, times] : RulesOf(spin).prizes) spin.Suggest(KeyOf(spin, name + "JpValue"), spin.TimesBet(times));
}

}
