#include "game/features/scratchers/ScratchersState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(ScratchersState)

void ScratchersState::TakeBatchReply(const BaseBatchResponse& reply) {
    UpdatePlayerScratchers(reply.Shares.As<ScratchersBatchShare>()->Scratchers);
}

}
