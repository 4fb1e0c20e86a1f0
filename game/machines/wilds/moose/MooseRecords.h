#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A symbol that has landed in another form than its strip has: a wild with a multiplier, a golden moose.
struct MooseTransferSymbolsInfo {
    std::string Id;
    std::string Location; // "reel~row"
    int ResultIndex = 0;  // its position on the strip
    int Multiplier = 0;
    bool IsComboMatchSymbol = false;

    FIELDS(MooseTransferSymbolsInfo, void, Id, Location, ResultIndex, Multiplier, IsComboMatchSymbol)
};

struct MooseSlotDataSTO : BaseSlotDataSTO {
    int HyperBonusMultiplier = 0;
    List<Ptr<MooseTransferSymbolsInfo>> TransferSymbolsInfo;

    FIELDS(MooseSlotDataSTO, BaseSlotDataSTO, HyperBonusMultiplier, TransferSymbolsInfo)
};

struct GoldenMooseSlotDataSTO : MooseSlotDataSTO {
    int NumberOfGoldenSymbols = 0; // of this free game, after this spin

    FIELDS(GoldenMooseSlotDataSTO, MooseSlotDataSTO, NumberOfGoldenSymbols)
};

}
