#include "game/machines/kit/stops/StopPicks.backend.h"
#include "game/machines/respins/twin/TwinGridRecords.h"

namespace Com::Velquor::Server {

namespace {

constexpr int StopFactor = 2;

void TakeStops(Spin& spin) {
    StopPicks::Take(spin, spin.NumbersIn(spin.IsInFreeGame() ? "FGRespinStopsCount" : "BGRespinStopsCount").First());
}

// Lets symbols pay more on the cells that the player has picked before the respins (`StopPicks`). After the last respin, multiplies all
// held symbols if he has bought the respins with a multiplier. If the lower grid is full, or both grids are, he wins the jackpot for that.
void SettleRespins(Spin& spin) {
    auto& record = spin.Record<Corvane::Backend::TwinGridSlotDataSTO>();
    const auto [main, second] = StopPicks::Settle(spin, StopFactor);
    record.RespinStops = main;
    record.AdditionalRespinStops = second;
    RoundState& round = spin.round;
    if (spin.kind != Spin::Kind::Respin || round.respinsLeft > 0) return;
    for (HeldSymbol& symbol : round.held) symbol.multiplier *= std::max(int(record.HyperBonusMultiplier), 1);

    const int lowerCells = spin.Main().face.Cells().Count(), held = round.held.Count();
    const int heldBelow = round.held.Count([](const HeldSymbol& symbol) { return symbol.grid == 0; });
    if (heldBelow < lowerCells) return;
    const int full = held > lowerCells && spin.windows[1].face.Cells().Count() == held - lowerCells ? 2 : 1;
    for (const auto& [jackpot, grids] : spin.Number<Dictionary<std::string, int>>("FullGrids"))
        if (grids == full) spin.WinJackpot(jackpot);
}

const MachineHooks hooks("twinGrid", {.prepare = TakeStops, .settle = SettleRespins});

}

}
