#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/respins/BigTopRing/BigTopRingSlotDataSTO.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Server::BigTopRing {

namespace {

namespace CellText = Rules::CellText;
using Corvane::Backend::BigTopRingSlotDataSTO;

constexpr int FewestBlasts = 3, FirstCannonReel = 3;

// Picks random cells for the cannon, which lands on one of the last reels, and for its shots, which turn symbols wild. At most one shot
// hits each of the other reels, as with more wilds the spin might always win more than its step asks for.
void AimCannon(Spin& spin) {
    if (spin.step.own != "cannon") return;
    const auto cellOf = [&](int col) { return Cell{col, spin.random.Index(spin.mode.rows[col])}; };
    const List<Cell> cannon{cellOf(spin.random.Range(FirstCannonReel, spin.mode.rows.Count() - 1))};
    List<Cell> cells;
    for (int col = 0; col < spin.mode.rows.Count(); ++col)
        if (col != cannon[0].col) cells.Add(cellOf(col));
    spin.random.Shuffle(cells);
    cells.Resize(spin.random.Range(FewestBlasts, cells.Count()));
    spin.step.see.Set("BTR_Cannon", CellText::Write(cannon));
    auto& record = spin.Record<BigTopRingSlotDataSTO>();
    record.IsCannonFire = true;
    record.CannonFirePosition = Format("{0}@{1}", cannon[0].col, cannon[0].row);
    record.CannonBlastMap = CellText::Write(cells, CellText::HeldCells);
}

// Puts the strips' own symbols back on the reels. Symbols that jump through the hoop count as wilds, but the player sees them unchanged.
void UnmaskHoopSymbols(Spin& spin) {
    if (spin.Record<BigTopRingSlotDataSTO>().HoopSymbolId.empty()) return;
    Window& main = spin.Main();
    for (const Cell cell : main.face.Cells()) main.face[cell] = (*main.strips)[cell.col][main.IndexAt(cell)];
}

const MachineHooks hooks("BigTopRing", {.prepare = AimCannon, .settle = UnmaskHoopSymbols});

}

}
