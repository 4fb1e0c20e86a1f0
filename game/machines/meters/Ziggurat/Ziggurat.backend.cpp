#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/meters/Ziggurat/ZigguratSlotDataSTO.h"

namespace Com::Velquor::Server::Ziggurat {

namespace {

using Gems = Corvane::Backend::ZigguratGemsState;

// How many gems turn a reel wild. In the base game, the reel then stays wild for the same number of further spins; in a free game, to its
// end.
int GemsOfColumn(const Spin& spin) { return spin.Number("Gems"); }

constexpr std::string_view Tower = "ZG_Bonus", WildTower = "ZG_WildBonus";

// The gems that were collected at this bet, or in this free game.
auto& GemsOf(auto& spin) { return spin.IsInFreeGame() ? spin.template Memory<Gems>() : spin.template State<Gems>(); }

int GemsLanded(const Spin& spin, int col) {
    const Window& window = spin.Main();
    const SymbolNumber gem = spin.Symbol(spin.Setting("CollectionSymbolId"));
    int landed = 0;
    for (int row = 0; row < window.face.Rows(col); ++row) landed += (*window.strips)[col][window.IndexAt({col, row})] == gem;
    return landed;
}

// While a reel is wild, the spins together win at least one bet. `Owed` is how much of that is still missing, and the reel's last wild spin
// must win it.
struct Debt {
    std::int64_t Owed = 0;

    FIELDS(Debt, void, Owed)
};

// Counts for how many more spins each wild reel stays wild. If a reel is wild, the spin may win anything, whatever the step asks for, as
// the reels may be unable to lose or to win little.
void Prepare(Spin& spin) {
    Gems& gems = GemsOf(spin);
    if (gems.Counters.IsEmpty()) gems = *FromJsonValue<Gems>(spin.machine.plan.state.start);
    for (int col = 0; col < spin.mode.rows.Count(); ++col) {
        bool& isWild = gems.Collected[col];
        int& count = gems.Counters[col];
        if (isWild && !spin.IsInFreeGame()) {
            if (count == 1) spin.round.owed = spin.State<Debt>().Owed;
            isWild = count > 0;
            count = std::max(count - 1, 0);
        }
        if (isWild) spin.step.win = {};
    }
}

void RaiseColumns(const Spin& spin, Face& face) {
    if (spin.kind == Spin::Kind::NewGame) return;
    const Gems& gems = GemsOf(spin);
    const SymbolNumber tower = spin.Symbol(Tower), wildTower = spin.Symbol(WildTower);
    const SymbolNumber wild = spin.Symbol(spin.Setting("WildReelSymbolId"));
    for (int col = 0; col < face.Reels(); ++col) {
        if (!gems.Collected[col] && gems.Counters[col] + GemsLanded(spin, col) < GemsOfColumn(spin)) continue;
        for (int row = 0; row < face.Rows(col); ++row) face[{col, row}] = face[{col, row}] == tower ? wildTower : wild;
    }
}

void CollectGems(Spin& spin) {
    Gems& gems = GemsOf(spin);
    const auto columns = [&] { return gems.Collected.Count([](bool isWild) { return isWild; }); };
    const int before = columns();
    const SymbolNumber wild = spin.Symbol(spin.Setting("WildReelSymbolId"));
    for (int col = 0; col < spin.mode.rows.Count(); ++col) {
        const bool isWild = gems.Collected[col] = spin.Main().face.CellsOf(wild).Any([&](Cell cell) { return cell.col == col; });
        gems.Counters[col] = std::min(gems.Counters[col] + GemsLanded(spin, col), GemsOfColumn(spin) - !isWild);
    }
    if (spin.IsInFreeGame()) {
        spin.Record<Corvane::Backend::ZigguratSlotDataSTO>().FreeGameGemsState = gems;
    } else {
        std::int64_t& owed = spin.State<Debt>().Owed;
        if (columns() > before) owed = spin.Bet();
        owed = std::max<std::int64_t>(owed - spin.record.MatchesWins, 0);
    }
}

void NameTowers(Spin& spin) { spin.record.SlotFace = Text::Replace(spin.record.SlotFace, WildTower, Tower); }

const MachineHooks hooks("Ziggurat", {.prepare = Prepare, .show = RaiseColumns, .settle = CollectGems, .describe = NameTowers});

}

}
