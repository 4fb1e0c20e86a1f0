#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/blackjack/BlackjackRecords.h"

namespace Com::Velquor::Corvane {

// The hand that the player has left unfinished, and the token of his next action.
class BlackjackState : public PlayerShare {
public:
    // A game without a GameId is none.
    const JsonValue& PendingBlackjackGameSto() const { return pendingGame; }
    void SetPendingBlackjackGameSto(const JsonValue& game);

    std::int64_t BJToken = 0; // a credential: never log it

private:
    void TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) override;

    JsonValue pendingGame;
};

}
