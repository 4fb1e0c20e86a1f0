#pragma once
#include "game/casino/config/SlotsEnum.h"
#include "game/slots/celebration/BaseCoinShowerController.h"

namespace Com::Velquor::Corvane {

struct PaidJackpot {
    JackpotTypeEnum type = JackpotTypeEnum::None;
    std::int64_t coins = 0;
};

// The coin showers of a machine whose money symbols may be jackpots. These are paid like all others, so the reply names no jackpot, but the
// message does.
class PaidJackpotsShowerController : public BaseCoinShowerController {
public:
    using BaseCoinShowerController::BaseCoinShowerController;

protected:
    // The jackpots that this spin has paid. Entries that are none may be among them.
    virtual List<PaidJackpot> PaidJackpots() const = 0;
    WonJackpots JackpotsOfThisSpin() const override;
};

}
