#pragma once
#include "engine/core/text/Format.h"
#include "game/casino/services/BaseSlotDataSTO.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane::Backend {

// A cell that bamboo may cover.
struct BambooGroveReelExpansionInfo {
    std::string Location; // the cell's reel and row: "2@1"
    bool IsLocked = false;

    FIELDS(BambooGroveReelExpansionInfo, void, Location, IsLocked)
};

// Which cells bamboo covers. A new entry has bamboo on the upper rows of all reels.
struct BambooGroveReelExpansionStateEntry {
    BambooGroveReelExpansionStateEntry() {
        for (int col = 0; col < NumberOfReels; ++col)
            for (int row = 0; row < DefaultNumberOfLockSymbols; ++row) BGRExpansionInfo.Add({Format("{0}@{1}", col, row), true});
    }

    // Whether bamboo covers the cell.
    bool IsLocked(Rules::Cell cell) const {
        const std::string location = Format("{0}@{1}", cell.col, cell.row);
        return BGRExpansionInfo.Any([&](const auto& info) { return info.IsLocked && info.Location == location; });
    }

    // The cells that bamboo covers, reel by reel, and on each reel from the top.
    List<Rules::Cell> LockedCells() const {
        List<Rules::Cell> cells;
        for (const auto& info : BGRExpansionInfo)
            if (info.IsLocked) cells.AddRange(Rules::CellText::Read(info.Location));
        return cells;
    }

    int NumberOfReels = 5, DefaultNumberOfLockSymbols = 5;
    std::int64_t BetMultiplier = 0;
    int NoOfSpecialSymbolCollected = 0; // how many golden pandas, a kind of symbol, the player has collected
    List<BambooGroveReelExpansionInfo> BGRExpansionInfo;

    FIELDS(BambooGroveReelExpansionStateEntry, void, NumberOfReels, DefaultNumberOfLockSymbols, BetMultiplier, NoOfSpecialSymbolCollected,
           BGRExpansionInfo)
};

struct BambooGroveReelExpansionStateMap {
    List<Ptr<BambooGroveReelExpansionStateEntry>> BGRState;

    FIELDS(BambooGroveReelExpansionStateMap, void, BGRState)
};

struct BambooGroveLanternSymbolInfo {
    int Col = 0, Row = 0;
    std::int64_t Value = 0;
    int SymbolIndex = 0; // the lantern's position on the reel strip

    FIELDS(BambooGroveLanternSymbolInfo, void, Col, Row, Value, SymbolIndex)
};

// The record of a spin. If a spin wins respins, or lock-win spins (respins that hold lanterns), its reply only says how many. The next
// reply is about the first of them.
struct BambooGroveSlotDataSTO : BaseSlotDataSTO {
    // Respins and lock-win spins count as one run, as the last respin may win lock-win spins.
    SpinRun Run() const override { return {NumberOfRespin + NumberOfLockWinSpins, IsRespin || IsLockWin}; }
    bool IsLockWinTriggered() const { return !IsLockWin && NumberOfLockWinSpins > 0; }
    bool IsEndOfLockWin() const { return IsLockWin && NumberOfLockWinSpins < 1; }
    // Whether a free game goes on after a restart. It also does if its last free spin has won lock-win spins, which hold lanterns on the
    // reels, and only these are left.
    bool IsResumeFreeGame() const override { return ResumeSpecialGame || BaseSlotDataSTO::IsResumeFreeGame(); }

    BambooGroveReelExpansionStateMap StateMap;
    Ptr<BambooGroveReelExpansionStateEntry> FreeGameState;
    std::string UnlockReels;
    bool HasGoldenPanda = false;
    std::string RandomUnlockPositionStr; // the cells from which golden pandas remove the bamboo for the free game: "1@4,3@4,"
    bool ShouldResetState = false;       // whether the next spin covers all upper rows with bamboo again
    bool IsRespin = false, IsLockWin = false;
    int NumberOfRespin = 0, NumberOfLockWinSpins = 0; // how many respins are left, and how many lock-win spins, which hold lanterns
    int PendingFreeSpins = 0;
    // The cells of all held lanterns, of those that are new in this spin, and of those beside a new one, which have gained its value.
    std::string CurrentLanternSymbols, NewLanternSymbols, AdjacentLanterns;
    List<Ptr<BambooGroveLanternSymbolInfo>> LanternSymbolsInfo;

    FIELDS(BambooGroveSlotDataSTO, BaseSlotDataSTO, StateMap, FreeGameState, UnlockReels, HasGoldenPanda, RandomUnlockPositionStr,
           ShouldResetState, IsRespin, NumberOfRespin, IsLockWin, NumberOfLockWinSpins, PendingFreeSpins, CurrentLanternSymbols,
           NewLanternSymbols, AdjacentLanterns, LanternSymbolsInfo)
};

}
