#include "backend/slots/Prizes.h"
#include "engine/core/text/Format.h"
#include "game/machines/cash/StormCoffer/StormCofferSlotDataSTO.h"

namespace Com::Velquor::Server::StormCoffer {

namespace {

using namespace Corvane::Backend;

// Counts the spins at this bet since each of the two levels of the free game was last won. The longer the player has waited for a level,
// the more free spins it gives him.
void CountTowardsLevels(Spin& spin) {
    const auto setting = [&](const char* name, int level) { return spin.NumbersIn(Format("{0}Lvl{1}", name, level))[0]; };
    const int won = spin.step.free == 0 ? 0 : spin.Record<StormCofferSlotDataSTO>().IsLvl2FGTriggered ? 2 : 1;
    auto& state = spin.State<StormCofferStateEntry>();
    for (const auto& [level, spins] : {std::pair{1, &state.SpinsSinceLastFGLvl1}, {2, &state.SpinsSinceLastFGLvl2}}) {
        ++*spins;
        if (level != won) continue;
        const StormCofferLevel rule{setting("InitFreeSpins", level), setting("MaxInitFreeSpins", level),
                                    setting("SpinsPerFSIncrement", level)};
        if (spin.step.own.IsNull()) spin.step.free = rule.FreeSpins(*spins);
        *spins = 0;
    }
}

// Coffers are symbols with coins in them. All coffers pay if every reel from CASH_REWARD_INIT_REEL_INDEX on shows a coffer or a wild. In a
// free game of the higher level, they pay several times as much: the multiplier is picked at random from the setting CashMultipliersStr.
void SettleCoffers(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) return;
    const Face& face = spin.Main().face;
    const SymbolNumber coffer = spin.Symbol(spin.machine.plan.cash.symbol), wild = spin.Symbol("STC_Wild");
    const List<Cell> cells = face.CellsOf(coffer);
    int reelsOpen = 0;
    for (int col = CASH_REWARD_INIT_REEL_INDEX; col < face.Reels(); ++col, ++reelsOpen)
        if (!face.Cells().Any([&](Cell cell) { return cell.col == col && (face[cell] == coffer || face[cell] == wild); })) break;
    const int lastReels = face.Reels() - CASH_REWARD_INIT_REEL_INDEX;
    const bool isPaid = reelsOpen == lastReels && !cells.IsEmpty();

    auto& record = spin.Record<StormCofferSlotDataSTO>();
    for (const Cell cell : cells) {
        const JsonValue wanted = spin.step.values.IsEmpty() ? JsonValue() : spin.step.values.TakeAt(0);
        const std::int64_t value = Prizes::DrawCash(spin, spin.machine.plan.cash, wanted).value;
        record.CashRewardInfoList.Add(Create<StormCofferCashRewardInfo>(StormCofferCashRewardInfo{cell.col, cell.row, value, isPaid}));
    }
    record.IsCashRewardMatch = reelsOpen >= lastReels - 1 && !cells.IsEmpty();
    if (isPaid && spin.IsInFreeGame() && record.IsLvl2FGTriggered && record.CashMultiplier == 0)
        record.CashMultiplier = spin.random.Pick(spin.NumbersIn("CashMultipliersStr"));
    spin.Pay(record.GetTotalCashRewards());
    if (spin.IsInBaseGame()) CountTowardsLevels(spin);
}

const MachineHooks hooks("StormCoffer", {.settle = SettleCoffers});

}

}
