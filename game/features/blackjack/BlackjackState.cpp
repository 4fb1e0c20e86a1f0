#include "game/features/blackjack/BlackjackState.h"

#include "game/CorvaneEngine.h"
#include "game/features/blackjack/BlackjackServices.h"
#include "game/features/tournaments/TournamentsContract.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BlackjackState)

static bool CheckIfInvitationalIsOver(const BlackjackGameSTO& game) {
    if (!game.IsFromCIVT) return false;
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    return !tournaments || !tournaments->RunningInvitational() || tournaments->TournamentId(true) != game.InvitationalId;
}

BlackjackState& BlackjackState::Get() { return *GameEngine::GetStateController<BlackjackState>(); }

void BlackjackState::SetPendingBlackjackGameSto(const Ptr<BlackjackGameSTO>& game) {
    pendingGame = game && !game->GameId.empty() ? game : nullptr;
    if (pendingGame) pendingGame->Sanitize();
}

Ptr<BlackjackGameSTO> BlackjackState::ResumableGame() const {
    return pendingGame && !CheckIfInvitationalIsOver(*pendingGame) ? pendingGame : nullptr;
}

void BlackjackState::GiveUpPendingGame() {
    if (const auto game = std::exchange(pendingGame, {})) givingUp = Start(GivingUp(game->GameId));
}

Routine BlackjackState::GivingUp(std::string gameId) {
    auto cancel = BlackjackCancelResumeService(CorvaneEngine::PlayerId(), gameId, {.hasSpinner = false});
    co_await cancel;
}

void BlackjackState::TakePayload(const FetchPlayerServiceResponse& reply) {
    SetPendingBlackjackGameSto(reply.Slices.As<BlackjackSlice>()->PendingBlackjackGameSto);
}

// Stores the unfinished hand even if the rest of the reply is out of date. The player must be told of it, as he loses its stake if he
// begins another. While he gives up a hand, ignores the reply, as it may still contain that hand.
void BlackjackState::TakeEssentials(const FetchPlayerServiceResponse& reply) {
    if (!givingUp) TakePayload(reply);
}

}
