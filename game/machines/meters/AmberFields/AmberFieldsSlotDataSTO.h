#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

// A double symbol, which replaces the strip's symbol at one place for this spin.
struct AmberFieldsTransferSymbol {
    std::string Id;
    int Col = 0, Row = 0;
    int Multiplier = 0;
    int ResultIndex = 0; // its position on the strip

    FIELDS(AmberFieldsTransferSymbol, void, Id, Col, Row, Multiplier, ResultIndex)
};

struct AmberFieldsSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    List<Ptr<AmberFieldsTransferSymbol>> TransferSymbolsList;
    int CollectionCount = 0; // wreaths of this free game, after this spin

    FIELDS(AmberFieldsSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, TransferSymbolsList, CollectionCount)
};

}
