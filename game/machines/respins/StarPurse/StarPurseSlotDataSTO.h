#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// Which symbol the crop circles of each reel turn into. Only the backend uses this table.
struct StarPurseRevealEventWeightsVO : BaseValueObject {
    int Index = 0;
    std::string Reel1, Reel2, Reel3, Reel4, Reel5;

    FIELDS(StarPurseRevealEventWeightsVO, BaseValueObject, Index, Reel1, Reel2, Reel3, Reel4, Reel5)
};

}

namespace Com::Velquor::Corvane::Backend {

// The prize of the saucer over a reel, which is won when that reel is full.
struct StarPurseBonusPrizeInfo {
    std::string Type;       // "CREDIT", "MULT" or "JACKPOT"
    std::string Jackpot;    // its name, if the prize is a jackpot
    std::int64_t Value = 0; // of a credit
    int Multiplier = 0;     // of all purses in the reel

    FIELDS(StarPurseBonusPrizeInfo, void, Type, Jackpot, Value, Multiplier)
};

// A purse that is on its way to the bottom of its reel.
struct StarPurseFall {
    Rules::Cell from, to;
};

// In a respin, `ResultIndices` has further entries after those of the grid, for the cells into which reels grow: two for each reel, the
// lower one first.
struct StarPurseSlotDataSTO : BaseRespinSlotDataSTO {
    static constexpr int Reels = 5, Rows = 4, ExtraRows = 2;

    // Where this purse falls to: held purses lie on top of each other at the bottom of their reel. Purses in cells that a reel has grown
    // into don't fall.
    static Rules::Cell BottomFor(Rules::Cell purse, const List<Rules::Cell>& held) {
        return {purse.col, Rows - 1 - held.Count([=](Rules::Cell other) { return other.col == purse.col && other.row > purse.row; })};
    }

    GridResult ExtraCells() const;
    int HeldInReel(int col) const;
    List<StarPurseFall> Falls() const;
    // A copy of this record in which the held purses have fallen, as the next reply will have it.
    Ptr<StarPurseSlotDataSTO> AfterFall() const;
    // Whether a bought spin is still to be played: the purchase's reply already has a respin, but no purses.
    bool OwesBoughtSpin() const { return Run().IsWon() && CurrentRespinSymbols.empty(); }

    List<std::string> RevealSymbols; // by reel, what its crop circles turn into
    std::string WildSwitchSymbol;
    List<Ptr<StarPurseBonusPrizeInfo>> BonusPrizeList; // by reel
    List<Ptr<BaseRespinSymbolInfo>> ExtraRespinSymbolsInfo;
    std::string ExtraRespinSymbolsStr;

    FIELDS(StarPurseSlotDataSTO, BaseRespinSlotDataSTO, RevealSymbols, WildSwitchSymbol, BonusPrizeList, ExtraRespinSymbolsInfo,
           ExtraRespinSymbolsStr)
};

}
