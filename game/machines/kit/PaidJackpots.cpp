#include "game/machines/kit/PaidJackpots.h"

#include "game/slots/celebration/JackpotName.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

BaseCoinShowerController::WonJackpots PaidJackpotsShowerController::JackpotsOfThisSpin() const {
    WonJackpots won = BaseCoinShowerController::JackpotsOfThisSpin();
    PaidJackpot highest;
    for (const PaidJackpot& paid : PaidJackpots()) {
        if (paid.type == JackpotTypeEnum::None) continue;
        won.coins = Saturate::Add(won.coins, paid.coins);
        if (paid.coins > highest.coins) highest = paid;
    }
    const BaseSlotsMachineView& machine = *homeView->SlotMachineView();
    const auto jackpot = JackpotsOf(machine).Find([&](const PoolRow& row) { return row->JackpotTypeEnum() == highest.type; });
    if (jackpot) won.name = CallOut({jackpot}, won.coins >= machine.ActiveController()->AllWinnings());
    return won;
}

}
