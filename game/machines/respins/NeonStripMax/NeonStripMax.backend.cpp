#include "backend/slots/Respins.h"
#include "game/machines/respins/NeonStripMax/NeonStripMaxSlotDataSTO.h"

// The upper rows of the reels are closed at first, and open one by one, from the lowest, as the player collects chips. During respins, the
// chips on the reels count, as they stay there. In a free game, all chips count that have landed since its start.
namespace Com::Velquor::Server::NeonStripMax {

namespace {

using Corvane::Backend::NeonStripMaxSlotDataSTO;

constexpr int LockableRows = NeonStripMaxSlotDataSTO::LockableRows;
constexpr const char* Shutter = "NSM_Shutter";

const std::string& ChipOf(const Spin& spin) { return spin.machine.plan.respins.symbol; }

// The rows that are still closed when the respins hold `heldChips` chips.
List<int> LockedAt(const Spin& spin, int heldChips) {
    const List<int> needed = spin.NumbersIn("RespinExtTrigger");
    List<int> locked;
    for (int row = 0; row < LockableRows; ++row)
        if (heldChips < needed[row]) locked.Add(row);
    return locked;
}

// Lets chips land only in open rows.
void AimRespin(Spin& spin) {
    const List<int> locked = LockedAt(spin, spin.round.held.Count());
    Respins::Open(spin, Respins::FreePlaces(spin).Where([&](const HeldSymbol& place) { return !locked.Contains(place.row); }));
}

// In the free game, the upper rows open one by one as chips land. Stores in the step's `own` what `CloseShutters` needs for that: how many
// chips have landed so far, and how many open each row.
void PrepareStrip(Spin& spin) {
    if (spin.kind == Spin::Kind::Respin) return AimRespin(spin);
    if (spin.IsInBaseGame()) return;
    List<int> numbers = spin.NumbersIn("FGExtTrigger");
    numbers.Insert(0, spin.Memory<int>());
    spin.step.own = JsonValueOf(numbers);
}

// Puts shutters over the closed rows. The chips in a row that opens count at once, and may open the next one.
void CloseShutters(const Spin& spin, Face& face) {
    const SymbolNumber chip = spin.Symbol(ChipOf(spin)), shutter = spin.Symbol(Shutter);
    const auto chipsIn = [&](int row) {
        int chips = 0;
        for (int col = 0; col < face.Reels(); ++col) chips += face[{col, row}] == chip;
        return chips;
    };
    const List<JsonValue>* numbers = spin.IsInBaseGame() || spin.kind == Spin::Kind::NewGame ? nullptr : &spin.step.own.Items();
    int chips = numbers ? (*numbers)[0].AsInt() : 0, row = LockableRows - 1;
    for (int open = LockableRows; numbers && open < face.Rows(0); ++open) chips += chipsIn(open);
    while (numbers && row >= 0 && chips >= (*numbers)[row + 1].AsInt()) chips += chipsIn(row--);
    for (; row >= 0; --row)
        for (int col = 0; col < face.Reels(); ++col) face[{col, row}] = shutter;
}

void SettleStrip(Spin& spin) {
    auto& record = spin.Record<NeonStripMaxSlotDataSTO>();
    if (spin.kind == Spin::Kind::Respin) record.LockedRows = LockedAt(spin, spin.round.held.Count());
    if (spin.IsInBaseGame()) return;
    const Face& face = spin.Main().face;
    record.LockedRows.Clear();
    for (int row = 0; row < LockableRows; ++row)
        if (face[{0, row}] == spin.Symbol(Shutter)) record.LockedRows.Add(row);
    record.NumOfChips = spin.Memory<int>() += face.Count(spin.Symbol(ChipOf(spin)));
}

const MachineHooks hooks("NeonStripMax", {.prepare = PrepareStrip, .show = CloseShutters, .settle = SettleStrip});

}

}
