#include "engine/core/text/Parse.h"
#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::MooseMaxTrove {

namespace {

enum TroveSpin { TrovePlain, TroveExtraMoose, TroveWinning, TroveExtraWild };

constexpr int TroveLockableRows = 2;
// The most that a free spin wins on its ways, in plain bets.
constexpr double TroveHighestFreeWin = 25;
constexpr const char* TroveMiniWindow = "MiniWindowWinInfo";

const std::string& TroveId(const Spin& spin, const std::string& name) { return spin.machine.plan.settings[name + "SymbolId"]; }
int TroveLockedRows(const Spin& spin) { return spin.fields["LockedRows"].Count(); }

// One cell on each of so many reels.
std::string DrawTroveCells(Spin& spin, List<int> reels, const char* countSetting) {
    spin.random.Shuffle(reels);
    reels.Resize(spin.NumbersIn(countSetting).First());
    return Rules::CellText::Write(reels.Select([&](int col) { return Cell{col, spin.random.Index(spin.mode.rows[col])}; }));
}

// The extras lie where the last reply has announced them. With them a loss may be impossible, so it may become a small win.
void EnhanceTroveSpin(Spin& spin) {
    Step& step = spin.step;
    const int level = spin.round.sideBet;
    if (level == TroveExtraMoose) step.show.Set(TroveId(spin, "Moose"), spin.State()["Moose"].AsText());
    if (level == TroveExtraWild) step.show.Set(TroveId(spin, "Wild"), spin.State()["Wild"].AsText());
    if (level != TrovePlain && step.win == false) step.win = JsonValue::Array({level == TroveWinning ? 0.2 : 0.0, 0.7});
}

// The mini window is decided first, because the rows that it unlocks pay in the same spin. A full meter gilds the moose of the next.
void TurnTroveMiniWindow(Spin& spin) {
    Step& step = spin.step;
    spin.Resolve(step.set);
    const JsonValue& win = std::as_const(step.set)[TroveMiniWindow];
    const Forms::Tally tally = Forms::Count(spin, win.IsNull() ? 0 : Parse::Int(win.AsText()).value_or(0));
    spin.fields.Set("AccumulatedGoldenMooseCount", tally.after);
    JsonValue& locked = spin.fields.Set("LockedRows", JsonValue::Array());
    for (const int mark : spin.Number<List<int>>("Moose"))
        if (tally.after < mark) locked.Add(locked.Count());
    if (spin.mode.name.empty()) return;

    if (tally.before >= spin.NumbersIn("MaxMooseCountForMeter").First()) step.reelSet = "MooseMaxTroveGoldenSet";
    const double plainBet = double(spin.machine.plan.minBets[0]) * double(spin.round.multiplier);
    if (step.win.IsNull()) step.win = JsonValue::Array({0, TroveHighestFreeWin * plainBet / double(spin.Bet())});
    if (win.IsNull()) return;
    const int col = spin.random.Index(spin.mode.rows.Count());
    const Cell eagle{col, TroveLockableRows + spin.random.Index(spin.mode.rows[col] - TroveLockableRows)};
    step.see.Set(TroveId(spin, "ScatterStatue"), Rules::CellText::Write({eagle}));
}

void PrepareTroveSpin(Spin& spin) {
    if (spin.mode.name.empty() && spin.kind == Spin::Kind::Ordinary) EnhanceTroveSpin(spin);
    TurnTroveMiniWindow(spin);
}

void LockTroveRows(const Spin& spin, Face& face) {
    if (spin.mode.name.empty()) return;
    const SymbolNumber lock = spin.Symbol(TroveId(spin, "Locked"));
    for (int row = TroveLockedRows(spin) - 1; row >= 0; --row)
        for (int col = 0; col < face.Reels(); ++col) face[{col, row}] = lock;
}

void SettleTroveSpin(Spin& spin) {
    Window& window = spin.Main();
    const List<Cell> statues = window.face.CellsOf(spin.Symbol(TroveId(spin, "ScatterStatue")));
    // The wins are known, and the record names what lies behind the locks.
    for (const Cell cell : window.face.CellsOf(spin.Symbol(TroveId(spin, "Locked"))))
        window.face[cell] = (*window.strips)[cell.col][window.IndexAt(cell)];

    if (spin.fields.Contains(TroveMiniWindow) && !statues.IsEmpty()) {
        const Cell cell = spin.random.Pick(statues);
        const std::string& eagle = TroveId(spin, "ScatterEagle");
        window.face[cell] = spin.Symbol(eagle);
        spin.fields.Set(
            "EagleScatterTransferSymbolInfo",
            JsonValue::Object({{"SymbolId", eagle}, {"Col", cell.col}, {"Row", cell.row}, {"ResultIndex", window.IndexAt(cell)}}));
    }
    if (!spin.mode.name.empty()) return;
    spin.State().Set("Moose", DrawTroveCells(spin, {0, 1, 2, 3, 4}, "EnhancedExtraMooseCount"));
    spin.State().Set("Wild", DrawTroveCells(spin, {1, 2, 3, 4}, "EnhancedExtraWildCount"));
}

void AnnounceTroveExtras(Spin& spin) {
    const JsonValue& state = spin.State();
    spin.fields.Set("EnhancedSpinSymbolLocations", state["Moose"].AsText() + ";" + state["Wild"].AsText());
}

const MachineHooks
    mooseMaxTroveHooks("MooseMaxTrove",
                       {.prepare = PrepareTroveSpin, .show = LockTroveRows, .settle = SettleTroveSpin, .describe = AnnounceTroveExtras});

}

}
