#include "game/casino/logic/SlotEvents.h"

#include "game/casino/logic/BaseSlotsLogicController.h"

namespace Com::Velquor::Corvane {

std::string SlotsControllerEvent::ItemId() const { return SlotsController ? SlotsController->SlotsConfigVO()->Id : ""; }

}
