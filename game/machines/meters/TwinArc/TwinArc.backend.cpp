/*
 * Decides on the server what pots and leprechaun bring in a base game spin. TurnStolenPotsWild
 * writes wilds into the face, and Settle then takes the wilds it finds there as the sign of a
 * theft, which fills the rainbow; without them, the pots may pay. Both hooks leave free spins
 * alone.
 */
#include "backend/slots/Prizes.h"
#include "game/machines/meters/TwinArc/TwinArcSlotDataSTO.h"

namespace Com::Velquor::Server::TwinArc {

namespace {

using Corvane::Backend::TwinArcSlotDataSTO;
using Corvane::Backend::TwinArcTransferSymbolsInfo;

// If the reels show the leprechaun, it steals all pots: leprechaun and pots then count as wilds. The client draws them as they are on the
// strips, and shows with an animation how they become wilds.
void TurnStolenPotsWild(const Spin& spin, Face& face) {
    if (spin.IsInFreeGame()) return;
    const SymbolNumber pot = spin.Symbol("TA_Pot"), thief = spin.Symbol("TA_Leprechaun"), wild = spin.Symbol("TA_Wild");
    if (face.Count(thief) == 0 || face.Count(pot) == 0) return;
    for (const Cell cell : face.Cells())
        if (face[cell] == pot || face[cell] == thief) face[cell] = wild;
}

SymbolNumber OnStrip(const Spin& spin, Cell cell) { return (*spin.Main().strips)[cell.col][spin.Main().IndexAt(cell)]; }

// Writes the symbols from the strips, since the face already holds wilds in the place of stolen
// pots. '&' starts a further reel and '~' a lower row, as in "A~B~C&D~E~F".
std::string FaceOnStrips(const Spin& spin) {
    std::string text;
    for (const Cell cell : spin.Main().face.Cells()) {
        if (cell != Cell()) text += cell.row == 0 ? '&' : '~';
        text += spin.IdOf(OnStrip(spin, cell));
    }
    return text;
}

void PayPots(Spin& spin, const List<Cell>& pots) {
    // Too few pots pay nothing and leave no record.
    if (pots.Count() < spin.Number("Pots")) return;
    auto& paid = spin.Record<TwinArcSlotDataSTO>().TransferSymbolsInfo;
    for (const Cell cell : pots) {
        const std::int64_t value = Prizes::DrawCash(spin, spin.machine.plan.cash).value;
        paid.Add(
            Create<TwinArcTransferSymbolsInfo>(TwinArcTransferSymbolsInfo{"TA_Pot", cell.col, cell.row, spin.Main().IndexAt(cell), value}));
        spin.Pay(value);
    }
}

void FillRainbow(Spin& spin, int stolenPots) {
    int& progress = spin.State<Corvane::Backend::TwinArcStateEntry>().Progress;
    progress += stolenPots;
    // What exceeds the maximum is dropped: at a maximum of 50, 48 and 4 more pots win the spins
    // and leave 0, not 2.
    if (progress < spin.NumbersIn("MeterMax").First()) return;
    spin.step.free = spin.Number("RainbowSpins");
    progress = 0;
}

void Settle(Spin& spin) {
    if (spin.IsInFreeGame()) return;
    const Face& face = spin.Main().face;
    const List<Cell> stolen = face.CellsOf(spin.Symbol("TA_Wild"));
    if (stolen.IsEmpty()) return PayPots(spin, face.CellsOf(spin.Symbol("TA_Pot")));
    auto& record = spin.Record<TwinArcSlotDataSTO>();
    record.SlotFace = FaceOnStrips(spin);
    record.WildsLocations = Rules::CellText::Write(stolen, Rules::CellText::HeldCells);
    // The stolen cells include the leprechaun's own, so the strips are asked which were pots: he
    // and three pots add 3.
    FillRainbow(spin, stolen.Count([&](Cell cell) { return OnStrip(spin, cell) == spin.Symbol("TA_Pot"); }));
}

const MachineHooks hooks("TwinArc", {.show = TurnStolenPotsWild, .settle = Settle});

}

}
