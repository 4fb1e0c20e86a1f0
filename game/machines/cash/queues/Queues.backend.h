#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/cash/queues/QueueRecords.h"

// On some machines, prizes queue up over three of the reels. A spin can win the first prize of each queue, and after each spin all queues
// move on by one prize. Such a machine registers
//     const MachineHooks hooks("RiverIdol", PrizeQueues::HooksOf<RiverIdolSlotDataSTO>());
// or calls the functions below from its own hooks.
namespace Com::Velquor::Server::PrizeQueues {

using Corvane::Backend::QueueSlotDataSTO;

// Makes sure that a spin wins prizes from the queues only if the outcome asks for that. A prize needs both symbols of `QueueWords`. If the
// step's `see` names neither, this keeps one of the two off the reels.
void Prepare(Spin& spin, const QueueSlotDataSTO& record);
// Pays the front prize of a queue. `queue` is the number of the reel below it, from 2 to 4.
void Award(Spin& spin, int queue);
// Pays the prizes that this spin has won from the queues. Then takes the first prize out of each queue, and adds a new one at its end.
void Settle(Spin& spin, QueueSlotDataSTO& record);
void Describe(Spin& spin, QueueSlotDataSTO& record);

template <class Record> MachineHooks::Set HooksOf() {
    return {.prepare = [](Spin& spin) { Prepare(spin, spin.Record<Record>()); },
            .settle = [](Spin& spin) { Settle(spin, spin.Record<Record>()); },
            .describe = [](Spin& spin) { Describe(spin, spin.Record<Record>()); }};
}

}
