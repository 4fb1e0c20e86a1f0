#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A wild of the free game that hides either coins or a star, as `Type` says. Stars fill a meter, which opens pots with prizes.
struct SphinxRuleTransferSymbol {
    int Row = 0, Col = 0;
    std::int64_t Value = 0;
    std::string Type;

    FIELDS(SphinxRuleTransferSymbol, void, Row, Col, Value, Type)
};

struct SphinxRuleSlotDataSTO : BaseSlotDataSTO {
    List<Ptr<SphinxRuleTransferSymbol>> TransferSymbolsList; // this spin's wilds, in the order in which they are collected
    int MeterPoints = 0;                                     // the stars of this free game, including this spin's

    FIELDS(SphinxRuleSlotDataSTO, BaseSlotDataSTO, TransferSymbolsList, MeterPoints)
};

}
