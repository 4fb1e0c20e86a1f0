#include "game/features/gamepass/GamePassState.h"

#include "framework/core/GameEngine.h"
#include "game/features/gamepass/GamePassContract.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(GamePassState)

void GamePassState::UpdateGamePassPlayerTO(const JsonValue& pass) {
    playerGamePass = pass;
    GameEngine::DispatchEvent(GamePassEvents::OnGamePassStateUpdated);
}

void GamePassState::TakeBatchReply(const BaseBatchResponse& reply) {
    UpdateGamePassPlayerTO(reply.Shares.As<GamePassBatchShare>()->PlayerGamePass);
}

}
