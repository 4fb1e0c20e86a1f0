#pragma once
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"

namespace Com::Velquor::Corvane {

// Lets the win meter add up what the respins of the base game win, as it does in free games.
class RespinSumRenderer : public BaseSlotSymbolsResultRenderer {
public:
    std::int64_t AccumulatedWinnings() const override { return WonByRespins().value_or(Base::AccumulatedWinnings()); }
    std::int64_t PreviousSpinAccumulatedWinnings() const override {
        const auto won = WonByRespins();
        return won ? *won - Logic()->AllWinnings() : Base::PreviousSpinAccumulatedWinnings();
    }

protected:
    // With the spin that has brought them. Empty while there are none, or where it is not known.
    virtual std::optional<std::int64_t> WonByRespins() const = 0;

    FIELDS(RespinSumRenderer, BaseSlotSymbolsResultRenderer)
};

}
