/*
 * Lists the jackpot's lines in the reply when a spin is described, by checking each pay line in
 * each window. It pays nothing itself, but copies the amount that the record already holds.
 */
#include "backend/slots/Spin.h"
#include "game/machines/classic/GlintTowerMax/GlintTowerRecords.h"

namespace Com::Velquor::Server::GlintTowerMax {
namespace {

// Writes into the record which lines have won the jackpot: those full of the symbol that the step's `own` names.
void ListJackpotLines(Spin& spin) {
    if (spin.step.jackpot.empty()) return;
    const std::string id = spin.step.own.AsText();
    auto& wins = spin.Record<Corvane::Backend::GlintTowerSlotDataSTO>().ProgressivesPayResultInfoList;
    for (int window = 0; window < spin.windows.Count(); ++window)
        for (const Rules::PayLine& line : spin.evaluator.Rules().lines) {
            List<std::string> ids;
            for (int col = 0; col < line.rows.Count(); ++col) ids.Add(spin.IdOf(spin.windows[window].face[{col, line.rows[col]}]));
            // One other symbol anywhere on the line rules it out. The window's index becomes
            // `BetIndex`, so a line in the first window is listed with 0.
            if (ids.All([&](const std::string& shown) { return shown == id; }))
                wins.Add({window, ids, line.id, spin.record.ProgressiveVoId, ValueOf<Corvane::JackpotTypeEnum>(spin.step.jackpot),
                          spin.record.ProgressivesWins});
        }
}

const MachineHooks hooks("GlintTowerMax", {.describe = ListJackpotLines});

}
}
