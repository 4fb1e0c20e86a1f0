#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/blackjack/BlackjackRecords.h"

namespace Com::Velquor::Corvane {

// Stores the hand that the player has left unfinished, so that he can go on with it, and the token that the next request sends back to the
// backend.
class BlackjackState : public FeatureState {
public:
    static BlackjackState& Get();

    // The player's unfinished hand; null if there is none. A record with an empty `GameId` also means that there is none.
    const Ptr<BlackjackGameSTO>& PendingBlackjackGameSto() const { return pendingGame; }
    void SetPendingBlackjackGameSto(const Ptr<BlackjackGameSTO>& game);
    // The unfinished hand, or null if it belongs to an invitational tournament that is over.
    Ptr<BlackjackGameSTO> ResumableGame() const;
    // Gives up the player's unfinished hand, so that he loses its stakes. Also tells the backend, which would otherwise offer him the hand
    // again.
    void GiveUpPendingGame();

    // The token of the latest reply, which the next request sends back. Never log it.
    std::int64_t BJToken = 0;

private:
    void TakePayload(const FetchPlayerServiceResponse& reply) override;
    void TakeEssentials(const FetchPlayerServiceResponse& reply) override;
    Routine GivingUp(std::string gameId);

    Ptr<BlackjackGameSTO> pendingGame;
    Running givingUp;
};

}
