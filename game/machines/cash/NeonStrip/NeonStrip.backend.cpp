#include "backend/slots/Prizes.h"
#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::NeonStrip {

namespace {

void CountNeonChips(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    if (spin.mode.name.empty()) return;
    JsonValue& transfers = spin.fields.Set("TransferSymbolsInfo", JsonValue::Array());
    const Face& face = spin.Main().face;
    for (const Cell cell : face.Cells())
        if (spin.evaluator.Symbol(face[cell]).multiplier > 1) transfers.Add(Forms::Transfer(spin, cell));
    const Forms::Tally tally = Forms::Count(spin, face.Count(spin.Symbol("NES_Chip")));
    spin.fields.Set("NumberOfChips", tally.after);
    for (const auto& [jackpot, mark] : spin.Number<Dictionary<std::string, int>>("Chips"))
        if (tally.Passes(mark)) spin.WinJackpot(jackpot);
}

const MachineHooks neonStripHooks("NeonStrip", {.prepare = Prizes::SellMultiplier, .settle = CountNeonChips});

}

}
