#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A symbol that stands in a strip symbol's place for this spin: a double one.
struct AmberFieldsTransferSymbol {
    std::string Id;
    int Col = 0, Row = 0;
    int Multiplier = 0;
    int ResultIndex = 0; // its position on the strip

    FIELDS(AmberFieldsTransferSymbol, void, Id, Col, Row, Multiplier, ResultIndex)
};

struct AmberFieldsSlotDataSTO : BaseSlotDataSTO {
    List<Ptr<AmberFieldsTransferSymbol>> TransferSymbolsList;
    int CollectionCount = 0;      // wreaths of this free game, after this spin
    int HyperBonusMultiplier = 0; // of a bought free game

    FIELDS(AmberFieldsSlotDataSTO, BaseSlotDataSTO, TransferSymbolsList, CollectionCount, HyperBonusMultiplier)
};

}
