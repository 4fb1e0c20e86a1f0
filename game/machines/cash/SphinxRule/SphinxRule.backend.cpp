#include "backend/slots/Prizes.h"

namespace Com::Velquor::Server::SphinxRule {

namespace {

// In the free game each wild carries coins, or a star for the meter, which opens the pots.
void CollectSphinxWilds(Spin& spin) {
    if (spin.mode.name.empty()) return;
    const auto& settings = spin.machine.plan.settings;
    JsonValue& wilds = spin.fields.Set("TransferSymbolsList", JsonValue::Array());
    const int before = spin.round.memory.IsNull() ? 0 : spin.round.memory.AsInt();
    int points = before;
    for (const Cell cell : spin.Main().face.CellsOf(spin.Symbol("SR_Wild"))) {
        const Prizes::Cash cash =
            Prizes::DrawCash(spin, spin.machine.plan.cash, spin.step.values.IsEmpty() ? JsonValue() : spin.step.values.TakeAt(0));
        const bool isStar = cash.prize == "Star";
        points += isStar;
        spin.Pay(cash.value);
        wilds.Add(JsonValue::Object(
            {{"Col", cell.col}, {"Row", cell.row}, {"Value", cash.value}, {"Type", settings[isStar ? "CashpotItemId" : "CashId"]}}));
    }
    const auto marks = spin.Number<List<int>>("Stars"), pays = spin.Number<List<int>>("PotPays");
    for (int i = 0; i < marks.Count(); ++i)
        if (before < marks[i] && marks[i] <= points) spin.Pay(spin.TimesBet(pays[i]));
    spin.round.memory = points;
    spin.fields.Set("MeterPoints", points);
}

const MachineHooks sphinxRuleHooks("SphinxRule", {.settle = CollectSphinxWilds});

}

}
