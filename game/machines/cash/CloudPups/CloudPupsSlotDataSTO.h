#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane::Backend {

// A house on the reels, and the coins that it pays. Symbols with a hard hat or a saw build houses.
struct CloudPupsTransferSymbol {
    static constexpr int RopeLevel = 0, WoodLevel = 1, GoldLevel = 2, NUM_OF_LEVELS = 3;

    Rules::Cell Place() const { return {Col, Row}; }

    int Col = 0, Row = 0;
    int Level = RopeLevel;
    std::int64_t Value = 0;
    std::int64_t ExtraValue = 0; // only in `FG_MODE_MANSION`: the rent that the house has earned so far
    // A hard hat builds a house where it lands. If a golden house stands there already, the hat flies on to a free cell and builds there.
    // Then the golden house has `IsSource` and the position of that cell, and the new house has `IsTarget`.
    bool IsSource = false, IsTarget = false;
    int TargetCol = 0, TargetRow = 0;

    FIELDS(CloudPupsTransferSymbol, void, Col, Row, Level, Value, ExtraValue, IsSource, IsTarget, TargetCol, TargetRow)
};

// The cells that a giant hard hat covers at the start of a free game. The player gets a house in each of them.
struct CloudPupsMegahat {
    int col, row, width, height;

    bool Covers(Rules::Cell cell) const { return cell.col >= col && cell.col < col + width && cell.row >= row && cell.row < row + height; }
};

struct CloudPupsSlotDataSTO : BaseSlotDataSTO {
    static constexpr const char *FG_MODE_RESPIN = "RESPIN", *FG_MODE_MANSION = "MANSION", *FG_MODE_MEGAHAT = "MEGAHAT",
                                *FG_MODE_BUZZSAW = "BUZZSAW";
    // The free game that each wedge of the wheel stands for.
    static constexpr const char* WheelModes[] = {FG_MODE_RESPIN, FG_MODE_BUZZSAW, FG_MODE_RESPIN, FG_MODE_MANSION, FG_MODE_BUZZSAW,
                                                 FG_MODE_RESPIN, FG_MODE_MEGAHAT, FG_MODE_RESPIN, FG_MODE_BUZZSAW, FG_MODE_MANSION};
    static constexpr CloudPupsMegahat Megahats[] = {{1, 0, 2, 2}, {0, 1, 2, 2}, {2, 0, 3, 3}, {3, 1, 2, 2}, {1, 0, 3, 2},
                                                    {2, 1, 2, 2}, {0, 0, 3, 3}, {3, 0, 2, 2}, {1, 1, 3, 2}, {1, 0, 3, 3}};

    // The house in that cell, or null. Houses are symbols with coins inside.
    Ptr<CloudPupsTransferSymbol> GetTransferSymbol(Rules::Cell cell) const {
        return TransferSymbols.Find([&](const auto& house) { return house && house->Place() == cell; });
    }

    std::string FreeGameMode;
    List<Ptr<CloudPupsTransferSymbol>> TransferSymbols; // the houses on the reels, each with coins inside
    int WheelIndex = -1;                                // the wedge on which the wheel has stopped; it decides which free game is played
    int MegahatIndex = 0;
    bool IsHyperBonus = false;              // whether the free game was bought
    std::string HyperBonusScatterLocations; // where a bought free game shows the buzzsaws, which are its scatters

    FIELDS(CloudPupsSlotDataSTO, BaseSlotDataSTO, FreeGameMode, TransferSymbols, WheelIndex, MegahatIndex, IsHyperBonus,
           HyperBonusScatterLocations)
};

}
