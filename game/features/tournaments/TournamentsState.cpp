#include "game/features/tournaments/TournamentsState.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentsContract.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(TournamentsState)

void TournamentsState::TakeBatchReply(const BaseBatchResponse& reply) {
    const auto stats = CorvaneEngine::PlayerStats();
    if (const std::int64_t bonus = reply.Shares.As<TournamentsBatchShare>()->BonusCIVTCurrency; bonus > 0) {
        stats->PlayerStatsTO()->InvitationalBalance = reply.InvitationalBalance;
        GameEngine::Dispatch<BaseCountEvent>(TournamentEvents::OnInvitationalStarted, "", bonus);
    }
    if (stats->InvitationalCurrency() > 0 && reply.InvitationalBalance < 1)
        GameEngine::Dispatch<BaseCountEvent>(TournamentEvents::OnInvitationalOutOfChips, "", 0);
}

}
