#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// The reveal symbols, crop circles, are placeholders. This table says which symbol they become on each reel. Only the backend uses it.
struct StarPurseRevealEventWeightsVO : BaseValueObject {
    int Index = 0;
    std::string Reel1, Reel2, Reel3, Reel4, Reel5;

    FIELDS(StarPurseRevealEventWeightsVO, BaseValueObject, Index, Reel1, Reel2, Reel3, Reel4, Reel5)
};

}

namespace Com::Velquor::Corvane::Backend {

// A prize in one of the flying saucers, of which each reel has one above it. The player gets it if purses fill the reel by the end of the
// respins.
struct StarPurseBonusPrizeInfo {
    std::string Type;       // "CREDIT", "MULT" or "JACKPOT"
    std::string Jackpot;    // the jackpot's name, if the type is "JACKPOT"
    std::int64_t Value = 0; // the coins, if the type is "CREDIT"
    int Multiplier = 0;     // multiplies all purses on the reel, if the type is "MULT"

    FIELDS(StarPurseBonusPrizeInfo, void, Type, Jackpot, Value, Multiplier)
};

// A held purse that falls from one cell of its reel to a lower one.
struct StarPurseFall {
    Rules::Cell from, to;
};

// The backend's record of one spin. In a respin, `ResultIndices` first has the results of all cells of the grid. Two more for each reel
// follow, for the cells by which it can grow: the lower one first.
struct StarPurseSlotDataSTO : BaseRespinSlotDataSTO {
    static constexpr int Reels = 5, Rows = 4, ExtraRows = 2;

    // The cell to which `purse` falls: the bottom of its reel, or the top of the held purses below it. Purses in the extra cells above the
    // grid don't fall.
    static Rules::Cell BottomFor(Rules::Cell purse, const List<Rules::Cell>& held) {
        return {purse.col, Rows - 1 - held.Count([=](Rules::Cell other) { return other.col == purse.col && other.row > purse.row; })};
    }

    GridResult ExtraCells() const;
    int HeldInReel(int col) const;
    List<StarPurseFall> Falls() const;
    // After each respin, the held purses fall down. Returns a copy of this reply with the cells in which they lie then.
    Ptr<StarPurseSlotDataSTO> AfterFall() const;
    // Whether the player has bought respins, but hasn't yet played the spin that brings the purses. Until then, the reply has respins left
    // but no purses.
    bool OwesBoughtSpin() const { return Run().IsWon() && CurrentRespinSymbols.empty(); }

    List<std::string> RevealSymbols; // for each reel, the symbol that all crop circles on it turn into
    std::string WildSwitchSymbol;
    List<Ptr<StarPurseBonusPrizeInfo>> BonusPrizeList; // the prize of the saucer over each reel
    List<Ptr<BaseRespinSymbolInfo>> ExtraRespinSymbolsInfo;
    std::string ExtraRespinSymbolsStr;

    FIELDS(StarPurseSlotDataSTO, BaseRespinSlotDataSTO, RevealSymbols, WildSwitchSymbol, BonusPrizeList, ExtraRespinSymbolsInfo,
           ExtraRespinSymbolsStr)
};

}
