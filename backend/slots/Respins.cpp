/*
 * Keeps the respin symbols of a round in `spin.round.held`, and derives the free cells, the faces,
 * the payout and the record from that list. After an ordinary spin, `Land` fills the list anew
 * from the windows, and each later `Turn` adds to it and rebuilds the windows around it. `Settle`
 * comes after either of them: it starts or extends the count of respins, pays the list once no
 * respin is left, and writes the record. What lands, and where, is drawn at random wherever the
 * step doesn't prescribe it.
 */
#include "backend/slots/Respins.h"

#include "backend/slots/Prizes.h"

namespace Com::Velquor::Server::Respins {

using Corvane::Backend::BaseRespinSymbolInfo;

namespace {

namespace CellText = Rules::CellText;

// How many faces `Fill` tries. After that it keeps the last one, even if it looks like a win.
constexpr int FaceTries = 50;

const RespinRules& RulesOf(const Spin& spin) { return spin.machine.plan.respins; }
Cell CellOf(const HeldSymbol& symbol) { return {symbol.col, symbol.row}; }
// Serves both as the sort order of held symbols and to tell whether two of them share a cell,
// whatever their kind or value.
auto PlaceOf(const HeldSymbol& symbol) { return std::tuple(symbol.grid, symbol.col, symbol.row); }
bool IsHeldSymbol(const Spin& spin, const std::string& id) { return id == RulesOf(spin).symbol || RulesOf(spin).also.Contains(id); }
std::string KeyOf(const Spin& spin, const std::string& field) { return RulesOf(spin).keys.Get(field, field); }

List<int> HeightsOf(const Face& face) {
    List<int> rows;
    for (int col = 0; col < face.Reels(); ++col) rows.Add(face.Rows(col));
    return rows;
}

// The heights of each grid's columns, the main grid first.
List<List<int>> GridsOf(const Spin& spin) {
    // A respin goes by the windows it already has. `Turn` therefore has to read the grids before
    // it clears the windows, as the heights would otherwise come from the step or the mode.
    if (spin.kind == Spin::Kind::Respin && !spin.windows.IsEmpty())
        return spin.windows.Select([](const Window& window) { return HeightsOf(window.face); });
    const SecondGridRules& second = RulesOf(spin).secondGrid;
    List<List<int>> grids{spin.step.rows.IsEmpty() ? spin.mode.rows : spin.step.rows};
    if (!second.rows.IsEmpty() && second.in == spin.mode.name) grids.Add(second.rows);
    return grids;
}

bool IsFull(const Spin& spin) { return FreePlaces(spin).IsEmpty(); }

void ShowHeld(const Spin& spin, int grid, Face& face) {
    for (const HeldSymbol& symbol : spin.round.held)
        if (symbol.grid == grid) face[CellOf(symbol)] = spin.Symbol(symbol.symbol);
}

// Picks at random which kind of respin symbol has landed on a cell. The strips have only `rules.symbol`, which stands for itself and for
// all kinds in `rules.also`.
std::string DrawKind(const Spin& spin) {
    const RespinRules& rules = RulesOf(spin);
    // Takes the chances off a random number one by one until it falls below 0. With chances of 0.1
    // and 0.2, a draw of 0.25 leaves 0.15 and then -0.05, so the second kind lands. Outside
    // respins, a kind without `onReels` is skipped, and its share goes to `rules.symbol`.
    double left = rules.also.IsEmpty() ? 1 : spin.random.Value();
    for (const auto& [symbol, also] : rules.also)
        if ((spin.kind == Spin::Kind::Respin || also.onReels) && (left -= also.chance) < 0) return symbol;
    return rules.symbol;
}

// Changes a copy of the rules, so that a kind with its own values doesn't alter them for the
// others.
CashRules CashOf(const Spin& spin, const std::string& kind) {
    CashRules cash = RulesOf(spin);
    if (const AlsoHeld* also = RulesOf(spin).also.Find(kind); also && !also->values.IsEmpty()) cash.values = also->values;
    return cash;
}

// The step's `kinds` and `values` belong to `places` by position, so the order of `places` decides
// which symbol gets which. In a respin the new windows don't exist yet, so the kind can't be read
// from a face and is drawn.
void Hold(Spin& spin, const List<HeldSymbol>& places) {
    const RespinRules& rules = RulesOf(spin);
    const bool isRespin = spin.kind == Spin::Kind::Respin;
    for (int i = 0; i < places.Count(); ++i) {
        HeldSymbol held = places[i];
        const std::string landed = isRespin ? rules.symbol : spin.IdOf(spin.windows[held.grid].face[CellOf(held)]);
        // A kind that the step names comes first. Otherwise a face that already shows one of
        // `rules.also` keeps it, and only the main symbol is drawn again.
        held.symbol = spin.step.kinds.HasIndex(i) ? spin.step.kinds[i] : landed == rules.symbol ? DrawKind(spin) : landed;
        const Prizes::Cash cash = Prizes::DrawCash(spin, CashOf(spin, held.symbol), spin.step.values.At(i));
        held.value = cash.value;
        held.prize = cash.prize;
        held.stripIndex = isRespin ? rules.index : spin.windows[held.grid].IndexAt(CellOf(held));
        spin.round.held.Add(held);
    }
    // `InfosOf` numbers the symbols in this order, so a symbol's number can rise when another one
    // lands before it.
    spin.round.held.Sort([](const HeldSymbol& a, const HeldSymbol& b) { return PlaceOf(a) < PlaceOf(b); });
}

List<HeldSymbol> Landing(const Spin& spin, List<HeldSymbol> free, const ChanceOf& chance = {}) {
    const JsonValue& hold = spin.step.hold;
    // With two grids, the second grid's chance applies to both of them.
    const double usual = GridsOf(spin).Count() > 1 ? RulesOf(spin).secondGrid.chance : RulesOf(spin).chance;
    if (hold.IsNull()) return free.Where([&](const HeldSymbol& place) { return spin.random.Chance(chance ? chance(place) : usual); });
    if (hold == "all") return free;
    if (hold.IsText() || hold.IsArray()) {
        // A single text speaks for the first grid, so nothing lands in the second. Cells that
        // aren't in `free` are ignored.
        const List<JsonValue> cells = hold.IsText() ? List<JsonValue>{hold} : hold.Items();
        return free.Where([&](const HeldSymbol& place) {
            return cells.HasIndex(place.grid) && CellText::Read(cells[place.grid].AsText()).Contains(CellOf(place));
        });
    }
    // A number picks that many places at random, or all if fewer are free: 5 with 3 free cells
    // gives 3.
    spin.random.Shuffle(free);
    free.Resize(std::min(hold.AsInt(), free.Count()));
    return free;
}

// Fills the free cells with random symbols. These must not look like a win, as respins pay no lines.
void Fill(Spin& spin, int gridNumber) {
    const RespinRules& rules = RulesOf(spin);
    Window& grid = spin.windows[gridNumber];
    const List<HeldSymbol> held = HeldIn(spin, gridNumber);
    // The first pass always runs, as the face is still blank. The later checks see the held
    // symbols too, because `ShowHeld` ends each pass.
    for (int tries = 0; tries == 0 || (tries < FaceTries && !spin.Payer().Wins(grid.face).IsEmpty()); ++tries) {
        grid.stops.Clear();
        for (const Cell cell : grid.face.Cells()) {
            const List<SymbolNumber>& strip = (*grid.strips)[cell.col];
            const bool isHeld = held.Any([&](const HeldSymbol& symbol) { return CellOf(symbol) == cell; });
            // A held cell stops at `rules.index`, and a free one is moved on from there by at
            // least 1, so that it stops elsewhere. With index 3 on a strip of 10, a draw of 8
            // gives 11 % 10 = 1.
            const int index = (rules.index + (isHeld ? 0 : spin.random.Range(1, strip.Count() - 1))) % strip.Count();
            // `stops` gets one entry for each cell, not for each reel, because the cells turn
            // separately.
            grid.face[cell] = strip[grid.stops.Add(index)];
        }
        ShowHeld(spin, gridNumber, grid.face);
    }
}

void PayAll(Spin& spin) {
    for (const HeldSymbol& symbol : spin.round.held) spin.Pay(Saturate::Multiply(symbol.value, symbol.multiplier), symbol.prize);
    const JsonValue& full = RulesOf(spin).full;
    // The bonus for a full grid needs every grid to be full. `full` is either the name of a
    // jackpot or a multiple of the bet.
    if (!IsFull(spin) || full.IsNull()) return;
    if (full.IsText()) spin.WinJackpot(full.AsText());
    else spin.Pay(spin.TimesBet(full.AsDouble()));
}

std::string CellsOf(const Spin& spin, int grid, const std::string& kind) {
    const auto ofKind = HeldIn(spin, grid).Where([&](const HeldSymbol& symbol) { return symbol.symbol == kind; });
    return CellText::Write(ofKind.Select(CellOf), CellText::HeldCells);
}

JsonValue InfosAsSent(const Spin& spin, int grid) {
    JsonValue infos = JsonValueOf(InfosOf(spin, grid));
    for (JsonValue& info : infos.Items())
        for (JsonValue::Member& member : info.Members()) member.key = KeyOf(spin, member.key);
    return infos;
}

// Where the free spins are the respins, this spin is taken off and those it adds are counted: 3
// left and 2 extra make 4.
int RespinsLeft(const Spin& spin) { return IsMadeOf(spin.mode) ? spin.round.spinsLeft - 1 + spin.step.extraFree : spin.round.respinsLeft; }

}

bool IsMadeOf(const ModePlan& mode) { return mode.fields["IsRespin"] == true; }

List<HeldSymbol> HeldIn(const Spin& spin, int grid) {
    return spin.round.held.Where([&](const HeldSymbol& symbol) { return symbol.grid == grid; });
}

List<Ptr<BaseRespinSymbolInfo>> InfosOf(const Spin& spin, int grid) {
    List<Ptr<BaseRespinSymbolInfo>> infos;
    // The first member is the symbol's number within its grid, from 0, as `Count` is read before
    // the record is added.
    for (const HeldSymbol& symbol : HeldIn(spin, grid))
        infos.Add(Create<BaseRespinSymbolInfo>(
            BaseRespinSymbolInfo{infos.Count(), symbol.col, symbol.row, symbol.value, symbol.stripIndex, symbol.prize, symbol.symbol}));
    return infos;
}

std::string CellsOf(const Spin& spin, int grid) { return CellsOf(spin, grid, RulesOf(spin).symbol); }

List<HeldSymbol> FreePlaces(const Spin& spin) {
    List<HeldSymbol> free;
    const List<List<int>> grids = GridsOf(spin);
    for (int grid = 0; grid < grids.Count(); ++grid)
        for (int col = 0; col < grids[grid].Count(); ++col)
            for (int row = 0; row < grids[grid][col]; ++row) free.Add({.grid = grid, .col = col, .row = row});
    free.RemoveAll([&](const HeldSymbol& place) {
        return spin.round.held.Any([&](const HeldSymbol& held) { return PlaceOf(held) == PlaceOf(place); });
    });
    return free;
}

// Draws the places now and writes them into `hold` as one text for each grid, even if it is empty.
// `Landing` then finds cells instead of a number or a chance, and picks the same places again
// without drawing.
void Open(Spin& spin, const List<HeldSymbol>& places, const ChanceOf& chance) {
    const List<HeldSymbol> landing = Landing(spin, places, chance);
    spin.step.hold = JsonValue::Array();
    for (int grid = 0; grid < GridsOf(spin).Count(); ++grid) {
        const auto inGrid = landing.Where([&](const HeldSymbol& place) { return place.grid == grid; });
        spin.step.hold.Add(CellText::Write(inGrid.Select(CellOf), CellText::HeldCells));
    }
}

void Land(Spin& spin) {
    if (RulesOf(spin).symbol.empty()) return;
    spin.round.held.Clear();
    List<HeldSymbol> landed;
    // Windows beyond the respin grids are ignored, and so are grids without a window.
    const int grids = std::min(GridsOf(spin).Count(), spin.windows.Count());
    for (int grid = 0; grid < grids; ++grid)
        for (const Face& face = spin.windows[grid].face; const Cell cell : face.Cells())
            if (IsHeldSymbol(spin, spin.IdOf(face[cell]))) landed.Add({.grid = grid, .col = cell.col, .row = cell.row});
    Hold(spin, landed);
    // `Hold` may have drawn another kind than the strip shows, so the faces are updated. This has
    // to come after it, as it reads the landed symbols from them.
    for (int grid = 0; grid < grids; ++grid) ShowHeld(spin, grid, spin.windows[grid].face);
}

void Turn(Spin& spin) {
    const RespinRules& rules = RulesOf(spin);
    RoundState& round = spin.round;
    // The free places have to be taken before `Hold` adds to the list, and the windows are rebuilt
    // after it, so that `Fill` shows the new symbols as well.
    const List<HeldSymbol> landing = Landing(spin, FreePlaces(spin));
    Hold(spin, landing);
    const List<List<int>> grids = GridsOf(spin);
    spin.windows.Clear();
    for (const List<int>& rows : grids) {
        spin.windows.Add({.reelSet = rules.reelSet, .strips = &spin.machine.plan.reelSets[rules.reelSet], .face = Face(rows)});
        Fill(spin, spin.windows.Count() - 1);
    }
    // Here the round's `spinsLeft` counts the respins instead.
    if (IsMadeOf(spin.mode)) return;
    // With 3 awarded and 1 left, a landed symbol sets the count back to 3 if `resets` is on;
    // otherwise it drops to 0.
    round.respinsLeft = IsFull(spin) ? 0 : rules.resets && !landing.IsEmpty() ? round.respinsAwarded : round.respinsLeft - 1;
}

void Settle(Spin& spin) {
    const RespinRules& rules = RulesOf(spin);
    if (rules.symbol.empty()) return;
    RoundState& round = spin.round;
    const bool isRespin = spin.kind == Spin::Kind::Respin, isAward = !isRespin && spin.step.respins > 0;
    // With no free cell, nothing could land in the respins.
    if (isAward && IsFull(spin)) Throw("Respins need a free cell");
    // `Turn` goes back to this number when the count starts again.
    if (isAward) round.respinsAwarded = spin.step.respins;
    if (!IsFull(spin)) round.respinsLeft += spin.step.respins;
    // Comes after the step's respins are added: if the count was 0 and the step adds 2, the round
    // goes on and nothing is paid yet.
    if (isRespin && RespinsLeft(spin) == 0) PayAll(spin);

    const bool hasSecond = !rules.secondGrid.rows.IsEmpty() && GridsOf(spin).Count() > 1;
    // Sent after ordinary spins too, since landed symbols show their values even if no respins
    // start.
    spin.Suggest(KeyOf(spin, "RespinSymbolsInfo"), InfosAsSent(spin, 0));
    spin.Suggest(KeyOf(spin, "NumberOfRespinSymbols"), HeldIn(spin, 0).Count());
    if (hasSecond) spin.Suggest(KeyOf(spin, "AdditionalRespinSymbolsInfo"), InfosAsSent(spin, 1));
    if (!isRespin && !isAward) return;
    spin.Suggest("IsRespin", isRespin);
    spin.Suggest("IsRespinTriggered", isAward);
    spin.Suggest("NumberOfRespins", RespinsLeft(spin));
    spin.Suggest(KeyOf(spin, "CurrentRespinSymbols"), CellsOf(spin, 0));
    for (const auto& [symbol, also] : rules.also) spin.Suggest(also.field, CellsOf(spin, 0, symbol));
    if (hasSecond) spin.Suggest(KeyOf(spin, "CurrentAdditionalRespinSymbols"), CellsOf(spin, 1));
    if (hasSecond && isRespin) spin.Suggest(KeyOf(spin, "AdditionalRespinResultIndices"), JsonValueOf(spin.windows[1].stops));
}

void DescribePrizes(Spin& spin) {
    // A prize called `Mini` goes into `MiniJpValue`, unless the machine's `keys` give that field
    // another name.
    for (const auto& [name, times] : RulesOf(spin).prizes) spin.Suggest(KeyOf(spin, name + "JpValue"), spin.TimesBet(times));
}

}
