#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/meters/OutlawJack/OutlawJackSlotDataSTO.h"

// Strongboxes with locks cover the upper cells of each reel. Dynamite that lands in an open cell blows one lock of its reel. When a reel
// has no lock left, the player gets hyper spins, in which all strongboxes without locks are open. After them, all strongboxes of this bet
// are locked again. A step's `own` may say how many locks each reel has left.
namespace Com::Velquor::Server::OutlawJack {

namespace {

using Corvane::Backend::OutlawJackSlotDataSTO;
using Boxes = Corvane::Backend::OutlawJackExpansionStateEntry;

bool AreBlownBoxesOpen(const Spin& spin) { return spin.IsInFreeGame() || spin.round.again; }
SymbolNumber Dynamite(const Spin& spin) { return spin.Symbol(spin.Setting("ExpansionSymbolId")); }

const Boxes& BoxesOf(Spin& spin) { return spin.IsInFreeGame() ? spin.Last<OutlawJackSlotDataSTO>().FreeGameState : spin.State<Boxes>(); }

List<int> LocksByReel(const Boxes& boxes) {
    List<int> locks = List<int>::Filled(Boxes::Reels, 0);
    for (int col = 0; col < Boxes::Reels; ++col)
        for (int row = 0; row < Boxes::CoveredRows; ++row) locks[col] += boxes.RemainingHits({col, row});
    return locks;
}

void Prepare(Spin& spin) {
    Step& step = spin.step;
    if (step.own.IsNull()) step.own = JsonValueOf(LocksByReel(BoxesOf(spin)));
    // A spin that starts a free game lands no dynamite, as that could start a second feature, the hyper spins.
    if (step.free > 0) step.see.Set(spin.IdOf(Dynamite(spin)), 0);
    if (spin.round.again) step.reelSet = "OutlawJackHyperSet";
}

// How many locks the reel's strongboxes have after this spin: as many as before (the step's `own`), or one fewer if the face has dynamite
// in an open cell of the reel.
int LocksLeft(const Spin& spin, const Face& face, int col) {
    if (!spin.step.own.IsArray()) return Boxes::HitsOfReel;
    int left = spin.step.own[col].AsInt();
    const SymbolNumber dynamite = Dynamite(spin);
    for (int row = 0; row < face.Rows(col); ++row) {
        const bool isOpen = row >= Boxes::CoveredRows || (AreBlownBoxesOpen(spin) && Boxes::HitsLeft(row, left) == 0);
        if (isOpen && face[{col, row}] == dynamite) return std::max(left - 1, 0);
    }
    return left;
}

void LayBoxes(const Spin& spin, Face& face) {
    for (int col = 0; col < face.Reels(); ++col) {
        const int left = LocksLeft(spin, face, col);
        for (int row = 0; row < Boxes::CoveredRows; ++row)
            if (const int hits = Boxes::HitsLeft(row, left); hits > 0 || !AreBlownBoxesOpen(spin))
                face[{col, row}] = spin.Symbol(Boxes::CoverId(row, hits));
    }
}

void CountHyperSpins(Spin& spin, OutlawJackSlotDataSTO& record, int newReels) {
    const bool isHyperSpin = spin.round.again;
    const int extra = isHyperSpin ? newReels * spin.Number("ReelSpins") : 0;
    const int left = isHyperSpin    ? spin.Last<OutlawJackSlotDataSTO>().NumberOfHyperSpins - 1 + extra
                     : newReels > 0 ? spin.Number("HyperSpins")
                                    : 0;
    spin.step.again = left > 0;
    record.NumberOfHyperSpins = left;
    record.NumberOfExtraHyperSpins = extra;
    record.IsHyperSpin = isHyperSpin;
    record.ShouldResetState = isHyperSpin && left == 0;
}

void BlowBoxes(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) return;
    const Face& face = spin.Main().face;
    auto& record = spin.Record<OutlawJackSlotDataSTO>();
    List<int> locks;
    int newReels = 0;
    for (int col = 0; col < face.Reels(); ++col) {
        const int before = spin.step.own[col].AsInt();
        bool isHit = false;
        for (int row = 0; row < face.Rows(col); ++row) isHit |= face[{col, row}] == Dynamite(spin);
        isHit &= before > 0;
        locks.Add(before - isHit);
        if (isHit) record.HitReels += ToText(col) + "&";
        newReels += isHit && locks.Last() == 0;
    }

    if (spin.IsInFreeGame()) {
        record.FreeGameState = Boxes(locks);
        spin.step.extraFree = newReels * spin.Number("ReelSpins");
    } else {
        spin.State<Boxes>().OJExpansionInfo = Boxes(locks).OJExpansionInfo;
        CountHyperSpins(spin, record, newReels);
    }
}

// If the player has left the machine during his hyper spins, locks all strongboxes of that bet again. Otherwise a reel without locks would
// stay so, and could never start hyper spins again.
void CloseBlownReels(Spin& spin) {
    for (Boxes* boxes : spin.States<Boxes>())
        if (LocksByReel(*boxes).Contains(0)) boxes->OJExpansionInfo = Boxes().OJExpansionInfo;
    spin.TellStates();
}

// Adds up what the player wins in his hyper spins, which he gets when dynamite has blown all locks of a reel. After the last of them, locks
// the strongboxes again.
void Describe(Spin& spin) {
    if (spin.kind == Spin::Kind::NewGame) return CloseBlownReels(spin);
    auto& record = spin.Record<OutlawJackSlotDataSTO>();
    if (record.IsHyperSpin)
        record.HyperSpinsWin = Saturate::Add(spin.Last<OutlawJackSlotDataSTO>().HyperSpinsWin, spin.record.AllWinnings());
    if (record.ShouldResetState) spin.State<Boxes>().OJExpansionInfo = Boxes().OJExpansionInfo;
}

const MachineHooks hooks("OutlawJack", {.prepare = Prepare, .show = LayBoxes, .settle = BlowBoxes, .describe = Describe});

}

}
