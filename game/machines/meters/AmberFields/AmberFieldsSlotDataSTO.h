#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

// A double symbol, which counts as two, and the cell in which it replaces the strip's symbol for this spin.
struct AmberFieldsTransferSymbol {
    std::string Id;
    int Col = 0, Row = 0;
    int Multiplier = 0;
    int ResultIndex = 0; // the position on the reel's strip of the symbol that it replaces

    FIELDS(AmberFieldsTransferSymbol, void, Id, Col, Row, Multiplier, ResultIndex)
};

struct AmberFieldsSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    List<Ptr<AmberFieldsTransferSymbol>> TransferSymbolsList;
    int CollectionCount = 0; // how many wreath symbols this free game has collected, with this spin's

    FIELDS(AmberFieldsSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, TransferSymbolsList, CollectionCount)
};

}
