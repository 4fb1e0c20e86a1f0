#include "game/features/blackjack/BlackjackState.h"

#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/features/blackjack/BlackjackServices.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/popups/UnseenWin.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BlackjackState)

static bool CheckIfInvitationalIsOver(const BlackjackGameSTO& game) {
    if (!game.IsFromCIVT) return false;
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    return !tournaments || !tournaments->RunningInvitational() || tournaments->TournamentId(true) != game.InvitationalId;
}

constexpr const char* UnseenRoundKey = "Blackjack.UnseenRound";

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

void BlackjackState::SetRoundUnseen(bool isUnseen) {
    if (isUnseen) GameEngine::LocalPlayerDataManager()->SetBool(UnseenRoundKey, true);
    else if (!BackendGatewayErrorHandler::IsShowingPopup()) GameEngine::LocalPlayerDataManager()->DeleteEntry(UnseenRoundKey);
}

Routine BlackjackState::GivingUp(std::string gameId) {
    auto cancel = BlackjackCancelResumeService(CorvaneEngine::PlayerId(), gameId, {.hasSpinner = false});
    co_await cancel;
}

// Whoever leaves a machine hears by that, too, of a hand that his other device has left. An older token is not that hand's.
void BlackjackState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad) {
    const Ptr<BlackjackShare> share = reply.Shares.As<BlackjackShare>();
    SetPendingBlackjackGameSto(share->PendingBlackjackGameSto);
    if (pendingGame) BJToken = 0;
    if (!GameEngine::LocalPlayerDataManager()->HasEntry(UnseenRoundKey)) return;
    SetRoundUnseen(false);
    if (!pendingGame) UnseenWin::Keep("BlackjackUnseen", share->LastRoundWin, true);
}

// As with the machines' unfinished game.
void BlackjackState::TakeRefusedPayload(const FetchPlayerServiceResponse& reply) {
    if (!givingUp) TakePayload(reply, RecordsRoad::Fetch);
}

}
