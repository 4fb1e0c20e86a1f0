/*
 * Replaces the client's card list with that of each batch reply, leaving out null entries and
 * cards already taken out.
 */
#include "game/features/scratchers/ScratchersState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(ScratchersState)

void ScratchersState::UpdatePlayerScratchers(const List<Ptr<ScratcherTO>>& tickets) {
    scratchers = tickets.Where([this](const Ptr<ScratcherTO>& ticket) { return ticket && !takenOut.Contains(ticket->ScratcherGUID); });
}

void ScratchersState::TakeOut(const ScratcherTO& ticket) {
    // Must come before the update, which finds the card to drop by this list.
    takenOut.Add(ticket.ScratcherGUID);
    UpdatePlayerScratchers(List(scratchers));
}

void ScratchersState::TakeBatchReply(const BaseBatchResponse& reply) {
    UpdatePlayerScratchers(reply.Slices.As<ScratchersBatchSlice>()->Scratchers);
}

}
