#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

// A symbol that has landed in place of the one on the strip, such as a wild with a multiplier or a golden moose.
struct TransferSymbolInfo {
    std::string Id;
    std::string Location; // "reel~row"
    int ResultIndex = 0;  // the symbol's position on the strip
    int Multiplier = 0;
    bool IsComboMatchSymbol = false;

    FIELDS(TransferSymbolInfo, void, Id, Location, ResultIndex, Multiplier, IsComboMatchSymbol)
};

struct TransferSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    List<Ptr<TransferSymbolInfo>> TransferSymbolsInfo;

    FIELDS(TransferSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, TransferSymbolsInfo)
};

struct GoldenSlotDataSTO : TransferSlotDataSTO {
    int NumberOfGoldenSymbols = 0; // how many symbols this free game has collected, including this spin's

    FIELDS(GoldenSlotDataSTO, TransferSlotDataSTO, NumberOfGoldenSymbols)
};

}
