#include "backend/slots/Spin.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsSlotDataSTO.h"

namespace Com::Velquor::Server::ObeliskLords {

namespace {

using Corvane::Backend::ObeliskLordsGodsInfo;
using Corvane::Backend::ObeliskLordsReelSymbolWinMultiplierInfo;
using Corvane::Backend::ObeliskLordsSlotDataSTO;
using enum ObeliskLordsSlotDataSTO::Lord;

// Each of the first four reels has a lord. A lord that wakes fills its reel with its symbol from `Pyramids`. The client learns the changed
// cells from the record's field in `Maps`.
constexpr const char* Pyramids[] = {"OL_Desert", "OL_Field", "OL_Nile", "OL_Market"};
constexpr std::string ObeliskLordsSlotDataSTO::*Maps[] = {&ObeliskLordsSlotDataSTO::TransformedDesertMap,
                                                          &ObeliskLordsSlotDataSTO::TransformedFieldMap, &ObeliskLordsSlotDataSTO::WildMap,
                                                          &ObeliskLordsSlotDataSTO::TransformedMarketMap};
constexpr const char *Wild = "OL_Wild", *Glyph = "OL_Glyph", *GodPrefix = "OL_God";

// What the `own` of an outcome's step may ask for: which reel's lord wakes, how many bonus spins the player wins at once, and by how much
// the spin's wins are multiplied. Only the lord of the fourth reel multiplies wins.
struct Wish {
    std::optional<int> lord, bonus;
    std::optional<double> multiplier;

    FIELDS(Wish, void, lord, bonus, multiplier)
};

std::string TextOf(const List<Cell>& cells) { return Rules::CellText::Write(cells, Rules::CellText::HeldCells); }

// Whether this is a bonus spin. The previous record says how many of them are left, even if a free game has come in between.
bool IsBonusSpin(const Spin& spin) {
    return spin.IsInBaseGame() && spin.round.again && spin.Last<ObeliskLordsSlotDataSTO>().RemainingBonusGameSpins > 0;
}

// Returns the reel whose lord wakes in this spin, or -1 if none does.
int WokenLord(const Spin& spin) { return spin.IsInBaseGame() ? spin.Own<Wish>().lord.value_or(-1) : -1; }

void Prepare(Spin& spin) {
    if (WokenLord(spin) != Desert) return;
    // The desert's lord fills the first reel with pyramids. So that they win, the next two to four reels get a pyramid each.
    List<Cell> revealed;
    const int lastReel = spin.random.Pick(List<int>{2, 2, 3, 3, 4});
    for (int col = 1; col <= lastReel; ++col) revealed.Add({col, spin.random.Index(spin.mode.rows[col])});
    spin.Record<ObeliskLordsSlotDataSTO>().RevealedDesertMap = TextOf(revealed);
}

// If the spin wakes a lord, fills the lord's reel with pyramids; some lords also change other cells. The reel must have landed exactly one
// glyph, as that is what wakes the lord. Otherwise this leaves a glyph on the face, for which the backend rejects it.
void ShowLords(const Spin& spin, Face& face) {
    const SymbolNumber wild = spin.Symbol(Wild), glyph = spin.Symbol(Glyph);
    if (IsBonusSpin(spin))
        for (const Cell cell : face.Cells())
            if (spin.IdOf(face[cell]).starts_with(GodPrefix)) face[cell] = wild;
    const int lord = WokenLord(spin);
    if (lord < 0) return;

    const SymbolNumber pyramid = spin.Symbol(Pyramids[lord]);
    const bool hasGlyph = face.CellsOf(glyph).Count([&](Cell cell) { return cell.col == lord; }) == 1;
    for (int row = 0; row < face.Rows(lord); ++row) face[{lord, row}] = pyramid;
    if (lord == Desert)
        for (const Cell cell : Rules::CellText::Read(spin.Record<ObeliskLordsSlotDataSTO>().RevealedDesertMap))
            if (face[cell] != wild) face[cell] = pyramid;
    if (lord == Nile)
        for (const Cell cell : face.CellsOf(pyramid)) face[cell] = wild;
    if (!hasGlyph) face[{lord, 0}] = glyph;
}

SymbolNumber OnStrip(const Window& window, Cell cell) { return (*window.strips)[cell.col][window.IndexAt(cell)]; }

// The functions below run when the wins are known. They put back the symbols that were replaced to count the wins, such as gods by wilds.

void SettleBonusSpin(Spin& spin) {
    Window& main = spin.Main();
    for (const Cell cell : main.face.Cells()) main.face[cell] = OnStrip(main, cell);
    const auto& last = spin.Last<ObeliskLordsSlotDataSTO>();
    auto& record = spin.Record<ObeliskLordsSlotDataSTO>();
    record.IsBonusSpin = true;
    record.RemainingBonusGameSpins = last.RemainingBonusGameSpins - 1;
    spin.step.again = record.RemainingBonusGameSpins > 0;
}

// Gives each cell of the fourth reel, the market, a random price tag from 1 to 3. The wins are multiplied by the sum of all tags that show
// 2 or 3, or by the multiplier that the step's `own` names.
void Haggle(Spin& spin, ObeliskLordsSlotDataSTO& record) {
    List<int> tags;
    int sum = 0;
    for (int row = 0; row < spin.mode.rows[Market]; ++row) {
        const int tag = sum == 0 ? spin.random.Pick(List<int>{2, 2, 3}) : spin.random.Pick(List<int>{1, 1, 2, 2, 3});
        tags.Add(tag);
        if (tag > 1) sum += tag;
    }
    for (int col = 0; col < spin.mode.rows.Count(); ++col) {
        const auto ofReel = record.ReelSymbolWinMultipliers.Add(Create<ObeliskLordsReelSymbolWinMultiplierInfo>());
        if (col == Market) ofReel->ReelSymbolsWinMultipliers = tags;
    }
    record.CurrentWinMultiplier = spin.Own<Wish>().multiplier.value_or(sum);
    spin.record.MatchesWins = Saturate::RoundToLong(record.CurrentWinMultiplier * double(spin.record.MatchesWins));
}

// Marks the lord as woken. Once all four lords are, none counts as woken any more, and the player gets the bonus spins. Free spins that the
// same spin has won are played first.
void LightFlame(Spin& spin, ObeliskLordsSlotDataSTO& record, int lord) {
    List<bool>& lit = spin.State<ObeliskLordsGodsInfo>().GodsState;
    lit[lord] = true;
    const std::optional<int> wished = spin.Own<Wish>().bonus;
    if (!wished && lit.Contains(false)) return;
    std::ranges::fill(lit, false);
    record.RemainingBonusGameSpins = wished ? *wished : spin.Number("BonusSpins");
    if (spin.step.free > 0) spin.Kept<ObeliskLordsSlotDataSTO>().RemainingBonusGameSpins = record.RemainingBonusGameSpins;
    else spin.step.again = true;
}

void SettleWokenLord(Spin& spin, int lord) {
    Window& main = spin.Main();
    const SymbolNumber pyramid = spin.Symbol(Pyramids[lord]);
    const List<Cell> turned =
        main.face.Cells().Where([&](Cell cell) { return cell.col == lord || (lord == Nile && OnStrip(main, cell) == pyramid); });
    for (const Cell cell : turned) main.face[cell] = pyramid;
    auto& record = spin.Record<ObeliskLordsSlotDataSTO>();
    record.IsMiniFeatureTriggered = true;
    record.TriggeredFeatureIndex = lord;
    record.*Maps[lord] = TextOf(turned);
    if (lord == Desert) {
        List<Cell> revealed = Rules::CellText::Read(record.RevealedDesertMap);
        revealed.RemoveAll([&](Cell cell) { return main.face[cell] != pyramid; }); // pyramids don't replace wilds
        record.RevealedDesertMap = TextOf(revealed);
    }
    if (lord == Field) spin.step.free = spin.Number("FieldSpins") * main.face.Count(pyramid);
    if (lord == Market) Haggle(spin, record);
    LightFlame(spin, record, lord);
}

// After the last free spin, starts the bonus spins that the player has won together with the free game.
void SettleFreeSpin(Spin& spin) {
    if (!spin.IsLast() || spin.Kept<ObeliskLordsSlotDataSTO>().RemainingBonusGameSpins == 0) return;
    spin.step.again = true;
    spin.round.mode.clear();
}

void Settle(Spin& spin) {
    if (spin.IsInFreeGame()) SettleFreeSpin(spin);
    else if (IsBonusSpin(spin)) SettleBonusSpin(spin);
    else if (const int lord = WokenLord(spin); lord >= 0) SettleWokenLord(spin, lord);
}

const MachineHooks hooks("ObeliskLords", {.prepare = Prepare, .show = ShowLords, .settle = Settle});

}

}
