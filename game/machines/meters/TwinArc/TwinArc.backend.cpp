#include "backend/slots/Prizes.h"
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::TwinArc {

namespace {

// In view the thief turns the pots, and himself, into wilds. They are counted as such; the reels go on showing the pots.
void TurnStolenPotsWild(const Spin& spin, Face& face) {
    if (!spin.mode.name.empty()) return;
    const SymbolNumber pot = spin.Symbol("TA_Pot"), thief = spin.Symbol("TA_Leprechaun"), wild = spin.Symbol("TA_Wild");
    if (face.Count(thief) == 0 || face.Count(pot) == 0) return;
    for (const Cell cell : face.Cells())
        if (face[cell] == pot || face[cell] == thief) face[cell] = wild;
}

SymbolNumber OnStrip(const Spin& spin, Cell cell) { return (*spin.Main().strips)[cell.col][spin.Main().IndexAt(cell)]; }

std::string FaceOnStrips(const Spin& spin) {
    std::string text;
    for (const Cell cell : spin.Main().face.Cells()) {
        if (cell != Cell()) text += cell.row == 0 ? '&' : '~';
        text += spin.IdOf(OnStrip(spin, cell));
    }
    return text;
}

void PayPots(Spin& spin, const List<Cell>& pots) {
    if (pots.Count() < spin.Number("Pots")) return;
    JsonValue& paid = spin.fields.Set("TransferSymbolsInfo", JsonValue::Array());
    for (const Cell cell : pots) {
        const std::int64_t value = Prizes::DrawCash(spin, spin.machine.plan.cash).value;
        paid.Add(JsonValue::Object(
            {{"Id", "TA_Pot"}, {"Col", cell.col}, {"Row", cell.row}, {"ResultIndex", spin.Main().IndexAt(cell)}, {"Value", value}}));
        spin.Pay(value);
    }
}

void FillRainbow(Spin& spin, int stolenPots) {
    JsonValue& state = spin.State();
    const int progress = state["Progress"].AsInt() + stolenPots;
    const bool isFull = progress >= spin.NumbersIn("MeterMax").First();
    if (isFull) spin.step.free = spin.Number("RainbowSpins");
    state.Set("Progress", isFull ? 0 : progress);
}

void SettleTwinArc(Spin& spin) {
    if (!spin.mode.name.empty()) return;
    const Face& face = spin.Main().face;
    const List<Cell> stolen = face.CellsOf(spin.Symbol("TA_Wild"));
    if (stolen.IsEmpty()) return PayPots(spin, face.CellsOf(spin.Symbol("TA_Pot")));
    spin.fields.Set("SlotFace", FaceOnStrips(spin));
    spin.fields.Set("WildsLocations", Rules::CellText::Write(stolen, Rules::CellText::HeldCells));
    FillRainbow(spin, stolen.Count([&](Cell cell) { return OnStrip(spin, cell) == spin.Symbol("TA_Pot"); }));
}

const MachineHooks twinArcHooks("TwinArc", {.show = TurnStolenPotsWild, .settle = SettleTwinArc});

}

}
