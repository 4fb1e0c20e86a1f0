#include "game/casino/logic/SlotsViewEvent.h"

#include "game/casino/logic/BaseSlotsLogicController.h"

namespace Com::Velquor::Corvane {

std::string SlotsViewEvent::ItemId() const { return OwnerController ? OwnerController->SlotsConfigVO()->Id : ""; }

int SlotsViewEvent::PendingSpinMultiplierBetLevel() const {
    return OwnerController->SlotsConfigVO()->GetSpinMultiplierBetLevel(PendingBet);
}

}
