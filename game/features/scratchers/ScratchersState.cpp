#include "game/features/scratchers/ScratchersState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(ScratchersState)

void ScratchersState::UpdatePlayerScratchers(const List<Ptr<ScratcherTO>>& tickets) {
    scratchers = tickets.Where([](const Ptr<ScratcherTO>& ticket) { return bool(ticket); });
}

void ScratchersState::TakeBatchReply(const BaseBatchResponse& reply) {
    UpdatePlayerScratchers(reply.Shares.As<ScratchersBatchShare>()->Scratchers);
}

}
