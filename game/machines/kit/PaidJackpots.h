#pragma once
#include "game/casino/config/SlotsEnum.h"
#include "game/slots/celebration/BaseCoinShowerController.h"

namespace Com::Velquor::Corvane {

struct PaidJackpot {
    JackpotTypeEnum type = JackpotTypeEnum::None;
    std::int64_t coins = 0;
};

// For money symbols that are jackpots. They are paid like all others, so the reply names none, but the message does.
class PaidJackpotsShowerController : public BaseCoinShowerController {
public:
    using BaseCoinShowerController::BaseCoinShowerController;

protected:
    // Those of this spin. An entry that is none may be among them.
    virtual List<PaidJackpot> PaidJackpots() const = 0;
    WonJackpots JackpotsOfThisSpin() const override;
};

}
