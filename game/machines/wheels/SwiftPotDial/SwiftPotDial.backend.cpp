#include "backend/slots/Spin.h"
#include "game/machines/wheels/SwiftPotDial/SwiftPotDialSlotDataSTO.h"

namespace Com::Velquor::Server::SwiftPotDial {

namespace {

void MarkPurchase(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.Kept<Corvane::Backend::SwiftPotDialSlotDataSTO>().IsHyperBonus = true;
}

const MachineHooks hooks("SwiftPotDial", {.prepare = MarkPurchase});

}

}
