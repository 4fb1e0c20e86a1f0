#include "backend/slots/Prizes.h"
#include "game/machines/cash/SphinxRule/SphinxRuleSlotDataSTO.h"

namespace Com::Velquor::Server::SphinxRule {

namespace {

using Corvane::Backend::SphinxRuleSlotDataSTO;
using Corvane::Backend::SphinxRuleTransferSymbol;

// In the free game each wild pays coins or adds a star to the meter. At certain numbers of stars, a pot opens and pays.
void CollectWilds(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    auto& record = spin.Record<SphinxRuleSlotDataSTO>();
    int& stars = spin.Memory<int>();
    const auto marks = spin.Number<List<int>>("Stars"), pays = spin.Number<List<int>>("PotPays");
    const int before = stars;
    for (const Cell cell : spin.Main().face.CellsOf(spin.Symbol("SR_Wild"))) {
        Prizes::Cash cash =
            Prizes::DrawCash(spin, spin.machine.plan.cash, spin.step.values.IsEmpty() ? JsonValue() : spin.step.values.TakeAt(0));
        // Stars only help to open pots. Once all pots are open, draws another prize in place of a star.
        while (cash.prize == "Star" && stars >= marks.Last()) cash = Prizes::DrawCash(spin, spin.machine.plan.cash);
        const bool isStar = cash.prize == "Star";
        stars += isStar;
        spin.Pay(cash.value);
        record.TransferSymbolsList.Add(Create<SphinxRuleTransferSymbol>(
            SphinxRuleTransferSymbol{cell.row, cell.col, cash.value, spin.Setting(isStar ? "CashpotItemId" : "CashId")}));
    }
    for (int i = 0; i < marks.Count(); ++i)
        if (before < marks[i] && marks[i] <= stars) spin.Pay(spin.TimesBet(pays[i]));
    record.MeterPoints = stars;
}

const MachineHooks hooks("SphinxRule", {.settle = CollectWilds});

}

}
