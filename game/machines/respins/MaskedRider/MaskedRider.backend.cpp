/*
 * Draws the multiplier frames when a spin starts respins, keeps them in the spin's memory, and
 * after the last respin puts their factors on the held coins and pays the two bonuses. The hook
 * runs Settle for ordinary spins too, which leave at once if they start no respins.
 */
#include "game/machines/respins/MaskedRider/MaskedRiderSlotDataSTO.h"
#include "game/machines/respins/blanks/BlankCells.backend.h"

namespace Com::Velquor::Server::MaskedRider {

namespace {

using Corvane::Backend::MaskedRiderSlotDataSTO;
using Frame = Corvane::Backend::MaskedRiderRespinMultiplierInfo;
using Frames = List<Ptr<Frame>>;

constexpr int MostFrames = 3;

Frames DrawFrames(Spin& spin) {
    List<Cell> cells = spin.Main().face.Cells();
    spin.random.Shuffle(cells);
    // The shuffle comes first, so the cells kept are random and distinct, and no cell gets two
    // frames. An index from 0 to 2 gives one to three frames.
    cells.Resize(1 + spin.random.Index(MostFrames));
    return cells.Select([&](Cell cell) { return Create<Frame>(Frame{cell.col, cell.row, spin.random.Pick(List<int>{2, 2, 2, 3, 3, 5})}); });
}

// Each frame multiplies the coin that the respins hold in its cell. Frames appear in random cells when respins start, unless the step's
// `own` lists them, and stay until the last respin.
void Settle(Spin& spin) {
    RoundState& round = spin.round;
    const bool isRespin = spin.kind == Spin::Kind::Respin;
    if (!isRespin && spin.step.respins == 0) return;
    // This must be a reference, so that frames set at the start are still there in later respins.
    Frames& frames = spin.Memory<Frames>();
    if (!isRespin && spin.step.own.IsNull()) frames = DrawFrames(spin);
    else if (!isRespin) ReadContent(spin.step.own, frames);
    auto& record = spin.Record<MaskedRiderSlotDataSTO>();
    record.RespinMultiplierInfoList = frames;
    if (!isRespin || round.respinsLeft > 0) return;

    // A coin without a frame gets the factor 1.
    for (HeldSymbol& coin : round.held) coin.multiplier = record.GetRespinMultiplier(coin.col, coin.row);
    record.IsMiniBonusAwarded = round.held.Count() >= spin.Number("MiniCoins");
    record.IsMajorBonusAwarded = round.held.Count() == spin.Main().face.Cells().Count();
    if (record.IsMiniBonusAwarded) spin.Pay(spin.TimesBet(record.MiniMultiplier), "Mini");
    if (record.IsMajorBonusAwarded) spin.Pay(spin.TimesBet(record.MajorMultiplier), "Major");
    BlankCells::Replace(spin);
}

const MachineHooks hooks("MaskedRider", {.settle = Settle});

}

}
