#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// What the crop circles of each reel turn into. Only the backend draws them.
struct StarPurseRevealEventWeightsVO : BaseValueObject {
    int Index = 0;
    std::string Reel1, Reel2, Reel3, Reel4, Reel5;

    FIELDS(StarPurseRevealEventWeightsVO, BaseValueObject, Index, Reel1, Reel2, Reel3, Reel4, Reel5)
};

}

namespace Com::Velquor::Corvane::Backend {

// What the saucer over a reel gives for a full one.
struct StarPurseBonusPrizeInfo {
    std::string Type;       // "CREDIT", "MULT" or "JACKPOT"
    std::string Jackpot;    // its name
    std::int64_t Value = 0; // of a credit
    int Multiplier = 0;     // of all purses in the reel

    FIELDS(StarPurseBonusPrizeInfo, void, Type, Jackpot, Value, Multiplier)
};

// A purse that is on its way to the bottom of its reel.
struct StarPurseFall {
    Rules::Cell from, to;
};

// In a respin, ResultIndices goes on with the cells that the reels grow into: two for each reel, the lower one first.
struct StarPurseSlotDataSTO : BaseRespinSlotDataSTO {
    static constexpr int Reels = 5, Rows = 4, ExtraRows = 2;

    // Held purses lie on each other at the bottom of their reel. Those in the cells that it has grown into stay there.
    static Rules::Cell BottomFor(Rules::Cell purse, const List<Rules::Cell>& held) {
        return {purse.col, Rows - 1 - held.Count([=](Rules::Cell other) { return other.col == purse.col && other.row > purse.row; })};
    }

    GridResult ExtraCells() const;
    int HeldInReel(int col) const;
    List<StarPurseFall> Falls() const;
    // This record with the held purses where they fall to, as the next reply lists them.
    Ptr<StarPurseSlotDataSTO> AfterFall() const;
    // A bought spin costs nothing: its purchase has told of one respin, but of no purse.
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
