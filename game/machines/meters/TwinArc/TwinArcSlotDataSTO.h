#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// How full the rainbow is at one bet. The rainbow is a meter: each pot that the leprechaun steals fills it further, and when it is full,
// the player wins free spins.
struct TwinArcStateEntry {
    std::int64_t BetMultiplier = 0;
    int Progress = 0;

    FIELDS(TwinArcStateEntry, void, BetMultiplier, Progress)
};

struct TwinArcStatesMap {
    List<Ptr<TwinArcStateEntry>> ArcProgressList;

    FIELDS(TwinArcStatesMap, void, ArcProgressList)
};

// A pot symbol that has paid its coins.
struct TwinArcTransferSymbolsInfo {
    std::string Id;
    int Col = 0, Row = 0;
    int ResultIndex = 0; // the pot's position on the reel's strip
    std::int64_t Value = 0;

    FIELDS(TwinArcTransferSymbolsInfo, void, Id, Col, Row, ResultIndex, Value)
};

struct TwinArcSlotDataSTO : BaseSlotDataSTO {
    // The pot symbol at this position of the reel's strip, if it has paid its coins in this spin; otherwise null.
    Ptr<TwinArcTransferSymbolsInfo> GetTransferSymbolInfoByIndex(int col, int index) const {
        return TransferSymbolsInfo.Find([&](const auto& pot) { return pot && pot->Col == col && pot->ResultIndex == index; });
    }

    TwinArcStatesMap StateMap;
    std::string WildsLocations; // the cells that a leprechaun has turned wild: his own, and those of the pots that he steals, "1@0,3@2,"
    List<Ptr<TwinArcTransferSymbolsInfo>> TransferSymbolsInfo;
    std::string RevealSymbolId; // the symbol that all placeholders ("surprises") of a free spin become

    FIELDS(TwinArcSlotDataSTO, BaseSlotDataSTO, StateMap, WildsLocations, TransferSymbolsInfo, RevealSymbolId)
};

}
