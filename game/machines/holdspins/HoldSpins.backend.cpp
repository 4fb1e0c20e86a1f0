#include "backend/slots/Spin.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Server {

namespace {

// Respins of the base game count what they win from nothing, so that the win meter agrees with their message.
void CountRespinsApart(Spin& spin) {
    const bool isFirst = spin.kind == Spin::Kind::Respin && !spin.Last<Corvane::Backend::BaseRespinSlotDataSTO>().IsRespin;
    if (isFirst && spin.IsInBaseGame()) spin.round.won = 0;
}

const MachineHooks hooks("holdSpins", {.prepare = CountRespinsApart});

}

}
