#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/machines/meters/WyrmHoard/WyrmHoardSlotDataSTO.h"

namespace Com::Velquor::Server::WyrmHoard {

namespace {

using Corvane::Backend::WyrmHoardSlotDataSTO;
using Corvane::Backend::WyrmHoardVineStateEntry;
using Vines = List<Corvane::Backend::WyrmHoardVineStateInfo>;
using HitPoints = List<int>; // how many hits the guard of each jackpot can still take in this free game

constexpr int VineRows = 4;

Vines FreshVines(const Spin& spin) {
    Vines vines;
    for (const int reel : spin.NumbersIn("LockedReelsStr"))
        for (int row = 0; row < VineRows; ++row) vines.Add({Format("{0}@{1}", reel, row), true});
    return vines;
}

// Each dragon that lands on a vine burns it, or all vines on the reel if the step's `own` is "reel". When no vine is left, the player wins
// free spins, and all vines grow back.
void BurnVines(Spin& spin) {
    Vines& vines = spin.State<WyrmHoardVineStateEntry>().WHVineInfoList;
    if (vines.IsEmpty()) vines = FreshVines(spin);
    const List<Cell> dragons = spin.Main().face.CellsOf(spin.Symbol(spin.Setting("WildSymbolId")));
    const bool burnsReel = spin.step.own == "reel";
    List<std::string> burned;
    bool isLeft = false;
    for (auto& [place, isLocked] : vines) {
        if (!isLocked) continue;
        const Cell cell = Rules::CellText::Read(place).First();
        const bool burns = dragons.Any([&](Cell dragon) { return dragon.col == cell.col && (burnsReel || dragon.row == cell.row); });
        if (burns) {
            isLocked = false;
            burned.Add(place);
        } else {
            isLeft = true;
        }
    }
    spin.Record<WyrmHoardSlotDataSTO>().UnlockedVineLocs = Text::Join(burned, ",");
    if (isLeft) return;
    spin.step.free += spin.Number("LastVineSpins");
    vines = FreshVines(spin);
}

void StrikeGuards(Spin& spin) {
    auto& record = spin.Record<WyrmHoardSlotDataSTO>();
    const List<std::string> jackpots = spin.Number<Dictionary<std::string, int>>("HitPoints").Keys();
    List<std::string> won, standing;
    for (const auto& [weapon, row] : spin.Rows<Corvane::WyrmHoardDamageSymbolsVO>()) {
        const int guard = Parse::Int(row->AffectedJPIndex).value();
        int& points = spin.Memory<HitPoints>()[guard];
        const int before = points, after = points = std::max(before - spin.Main().face.Count(spin.Symbol(weapon)), 0);
        standing.Add(Format("{0}:{1}", jackpots[guard], after));
        record.IsDamage |= after < before;
        if (before == 0 || after > 0) continue;
        won.Add(jackpots[guard]);
        spin.WinJackpot(jackpots[guard]);
    }
    record.JPWon = Text::Join(won, ",");
    record.CurrentSpinJPInfo = Text::Join(standing, ",");
}

void Settle(Spin& spin) {
    if (spin.IsInBaseGame()) {
        BurnVines(spin);
        spin.Memory<HitPoints>() = spin.NumbersIn("JPBaseHitPointsStr");
    } else {
        StrikeGuards(spin);
        spin.step.extraFree += spin.Main().face.Count(spin.Symbol("WH_Armor"));
    }
    spin.Record<WyrmHoardSlotDataSTO>().JPHitPoints = spin.Memory<HitPoints>();
}

const MachineHooks hooks("WyrmHoard", {.settle = Settle});

}

}
