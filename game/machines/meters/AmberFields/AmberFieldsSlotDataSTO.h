#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

// A double symbol, which counts as two, and the cell in which it replaces the strip's symbol for this spin.
struct AmberFieldsTransferSymbol {
    std::string Id;
    int Col = 0, Row = 0;
    int Multiplier = 0;
    int ResultIndex = 0; // the replaced symbol's position on the reel strip

    FIELDS(AmberFieldsTransferSymbol, void, Id, Col, Row, Multiplier, ResultIndex)
};

struct AmberFieldsSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    List<Ptr<AmberFieldsTransferSymbol>> TransferSymbolsList;
    int CollectionCount = 0; // how many wreath symbols this free game has collected, including this spin's

    FIELDS(AmberFieldsSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, TransferSymbolsList, CollectionCount)
};

}
