#pragma once
#include "game/casino/config/SlotsEnum.h"
#include "game/slots/celebration/BaseCoinShowerController.h"

namespace Com::Velquor::Corvane {

struct PaidJackpot {
    JackpotTypeEnum type = JackpotTypeEnum::None;
    std::int64_t coins = 0;
};

// The coin showers of a machine whose money symbols may carry a jackpot. The machine must list the jackpots to celebrate, as the reply pays
// them like any other amount, without their names.
class PaidJackpotsShowerController : public BaseCoinShowerController {
public:
    using BaseCoinShowerController::BaseCoinShowerController;

protected:
    // The jackpots that this spin has paid. Entries of type `None` are ignored.
    virtual List<PaidJackpot> PaidJackpots() const = 0;
    WonJackpots JackpotsOfThisSpin() const override;
};

}
