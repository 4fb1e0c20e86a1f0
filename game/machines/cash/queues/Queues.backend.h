#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/cash/queues/QueueRecords.h"

// The prizes that wait over the reels. A machine of the family registers
//     const MachineHooks hooks("RiverIdol", PrizeQueues::HooksOf<RiverIdolSlotDataSTO>());
// or calls these from its own hooks.
namespace Com::Velquor::Server::PrizeQueues {

using Corvane::Backend::QueueWords;

// A caller and its holders come together only when the outcome asks for them.
void Prepare(Spin& spin, const QueueWords& words);
// Pays the front prize of that queue, from 2 to 4.
void Award(Spin& spin, const QueueWords& words, int queue);
// Pays those that have come down. Then each queue moves on by one prize.
void Settle(Spin& spin, const QueueWords& words);
void Describe(Spin& spin, const QueueWords& words);

template <class Record> MachineHooks::Set HooksOf() {
    return {.prepare = [](Spin& spin) { Prepare(spin, Record::OwnWords); },
            .settle = [](Spin& spin) { Settle(spin, Record::OwnWords); },
            .describe = [](Spin& spin) { Describe(spin, Record::OwnWords); }};
}

}
