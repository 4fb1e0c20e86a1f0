#include "backend/slots/Prizes.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSlotDataSTO.h"

namespace Com::Velquor::Server::BambooGrove {

namespace {

namespace CellText = Rules::CellText;
using Corvane::Backend::BambooGroveSlotDataSTO;
using GroveState = Corvane::Backend::BambooGroveReelExpansionStateEntry;
using Lantern = Corvane::Backend::BambooGroveLanternSymbolInfo;
using Lanterns = List<Ptr<Lantern>>;

constexpr const char *Bamboo = "BGR_Bamboo", *GoldPanda = "BGR_GoldPanda", *Lamp = "BGR_Lantern";
constexpr const char *GreenWild = "BGR_Green", *GoldWild = "BGR_Gold";

struct GroveRound {
    // How many spins are left: `respins` of those that green wilds have won, and `lockWins` of those that lanterns have won. During the
    // latter, the lanterns stay on the reels.
    int respins = 0, lockWins = 0;
    bool hasRespun = false;
    Lanterns held;
    Ptr<GroveState> free; // which cells bamboo covers in the free game

    FIELDS(GroveRound, void, respins, lockWins, hasRespun, held, free)
};

// Which cells bamboo still covers at one bet. If `IsSpent`, the next paid spin covers all of them again.
struct GroveBet : GroveState {
    bool IsSpent = false;

    FIELDS(GroveBet, GroveState, IsSpent)
};

GroveState& StateOf(Spin& spin) {
    if (spin.IsInBaseGame()) return spin.State<GroveBet>();
    return *spin.Memory<GroveRound>().free;
}

void LockOnly(GroveState& state, const List<Cell>& cells) {
    for (auto& info : state.BGRExpansionInfo) info.IsLocked = cells.Contains(CellText::Read(info.Location).First());
}

List<Cell> PlacesOf(const Lanterns& lanterns) {
    return lanterns.Select([](const auto& lantern) { return Cell{lantern->Col, lantern->Row}; });
}
std::string CellsOf(const Lanterns& lanterns) { return CellText::Write(PlacesOf(lanterns), CellText::HeldCells); }

void RegrowSpentBamboo(Spin& spin) {
    for (GroveBet* bet : spin.States<GroveBet>()) {
        if (!std::exchange(bet->IsSpent, false)) continue;
        bet->BGRExpansionInfo = GroveState().BGRExpansionInfo;
    }
}

// Sets what this spin may land and win. Bamboo covers some cells until wilds open them. The fewer it covers, the more a free spin wins.
void Prepare(Spin& spin) {
    if (spin.cost > 0) RegrowSpentBamboo(spin);
    const GroveRound& round = spin.Memory<GroveRound>();
    const GroveState& state = StateOf(spin);
    const List<Cell> locked = state.LockedCells();
    Step& step = spin.step;
    step.show.Set(Bamboo, CellText::Write(locked));
    if (round.lockWins > 0) {
        step.reelSet = "BambooGroveLockWinSet";
        step.win = false;
        const JsonValue wilds = step.see.Get(GoldWild, JsonValue::Array({0, 2}));
        step.see.Clear();
        step.see.Set(GoldWild, wilds);
        step.see.Set(Lamp, 0);
        step.show.Set(Lamp, CellText::Write(PlacesOf(round.held)));
    } else if (round.respins > 0) {
        if (!locked.IsEmpty() && !step.see.Contains(GreenWild)) step.see.Set(GreenWild, JsonValue::Array({1, 2}));
    } else if (spin.IsInFreeGame() && step.win.IsArray()) {
        const double luck = 1.4 - 0.6 * locked.Count() / state.BGRExpansionInfo.Count();
        step.win = JsonValue::Array({step.win[0].AsDouble() * luck, step.win[1].AsDouble() * luck});
    }
}

// On each reel with a wild, uncovers the lowest cell that bamboo covers. Also puts the symbols behind the lanterns on the face, as the
// player sees them in the end, and they must not win then. If a golden wild is behind a lantern, the lantern stays, for which the backend
// rejects the face.
void OpenGrove(const Spin& spin, Face& face) {
    const Window& window = spin.Main();
    const SymbolNumber bamboo = spin.Symbol(Bamboo), lamp = spin.Symbol(Lamp), gold = spin.Symbol(GoldWild);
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

Ptr<Lantern> LightLantern(const Spin& spin, Cell cell) {
    const std::int64_t value = Prizes::DrawCash(spin, spin.machine.plan.cash).value;
    return Create<Lantern>(Lantern{cell.col, cell.row, value, spin.Main().IndexAt(cell)});
}

// Adds new lanterns, whose value is also added to the lanterns beside them. A step's `own` says how many come.
void HangLanterns(Spin& spin, GroveRound& round) {
    Face& face = spin.Main().face;
    const List<Cell> taken = PlacesOf(round.held);
    List<Cell> free = face.Cells().Where(
        [&](Cell cell) { return !taken.Contains(cell) && face[cell] != spin.Symbol(Bamboo) && face[cell] != spin.Symbol(GoldWild); });
    const int count = spin.step.own.IsNull() ? spin.random.Pick(List<int>{0, 1, 1, 2, 2, 3}) : spin.step.own.AsInt();
    round.lockWins = count < free.Count() ? round.lockWins - 1 : 0;
    spin.random.Shuffle(free);
    free.Resize(std::min(count, free.Count()));

    const Lanterns fresh = free.Select([&](Cell cell) { return LightLantern(spin, cell); });
    Lanterns grown;
    for (const auto& lantern : round.held) {
        const std::int64_t before = lantern->Value;
        for (const auto& other : fresh)
            if (std::abs(other->Col - lantern->Col) + std::abs(other->Row - lantern->Row) == 1) lantern->Value += other->Value;
        if (lantern->Value > before) grown.Add(lantern);
    }
    round.held.AddRange(fresh);
    auto& record = spin.Record<BambooGroveSlotDataSTO>();
    record.IsLockWin = true;
    record.NewLanternSymbols = CellsOf(fresh);
    record.AdjacentLanterns = CellsOf(grown);
    for (const auto& lantern : round.held)
        if (round.lockWins > 0) face[{lantern->Col, lantern->Row}] = spin.Symbol(Lamp);
        else spin.Pay(lantern->Value);
}

void CountRespinsAndLanterns(Spin& spin, GroveRound& round) {
    const Face& face = spin.Main().face;
    const bool isRespin = round.respins > 0;
    if (isRespin) --round.respins;
    else if (spin.IsInBaseGame() && face.Count(spin.Symbol(GreenWild)) >= spin.Number("Wilds")) round.respins = spin.Number("Respins");
    round.hasRespun |= isRespin;
    auto& record = spin.Record<BambooGroveSlotDataSTO>();
    record.IsRespin = isRespin;

    round.held = face.CellsOf(spin.Symbol(Lamp)).Select([&](Cell cell) { return LightLantern(spin, cell); });
    if (round.respins > 0 || round.held.Count() < spin.Number("Lanterns")) return;
    round.lockWins = spin.Number("LanternSpins");
    record.NewLanternSymbols = CellsOf(round.held);
}

// Bamboo covers some cells of the reels. Each golden panda that the player has collected frees a cell of a random reel: the lowest one that
// is still covered.
void SpendGoldenPandas(Spin& spin, GroveState& state) {
    List<Cell> locked = state.LockedCells(), opened;
    for (; state.NoOfSpecialSymbolCollected > 0 && !locked.IsEmpty(); --state.NoOfSpecialSymbolCollected) {
        const int col = spin.random.Pick(locked).col;
        int lowest = locked.Count() - 1;
        while (locked[lowest].col != col) --lowest;
        opened.Add(locked.TakeAt(lowest));
    }
    LockOnly(state, locked);
    spin.Record<BambooGroveSlotDataSTO>().RandomUnlockPositionStr = CellText::Write(opened, CellText::HeldCells);
}

// After respins, or when a free game starts, notes that bamboo covers all cells again in the next paid spin. The free game begins with the
// cells that are covered now.
void SpendBamboo(Spin& spin, GroveRound& round) {
    auto& bet = spin.State<GroveBet>();
    const bool startsFreeGame = !spin.step.again && spin.round.freeSpinsDue + spin.step.free > 0;
    if (startsFreeGame) {
        round.free = Create<GroveState>(bet);
        SpendGoldenPandas(spin, *round.free);
        bet.NoOfSpecialSymbolCollected = round.free->NoOfSpecialSymbolCollected;
    }
    bet.IsSpent = startsFreeGame || (round.hasRespun && !spin.step.again);
    spin.Record<BambooGroveSlotDataSTO>().ShouldResetState = bet.IsSpent;
}

void Settle(Spin& spin) {
    if (spin.kind != Spin::Kind::Ordinary) return;
    GroveRound& round = spin.Memory<GroveRound>();
    GroveState& state = StateOf(spin);
    auto& record = spin.Record<BambooGroveSlotDataSTO>();
    const Face& face = spin.Main().face;
    LockOnly(state, face.CellsOf(spin.Symbol(Bamboo)));
    const int pandas = face.Count(spin.Symbol(GoldPanda));
    state.NoOfSpecialSymbolCollected += pandas;
    record.HasGoldenPanda = pandas > 0;

    if (round.lockWins > 0) HangLanterns(spin, round);
    else CountRespinsAndLanterns(spin, round);
    spin.step.again = round.respins + round.lockWins > 0;
    record.NumberOfRespin = round.respins;
    record.NumberOfLockWinSpins = round.lockWins;
    record.CurrentLanternSymbols = CellsOf(round.held);
    record.LanternSymbolsInfo = round.held;

    if (spin.IsInBaseGame()) SpendBamboo(spin, round);
    record.FreeGameState = round.free;
}

void DescribeNewGrove(Spin& spin) {
    if (spin.kind != Spin::Kind::NewGame) return;
    RegrowSpentBamboo(spin);
    spin.TellStates();
}

const MachineHooks hooks("BambooGrove", {.prepare = Prepare, .show = OpenGrove, .settle = Settle, .describe = DescribeNewGrove});

}

}
