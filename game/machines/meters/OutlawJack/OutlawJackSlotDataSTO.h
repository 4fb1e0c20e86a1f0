#pragma once
#include "engine/core/text/Text.h"
#include "game/casino/services/BaseSlotDataSTO.h"
#include "rules/slots/Cell.h"

#include <algorithm>

namespace Com::Velquor::Corvane::Backend {

// A strongbox with locks, which covers a cell. Dynamite blows the locks.
struct OutlawJackExpansionInfo {
    std::string Location; // "0@2": reel and row
    int RemainingHits = 0;

    FIELDS(OutlawJackExpansionInfo, void, Location, RemainingHits)
};

// The strongboxes over the upper rows, for one bet. Dynamite blows the locks of a reel from the lowest row up.
struct OutlawJackExpansionStateEntry {
    static constexpr int Reels = 5, CoveredRows = 3, OpenRows = 4;
    static constexpr int FullHits[CoveredRows] = {4, 2, 1};
    static constexpr int HitsOfReel = 7;

    OutlawJackExpansionStateEntry() : OutlawJackExpansionStateEntry(List<int>::Filled(Reels, HitsOfReel)) {}
    explicit OutlawJackExpansionStateEntry(const List<int>& hitsByReel) {
        for (int col = 0; col < Reels; ++col)
            for (int row = 0; row < CoveredRows; ++row) OJExpansionInfo.Add({Format("{0}@{1}", col, row), HitsLeft(row, hitsByReel[col])});
    }

    // How many locks the strongbox in this row still has when `ofReel` locks are left on the whole reel.
    static int HitsLeft(int row, int ofReel) {
        for (int above = 0; above < row; ++above) ofReel -= FullHits[above];
        return std::clamp(ofReel, 0, FullHits[row]);
    }
    // The id of the symbol that shows the strongbox in this row when it has `hits` locks left.
    static std::string CoverId(int row, int hits) { return Format("OJ_AC{0}{1}", hits, hits > 0 && hits < FullHits[row] ? "_D" : ""); }

    const OutlawJackExpansionInfo* GetExpansionInfo(Rules::Cell cell) const {
        const std::string location = Format("{0}@{1}", cell.col, cell.row);
        const int index = OJExpansionInfo.FindIndex([&](const OutlawJackExpansionInfo& box) { return box.Location == location; });
        return index < 0 ? nullptr : &OJExpansionInfo[index];
    }
    // How many locks are left on the cell's strongbox. 0 if there is none.
    int RemainingHits(Rules::Cell cell) const {
        const OutlawJackExpansionInfo* box = cell.row < CoveredRows ? GetExpansionInfo(cell) : nullptr;
        return box ? std::clamp(box->RemainingHits, 0, FullHits[cell.row]) : 0;
    }

    std::int64_t BetMultiplier = 0;
    List<OutlawJackExpansionInfo> OJExpansionInfo;

    FIELDS(OutlawJackExpansionStateEntry, void, BetMultiplier, OJExpansionInfo)
};

struct OutlawJackExpansionStateMap {
    List<Ptr<OutlawJackExpansionStateEntry>> OJState;

    FIELDS(OutlawJackExpansionStateMap, void, OJState)
};

struct OutlawJackSlotDataSTO : BaseSlotDataSTO {
    OutlawJackExpansionStateMap StateMap;
    OutlawJackExpansionStateEntry FreeGameState;
    // How many hyper spins are left after this spin, and how many it has added. Hyper spins are free spins of the base game. In a paid
    // spin, all strongboxes cover their cells. In a hyper spin, those that have lost all locks are open, so the symbols in them can win,
    // too.
    int NumberOfHyperSpins = 0, NumberOfExtraHyperSpins = 0;
    bool IsHyperSpin = false;
    // The coins that the hyper spins have won so far, including this one.
    std::int64_t HyperSpinsWin = 0;
    std::string HitReels; // the reels on which dynamite has hit, "0&3&"
    // Whether all cells get new strongboxes when the next spin starts.
    bool ShouldResetState = false;

    bool IsHit(int reel) const { return HitReels.find(Format("{0}&", reel)) != std::string::npos; }
    SpinRun Run() const override { return {NumberOfHyperSpins, IsHyperSpin}; }

    FIELDS(OutlawJackSlotDataSTO, BaseSlotDataSTO, StateMap, FreeGameState, NumberOfHyperSpins, NumberOfExtraHyperSpins, IsHyperSpin,
           HyperSpinsWin, HitReels, ShouldResetState)
};

}
