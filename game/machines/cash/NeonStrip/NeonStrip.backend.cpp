/*
 * Settles the chip collection of the free game: lists the symbols with a multiplier for the
 * client, counts the chips and awards the jackpots whose marks the count passes.
 */
#include "game/machines/cash/NeonStrip/NeonStripSlotDataSTO.h"
#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::NeonStrip {

namespace {

using Corvane::Backend::NeonStripSlotDataSTO;

void CountChips(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    const Face& face = spin.Main().face;
    auto& record = spin.Record<NeonStripSlotDataSTO>();
    for (const Cell cell : face.Cells())
        if (spin.evaluator.Symbol(face[cell]).multiplier > 1) record.TransferSymbolsInfo.Add(Forms::Transfer(spin, cell));
    const Forms::Tally tally = Forms::Count(spin, face.Count(spin.Symbol("NES_Chip")));
    record.NumberOfChips = tally.after;
    // Each jackpot is checked on its own, so one spin can win several.
    for (const auto& [jackpot, mark] : spin.Number<Dictionary<std::string, int>>("Chips"))
        if (tally.Passes(mark)) spin.WinJackpot(jackpot);
}

const MachineHooks hooks("NeonStrip", {.settle = CountChips});

}

}
