#include "backend/slots/Spin.h"
#include "engine/core/Json.h"
#include "engine/core/text/Text.h"
#include "game/machines/meters/OutlawJack/OutlawJackSlotDataSTO.h"

// Dynamite in an open cell blows the next lock of its reel's strongboxes. A reel without a lock starts the hyper spins, in which its cells
// are open; then each bet begins anew. A step's `own` may say how many locks each reel has left.
namespace Com::Velquor::Server::OutlawJack {

namespace {

using OutlawJackBoxes = Corvane::Backend::OutlawJackExpansionStateEntry;

bool IsOutlawFreeSpin(const Spin& spin) { return !spin.mode.name.empty(); }
bool AreBlownBoxesOpen(const Spin& spin) { return IsOutlawFreeSpin(spin) || spin.round.again; }
SymbolNumber OutlawDynamite(const Spin& spin) { return spin.Symbol(spin.machine.plan.settings["ExpansionSymbolId"]); }

OutlawJackBoxes ReadOutlawBoxes(Spin& spin) {
    OutlawJackBoxes boxes;
    const JsonValue& kept = IsOutlawFreeSpin(spin) ? spin.round.lastRecord["FreeGameState"] : spin.State();
    if (kept.Contains("OJExpansionInfo")) ReadContent(kept["OJExpansionInfo"], boxes.OJExpansionInfo);
    return boxes;
}

void PrepareOutlawSpin(Spin& spin) {
    Step& step = spin.step;
    if (step.own.IsNull()) {
        const OutlawJackBoxes boxes = ReadOutlawBoxes(spin);
        for (int col = 0; col < OutlawJackBoxes::Reels; ++col) {
            int left = 0;
            for (int row = 0; row < OutlawJackBoxes::CoveredRows; ++row) left += boxes.RemainingHits({col, row});
            step.own.Add(left);
        }
    }
    // What starts a free game blows nothing, so that it never starts hyper spins as well.
    if (step.free > 0) step.see.Set(spin.IdOf(OutlawDynamite(spin)), 0);
    if (!AreBlownBoxesOpen(spin)) return;
    // With so many ways the strips may have no face that loses or wins little.
    step.win = {};
    if (IsOutlawFreeSpin(spin)) return;
    step.scatters.reset();
    step.reelSet = "OutlawJackHyperSet";
}

// No strip has two pieces of dynamite in one window, so what a blown cell uncovers is none.
int OutlawLocksLeft(const Spin& spin, const Face& face, int col) {
    if (!spin.step.own.IsArray()) return OutlawJackBoxes::HitsOfReel;
    int left = spin.step.own[col].AsInt();
    const SymbolNumber dynamite = OutlawDynamite(spin);
    for (int row = 0; row < face.Rows(col); ++row) {
        const bool isOpen = row >= OutlawJackBoxes::CoveredRows || (AreBlownBoxesOpen(spin) && OutlawJackBoxes::HitsLeft(row, left) == 0);
        if (isOpen && face[{col, row}] == dynamite) return std::max(left - 1, 0);
    }
    return left;
}

void LayOutlawBoxes(const Spin& spin, Face& face) {
    for (int col = 0; col < face.Reels(); ++col) {
        const int left = OutlawLocksLeft(spin, face, col);
        for (int row = 0; row < OutlawJackBoxes::CoveredRows; ++row)
            if (const int hits = OutlawJackBoxes::HitsLeft(row, left); hits > 0 || !AreBlownBoxesOpen(spin))
                face[{col, row}] = spin.Symbol(OutlawJackBoxes::CoverId(row, hits));
    }
}

void CountHyperSpins(Spin& spin, int newReels) {
    const bool isHyperSpin = spin.round.again;
    const int extra = isHyperSpin ? newReels * spin.Number("ReelSpins") : 0;
    const int left = isHyperSpin    ? spin.round.lastRecord["NumberOfHyperSpins"].AsInt() - 1 + extra
                     : newReels > 0 ? spin.Number("HyperSpins")
                                    : 0;
    spin.step.again = left > 0;
    spin.fields.Set("NumberOfHyperSpins", left);
    spin.fields.Set("NumberOfExtraHyperSpins", extra);
    spin.fields.Set("IsHyperSpin", isHyperSpin);
    spin.fields.Set("ShouldResetState", isHyperSpin && left == 0);
    if (isHyperSpin) spin.round.won = 0; // each pays by itself
}

void BlowOutlawBoxes(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) return;
    const Face& face = spin.Main().face;
    List<int> locks;
    std::string hitReels;
    int newReels = 0;
    for (int col = 0; col < face.Reels(); ++col) {
        const int before = spin.step.own[col].AsInt();
        bool isHit = false;
        for (int row = 0; row < face.Rows(col); ++row) isHit |= face[{col, row}] == OutlawDynamite(spin);
        isHit &= before > 0;
        locks.Add(before - isHit);
        if (isHit) hitReels += ToText(col) + "&";
        newReels += isHit && locks.Last() == 0;
    }
    spin.fields.Set("HitReels", hitReels);

    const OutlawJackBoxes boxes(locks);
    if (IsOutlawFreeSpin(spin)) {
        spin.fields.Set("FreeGameState", JsonValueOf(boxes));
        spin.step.extraFree = newReels * spin.Number("ReelSpins");
    } else {
        spin.State().Set("OJExpansionInfo", JsonValueOf(boxes)["OJExpansionInfo"]);
        CountHyperSpins(spin, newReels);
    }
}

// The last hyper spin still tells what it has been played with.
void RenewOutlawBoxes(Spin& spin) {
    if (spin.fields["ShouldResetState"] == true) spin.State().Set("OJExpansionInfo", JsonValueOf(OutlawJackBoxes())["OJExpansionInfo"]);
}

const MachineHooks
    outlawJackHooks("OutlawJack",
                    {.prepare = PrepareOutlawSpin, .show = LayOutlawBoxes, .settle = BlowOutlawBoxes, .describe = RenewOutlawBoxes});

}

}
