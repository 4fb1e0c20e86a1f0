#include "game/features/blackjack/BlackjackState.h"

#include "game/data/player/RecordIds.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BlackjackState)

void BlackjackState::SetPendingBlackjackGameSto(const JsonValue& game) { pendingGame = RecordIds::IfIdentified(game, "GameId"); }

void BlackjackState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) {
    if (road != RecordsRoad::Validation) SetPendingBlackjackGameSto(reply.Shares.As<BlackjackShare>()->PendingBlackjackGameSto);
}

}
