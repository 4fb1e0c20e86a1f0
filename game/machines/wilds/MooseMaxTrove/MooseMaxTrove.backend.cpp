#include "engine/core/text/Parse.h"
#include "game/machines/kit/collect/Forms.backend.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSlotDataSTO.h"

namespace Com::Velquor::Server::MooseMaxTrove {

namespace {

using Corvane::Backend::MooseMaxTroveSlotDataSTO;
using Corvane::Backend::MooseMaxTroveTransferSymbolInfo;

enum Level { Plain, ExtraMoose, Winning, ExtraWild };

constexpr int LockableRows = 2;
// The most that a free spin's winning symbols pay, as a multiple of the bet without a side bet.
constexpr double HighestFreeWin = 25;

// The cells where the next spin gets an extra moose or wild, if it is played with a side bet that brings these.
struct Extras {
    std::string Moose, Wild;

    FIELDS(Extras, void, Moose, Wild)
};

const std::string& IdOf(const Spin& spin, const std::string& name) { return spin.Setting(name + "SymbolId"); }

// Picks as many of these reels as the setting says, and a random cell on each.
std::string DrawCells(Spin& spin, List<int> reels, const char* countSetting) {
    spin.random.Shuffle(reels);
    reels.Resize(spin.NumbersIn(countSetting).First());
    return Rules::CellText::Write(reels.Select([&](int col) { return Cell{col, spin.random.Index(spin.mode.rows[col])}; }));
}

// Puts the extra symbols of a side bet into the cells that the previous reply has announced. As these symbols can make it impossible to
// lose, a planned loss may become a small win.
void EnhanceSpin(Spin& spin) {
    Step& step = spin.step;
    const int level = spin.round.sideBet;
    if (level == ExtraMoose) step.show.Set(IdOf(spin, "Moose"), spin.State<Extras>().Moose);
    if (level == ExtraWild) step.show.Set(IdOf(spin, "Wild"), spin.State<Extras>().Wild);
    if (level != Plain && step.win == false) step.win = JsonValue::Array({level == Winning ? 0.2 : 0.0, 0.7});
}

int FullMeter(const Spin& spin) { return spin.NumbersIn("MaxMooseCountForMeter").First(); }

// Whether the player gains anything if `moose` golden moose land now: they open a locked row, or fill the meter for a later spin.
bool AreUseful(Spin& spin, int moose) {
    const int before = Forms::Count(spin, 0).after;
    const Forms::Tally tally{before, before + moose};
    return spin.Number<List<int>>("Moose").Any([&](int mark) { return tally.Passes(mark); }) ||
           (before < FullMeter(spin) && !spin.IsLast());
}

// Counts the golden moose that the small extra window brings in this spin. Enough of them open locked rows, already for this spin. Once
// they have filled the meter, the free game uses strips with golden moose. The window never brings moose that would neither open a row nor
// help to fill the meter.
void TurnMiniWindow(Spin& spin) {
    Step& step = spin.step;
    spin.Resolve(step.set);
    std::string win = FromJsonValue<MooseMaxTroveSlotDataSTO>(step.set)->MiniWindowWinInfo;
    if (const auto moose = Parse::Int(win); moose && !AreUseful(spin, *moose)) {
        step.set = {};
        win.clear();
    }
    const Forms::Tally tally = Forms::Count(spin, Parse::Int(win).value_or(0));
    auto& record = spin.Record<MooseMaxTroveSlotDataSTO>();
    record.AccumulatedGoldenMooseCount = tally.after;
    for (const int mark : spin.Number<List<int>>("Moose"))
        if (tally.after < mark) record.LockedRows.Add(record.LockedRows.Count());
    if (spin.IsInBaseGame()) return;

    if (tally.before >= FullMeter(spin)) step.reelSet = "MooseMaxTroveGoldenSet";
    const double plainBet = double(spin.machine.plan.minBets[0]) * double(spin.round.multiplier);
    if (step.win.IsNull()) step.win = JsonValue::Array({0, HighestFreeWin * plainBet / double(spin.Bet())});
    if (win.empty()) return;
    const int col = spin.random.Index(spin.mode.rows.Count());
    const Cell eagle{col, LockableRows + spin.random.Index(spin.mode.rows[col] - LockableRows)};
    step.see.Set(IdOf(spin, "ScatterStatue"), Rules::CellText::Write({eagle}));
}

void Prepare(Spin& spin) {
    if (spin.IsInBaseGame() && spin.kind == Spin::Kind::Ordinary) EnhanceSpin(spin);
    TurnMiniWindow(spin);
}

void LockRows(const Spin& spin, Face& face) {
    if (spin.IsInBaseGame()) return;
    const SymbolNumber lock = spin.Symbol(IdOf(spin, "Locked"));
    for (int row = spin.Record<MooseMaxTroveSlotDataSTO>().LockedRows.Count() - 1; row >= 0; --row)
        for (int col = 0; col < face.Reels(); ++col) face[{col, row}] = lock;
}

void Settle(Spin& spin) {
    Window& window = spin.Main();
    const List<Cell> statues = window.face.CellsOf(spin.Symbol(IdOf(spin, "ScatterStatue")));
    // Shows the strips' symbols in the locked rows again, as the record must name them. They were hidden only while the wins were counted.
    for (const Cell cell : window.face.CellsOf(spin.Symbol(IdOf(spin, "Locked"))))
        window.face[cell] = (*window.strips)[cell.col][window.IndexAt(cell)];

    auto& record = spin.Record<MooseMaxTroveSlotDataSTO>();
    if (!record.MiniWindowWinInfo.empty() && !statues.IsEmpty()) {
        const Cell cell = spin.random.Pick(statues);
        const std::string& eagle = IdOf(spin, "ScatterEagle");
        window.face[cell] = spin.Symbol(eagle);
        record.EagleScatterTransferSymbolInfo =
            Create<MooseMaxTroveTransferSymbolInfo>(MooseMaxTroveTransferSymbolInfo{eagle, cell.col, cell.row, window.IndexAt(cell)});
    }
    if (spin.IsInBaseGame())
        spin.State<Extras>() = {DrawCells(spin, {0, 1, 2, 3, 4}, "EnhancedExtraMooseCount"),
                                DrawCells(spin, {1, 2, 3, 4}, "EnhancedExtraWildCount")};
}

void AnnounceExtras(Spin& spin) {
    const auto& [moose, wild] = spin.State<Extras>();
    spin.Record<MooseMaxTroveSlotDataSTO>().EnhancedSpinSymbolLocations = moose + ";" + wild;
}

const MachineHooks hooks("MooseMaxTrove", {.prepare = Prepare, .show = LockRows, .settle = Settle, .describe = AnnounceExtras});

}

}
