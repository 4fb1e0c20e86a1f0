#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/blackjack/BlackjackRecords.h"

namespace Com::Velquor::Corvane {

// The hand that the player has left unfinished, and the token of his next action.
class BlackjackState : public PlayerShare {
public:
    static BlackjackState& Get();

    // A game without a GameId is none.
    const Ptr<BlackjackGameSTO>& PendingBlackjackGameSto() const { return pendingGame; }
    void SetPendingBlackjackGameSto(const Ptr<BlackjackGameSTO>& game);
    // The same, unless it belongs to an invitational tournament that is over.
    Ptr<BlackjackGameSTO> ResumableGame() const;
    // Tells the backend too, or the next fetch would offer the hand again. Its stakes are lost.
    void GiveUpPendingGame();

    std::int64_t BJToken = 0; // a credential: never log it; 0 for a hand that the backend has just told of

private:
    void TakePayload(const FetchPlayerServiceResponse& reply) override;
    void TakeRefusedPayload(const FetchPlayerServiceResponse& reply) override;
    Routine GivingUp(std::string gameId);

    Ptr<BlackjackGameSTO> pendingGame;
    Running givingUp;
};

}
