#include "backend/slots/Spin.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsSlotDataSTO.h"

namespace Com::Velquor::Server::ObeliskLords {

namespace {

using LordsRecord = Corvane::Backend::ObeliskLordsSlotDataSTO;

// By lord.
constexpr const char* LordPyramids[] = {"OL_Desert", "OL_Field", "OL_Nile", "OL_Market"};
constexpr const char* LordMaps[] = {"TransformedDesertMap", "TransformedFieldMap", "WildMap", "TransformedMarketMap"};
constexpr const char *LordWild = "OL_Wild", *LordGlyph = "OL_Glyph", *LordPrefix = "OL_God";

std::string LordCells(const List<Cell>& cells) { return Rules::CellText::Write(cells, Rules::CellText::HeldCells); }

// The previous record says whether this is one; after a free game, its records have kept the number.
bool IsLordsBonusSpin(const Spin& spin) {
    return spin.mode.name.empty() && spin.round.again && spin.round.lastRecord["RemainingBonusGameSpins"].AsInt() > 0;
}

// -1 for none.
int WokenLord(const Spin& spin) {
    const JsonValue& lord = spin.step.own["lord"];
    return lord.IsNull() || !spin.mode.name.empty() ? -1 : lord.AsInt();
}

void PrepareLordsSpin(Spin& spin) {
    if (IsLordsBonusSpin(spin)) {
        spin.step = {}; // what was drawn for it is a spin of the base game
        spin.step.reelSet = "ObeliskLordsBonusSet";
    } else if (WokenLord(spin) == LordsRecord::Desert) {
        // On the next reels, so that it always makes a win.
        List<Cell> revealed;
        const int lastReel = spin.random.Pick(List<int>{2, 2, 3, 3, 4});
        for (int col = 1; col <= lastReel; ++col) revealed.Add({col, spin.random.Index(spin.mode.rows[col])});
        spin.fields.Set("RevealedDesertMap", LordCells(revealed));
    }
}

// As it pays. The glyph that wakes a lord lies on his reel, and no other spin may show one: whatever a face has too many stays a glyph.
void ShowLords(const Spin& spin, Face& face) {
    const SymbolNumber wild = spin.Symbol(LordWild), glyph = spin.Symbol(LordGlyph);
    if (IsLordsBonusSpin(spin))
        for (const Cell cell : face.Cells())
            if (spin.IdOf(face[cell]).starts_with(LordPrefix)) face[cell] = wild;
    const int lord = WokenLord(spin);
    if (lord < 0) return;

    const SymbolNumber pyramid = spin.Symbol(LordPyramids[lord]);
    const bool hasGlyph = face.CellsOf(glyph).Count([&](Cell cell) { return cell.col == lord; }) == 1;
    for (int row = 0; row < face.Rows(lord); ++row) face[{lord, row}] = pyramid;
    if (lord == LordsRecord::Desert)
        for (const Cell cell : Rules::CellText::Read(spin.fields["RevealedDesertMap"].AsText()))
            if (face[cell] != wild) face[cell] = pyramid;
    if (lord == LordsRecord::Nile)
        for (const Cell cell : face.CellsOf(pyramid)) face[cell] = wild;
    if (!hasGlyph) face[{lord, 0}] = glyph;
}

SymbolNumber OnLordsStrip(const Window& window, Cell cell) { return (*window.strips)[cell.col][window.IndexAt(cell)]; }

// From here on the face is what the reels show: a lord and a pyramid of the Nile pay as wilds, but look like themselves.

void SettleLordsBonusSpin(Spin& spin) {
    Window& main = spin.Main();
    for (const Cell cell : main.face.Cells()) main.face[cell] = OnLordsStrip(main, cell);
    const JsonValue& last = spin.round.lastRecord;
    if (last["IsBonusSpin"] != true) spin.round.won = 0; // the meter counts these spins alone
    const int left = last["RemainingBonusGameSpins"].AsInt() - 1;
    spin.fields.Set("IsBonusSpin", true);
    spin.fields.Set("RemainingBonusGameSpins", left);
    spin.step.again = left > 0;
}

// The tags above 1 add up. An outcome may name another multiplier.
void Haggle(Spin& spin) {
    JsonValue tags = JsonValue::Array();
    int sum = 0;
    for (int row = 0; row < spin.mode.rows[LordsRecord::Market]; ++row) {
        const int tag = sum == 0 ? spin.random.Pick(List<int>{2, 2, 3}) : spin.random.Pick(List<int>{1, 1, 2, 2, 3});
        tags.Add(tag);
        if (tag > 1) sum += tag;
    }
    const JsonValue& wished = spin.step.own["multiplier"];
    const double multiplier = wished.IsNull() ? sum : wished.AsDouble();
    JsonValue& byReel = spin.fields.Set("ReelSymbolWinMultipliers", JsonValue::Array());
    for (int col = 0; col < spin.mode.rows.Count(); ++col)
        byReel.Add(JsonValue::Object({{"ReelSymbolsWinMultipliers", col == LordsRecord::Market ? tags : JsonValue::Array()}}));
    spin.fields.Set("CurrentWinMultiplier", multiplier);
    spin.record.MatchesWins = Saturate::RoundToLong(multiplier * double(spin.record.MatchesWins));
}

// The fourth lord starts the set again and brings the bonus spins. Where his spin also wins free spins, they come first.
void LightFlame(Spin& spin, int lord) {
    List<JsonValue>& lit = spin.State().Ensure("GodsState").Items();
    lit[lord] = true;
    const JsonValue& wished = spin.step.own["bonus"];
    if (wished.IsNull() && lit.Contains(false)) return;
    std::ranges::fill(lit, false);
    const int spins = wished.IsNull() ? spin.Number("BonusSpins") : wished.AsInt();
    spin.fields.Set("RemainingBonusGameSpins", spins);
    if (spin.step.free > 0) spin.round.kept.Set("RemainingBonusGameSpins", spins);
    else spin.step.again = true;
}

void SettleWokenLord(Spin& spin, int lord) {
    Window& main = spin.Main();
    const SymbolNumber pyramid = spin.Symbol(LordPyramids[lord]);
    const List<Cell> turned = main.face.Cells().Where(
        [&](Cell cell) { return cell.col == lord || (lord == LordsRecord::Nile && OnLordsStrip(main, cell) == pyramid); });
    for (const Cell cell : turned) main.face[cell] = pyramid;
    spin.fields.Set("IsMiniFeatureTriggered", true);
    spin.fields.Set("TriggeredFeatureIndex", lord);
    spin.fields.Set(LordMaps[lord], LordCells(turned));
    if (lord == LordsRecord::Desert) {
        List<Cell> revealed = Rules::CellText::Read(spin.fields["RevealedDesertMap"].AsText());
        revealed.RemoveAll([&](Cell cell) { return main.face[cell] != pyramid; }); // a wild stays
        spin.fields.Set("RevealedDesertMap", LordCells(revealed));
    }
    if (lord == LordsRecord::Field) spin.step.free = spin.Number("FieldSpins") * main.face.Count(pyramid);
    if (lord == LordsRecord::Market) Haggle(spin);
    LightFlame(spin, lord);
}

// The bonus spins that wait for the end of the free game.
void SettleLordsFreeSpin(Spin& spin) {
    if (spin.round.spinsLeft > 1 || spin.round.kept["RemainingBonusGameSpins"].IsNull()) return;
    spin.step.again = true;
    spin.round.mode.clear();
}

void SettleLordsSpin(Spin& spin) {
    if (!spin.mode.name.empty()) SettleLordsFreeSpin(spin);
    else if (IsLordsBonusSpin(spin)) SettleLordsBonusSpin(spin);
    else if (const int lord = WokenLord(spin); lord >= 0) SettleWokenLord(spin, lord);
}

const MachineHooks obeliskLordsHooks("ObeliskLords", {.prepare = PrepareLordsSpin, .show = ShowLords, .settle = SettleLordsSpin});

}

}
