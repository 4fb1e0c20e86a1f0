#include "backend/slots/Prizes.h"
#include "engine/core/Json.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSlotDataSTO.h"

namespace Com::Velquor::Server::BambooGrove {

namespace {

namespace CellText = Rules::CellText;
using GroveState = Corvane::Backend::BambooGroveReelExpansionStateEntry;
using GroveLantern = Corvane::Backend::BambooGroveLanternSymbolInfo;

constexpr const char *GroveBamboo = "BGR_Bamboo", *GrovePanda = "BGR_GoldPanda", *GroveLamp = "BGR_Lantern";
constexpr const char *GroveGreenWild = "BGR_Green", *GroveGoldWild = "BGR_Gold";
// Marks the state of a bet whose bamboo grows back with the next paid spin.
constexpr const char* GroveIsSpent = "IsSpent";

struct GroveRound {
    int respins = 0, lockWins = 0; // still to come
    bool hasRespun = false;
    List<GroveLantern> held;
    Ptr<GroveState> free; // the free game's own bamboo

    FIELDS(GroveRound, void, respins, lockWins, hasRespun, held, free)
};

GroveRound GroveRoundOf(const Spin& spin) {
    return spin.round.memory.IsNull() ? GroveRound() : *FromJsonValue<GroveRound>(spin.round.memory);
}

GroveState GroveStateOf(Spin& spin, const GroveRound& round) {
    return spin.mode.name.empty() ? *FromJsonValue<GroveState>(spin.State()) : *round.free;
}

void LockOnly(GroveState& state, const List<Cell>& cells) {
    for (auto& info : state.BGRExpansionInfo) info.IsLocked = cells.Contains(CellText::Read(info.Location).First());
}

List<Cell> PlacesOf(const List<GroveLantern>& lanterns) {
    return lanterns.Select([](const GroveLantern& lantern) { return Cell{lantern.Col, lantern.Row}; });
}

void TellLanterns(Spin& spin, const char* field, const List<GroveLantern>& lanterns) {
    spin.fields.Set(field, CellText::Write(PlacesOf(lanterns), CellText::HeldCells));
}

void RegrowSpentBamboo(BetStates& states) {
    for (JsonValue& entry : states.entries) {
        if (!entry.Contains(GroveIsSpent)) continue;
        GroveState grown;
        grown.BetMultiplier = entry["BetMultiplier"].AsInt64();
        grown.NoOfSpecialSymbolCollected = entry["NoOfSpecialSymbolCollected"].AsInt();
        entry = JsonValueOf(grown);
    }
}

// A lock-win spin wins by its lanterns alone. A respin always wins, and brings a wild while there is bamboo to open. Free spins win the
// more, the further the reels are open.
void PrepareGroveSpin(Spin& spin) {
    if (spin.cost > 0) RegrowSpentBamboo(spin.states);
    const GroveRound round = GroveRoundOf(spin);
    const GroveState state = GroveStateOf(spin, round);
    const List<Cell> locked = state.LockedCells();
    Step& step = spin.step;
    step.show.Set(GroveBamboo, CellText::Write(locked));
    if (round.lockWins > 0) {
        step.reelSet = "BambooGroveLockWinSet";
        step.win = false;
        step.scatters.reset();
        const JsonValue wilds = step.see.Get(GroveGoldWild, JsonValue::Array({0, 2}));
        step.see.Clear();
        step.see.Set(GroveGoldWild, wilds);
        step.see.Set(GroveLamp, 0);
        step.show.Set(GroveLamp, CellText::Write(PlacesOf(round.held)));
    } else if (round.respins > 0) {
        if (step.win == false) step.win = JsonValue::Array({0.5, 3});
        if (!locked.IsEmpty() && !step.see.Contains(GroveGreenWild)) step.see.Set(GroveGreenWild, JsonValue::Array({1, 2}));
    } else if (!spin.mode.name.empty() && step.win.IsArray()) {
        const double luck = 1.4 - 0.6 * locked.Count() / state.BGRExpansionInfo.Count();
        step.win = JsonValue::Array({step.win[0].AsDouble() * luck, step.win[1].AsDouble() * luck});
    }
}

// A wild opens the lowest bamboo above it. Held lanterns will leave, so what is behind them has to be as calm as the rest: none may stay
// on the face, as one does that hides a wild.
void OpenGrove(const Spin& spin, Face& face) {
    const Window& window = spin.Main();
    const SymbolNumber bamboo = spin.Symbol(GroveBamboo), lamp = spin.Symbol(GroveLamp), gold = spin.Symbol(GroveGoldWild);
    const auto onStrip = [&](Cell cell) { return (*window.strips)[cell.col][window.IndexAt(cell)]; };
    for (int col = 0; col < face.Reels(); ++col) {
        int lowest = -1;
        bool hasWild = false;
        for (int row = 0; row < face.Rows(col); ++row) {
            SymbolNumber& symbol = face[{col, row}];
            if (symbol == bamboo) lowest = row;
            else if (symbol == lamp && onStrip({col, row}) != gold) symbol = onStrip({col, row});
            hasWild |= spin.evaluator.Symbol(symbol).isWild;
        }
        if (hasWild && lowest >= 0) face[{col, lowest}] = onStrip({col, lowest});
    }
}

GroveLantern LightLantern(const Spin& spin, Cell cell) {
    return {cell.col, cell.row, Prizes::DrawCash(spin, spin.machine.plan.cash).value, spin.Main().IndexAt(cell)};
}

// Each new lantern adds its worth to those beside it. A step's `own` says how many come.
void HangLanterns(Spin& spin, GroveRound& round) {
    Face& face = spin.Main().face;
    const List<Cell> taken = PlacesOf(round.held);
    List<Cell> free = face.Cells().Where([&](Cell cell) {
        return !taken.Contains(cell) && face[cell] != spin.Symbol(GroveBamboo) && face[cell] != spin.Symbol(GroveGoldWild);
    });
    const int count = spin.step.own.IsNull() ? spin.random.Pick(List<int>{0, 1, 1, 2, 2, 3}) : spin.step.own.AsInt();
    round.lockWins = count < free.Count() ? round.lockWins - 1 : 0;
    spin.random.Shuffle(free);
    free.Resize(std::min(count, free.Count()));

    const List<GroveLantern> fresh = free.Select([&](Cell cell) { return LightLantern(spin, cell); });
    List<GroveLantern> grown;
    for (GroveLantern& lantern : round.held) {
        const std::int64_t before = lantern.Value;
        for (const GroveLantern& other : fresh)
            if (std::abs(other.Col - lantern.Col) + std::abs(other.Row - lantern.Row) == 1) lantern.Value += other.Value;
        if (lantern.Value > before) grown.Add(lantern);
    }
    round.held.AddRange(fresh);
    spin.fields.Set("IsLockWin", true);
    TellLanterns(spin, "NewLanternSymbols", fresh);
    TellLanterns(spin, "AdjacentLanterns", grown);
    for (const GroveLantern& lantern : round.held)
        if (round.lockWins > 0) face[{lantern.Col, lantern.Row}] = spin.Symbol(GroveLamp);
        else spin.Pay(lantern.Value);
}

void CountRespinsAndLanterns(Spin& spin, GroveRound& round) {
    const Face& face = spin.Main().face;
    const bool isRespin = round.respins > 0;
    if (isRespin) --round.respins;
    else if (spin.mode.name.empty() && face.Count(spin.Symbol(GroveGreenWild)) >= spin.Number("Wilds"))
        round.respins = spin.Number("Respins");
    round.hasRespun |= isRespin;
    spin.fields.Set("IsRespin", isRespin);

    round.held = face.CellsOf(spin.Symbol(GroveLamp)).Select([&](Cell cell) { return LightLantern(spin, cell); });
    if (round.respins > 0 || round.held.Count() < spin.Number("Lanterns")) return;
    round.lockWins = spin.Number("LanternSpins");
    TellLanterns(spin, "NewLanternSymbols", round.held);
}

// Each golden panda opens the lowest bamboo of a reel.
void SpendGoldenPandas(Spin& spin, GroveState& state) {
    List<Cell> locked = state.LockedCells(), opened;
    for (; state.NoOfSpecialSymbolCollected > 0 && !locked.IsEmpty(); --state.NoOfSpecialSymbolCollected) {
        const int col = spin.random.Pick(locked).col;
        int lowest = locked.Count() - 1;
        while (locked[lowest].col != col) --lowest;
        opened.Add(locked.TakeAt(lowest));
    }
    LockOnly(state, locked);
    spin.fields.Set("RandomUnlockPositionStr", CellText::Write(opened, CellText::HeldCells));
}

// The bamboo stays open until the next paid spin, also when the round has spent it.
void KeepGroveState(Spin& spin, GroveRound& round, GroveState state) {
    if (spin.cost == 0) spin.round.won = 0; // each respin is counted up by itself
    const bool startsFreeGame = !spin.step.again && spin.round.freeSpinsDue + spin.step.free > 0;
    if (startsFreeGame) {
        round.free = Create<GroveState>(state);
        SpendGoldenPandas(spin, *round.free);
        state.NoOfSpecialSymbolCollected = round.free->NoOfSpecialSymbolCollected;
    }
    JsonValue& kept = spin.State();
    kept = JsonValueOf(state);
    const bool isSpent = startsFreeGame || (round.hasRespun && !spin.step.again);
    if (isSpent) kept.Set(GroveIsSpent, true);
    spin.fields.Set("ShouldResetState", isSpent);
}

void SettleGroveSpin(Spin& spin) {
    if (spin.kind != Spin::Kind::Ordinary) return;
    GroveRound round = GroveRoundOf(spin);
    GroveState state = GroveStateOf(spin, round);
    const Face& face = spin.Main().face;
    LockOnly(state, face.CellsOf(spin.Symbol(GroveBamboo)));
    const int pandas = face.Count(spin.Symbol(GrovePanda));
    state.NoOfSpecialSymbolCollected += pandas;
    spin.fields.Set("HasGoldenPanda", pandas > 0);

    if (round.lockWins > 0) HangLanterns(spin, round);
    else CountRespinsAndLanterns(spin, round);
    spin.step.again = round.respins + round.lockWins > 0;
    spin.fields.Set("NumberOfRespin", round.respins);
    spin.fields.Set("NumberOfLockWinSpins", round.lockWins);
    TellLanterns(spin, "CurrentLanternSymbols", round.held);
    spin.fields.Set("LanternSymbolsInfo", JsonValueOf(round.held));

    if (spin.mode.name.empty()) KeepGroveState(spin, round, state);
    else round.free = Create<GroveState>(state);
    if (round.free) spin.fields.Set("FreeGameState", JsonValueOf(*round.free));
    spin.round.memory = JsonValueOf(round);
}

void DescribeNewGrove(Spin& spin) {
    if (spin.kind != Spin::Kind::NewGame) return;
    RegrowSpentBamboo(spin.states);
    spin.FieldAt("StateMap.BGRState").Items() = spin.states.entries;
}

const MachineHooks
    bambooGroveHooks("BambooGrove",
                     {.prepare = PrepareGroveSpin, .show = OpenGrove, .settle = SettleGroveSpin, .describe = DescribeNewGrove});

}

}
