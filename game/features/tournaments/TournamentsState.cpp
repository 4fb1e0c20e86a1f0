#include "game/features/tournaments/TournamentsState.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(TournamentsState)

void TournamentsState::TakeBatchReply(const BaseBatchResponse& reply) {
    const auto stats = CorvaneEngine::PlayerStats();
    if (const std::int64_t bonus = reply.Shares.As<TournamentsBatchShare>()->BonusCIVTCurrency; bonus > 0) {
        stats->PlayerStatsTO()->InvitationalBalance = reply.InvitationalBalance;
        GameEngine::Dispatch<InvitationalTournamentEvent>(InvitationalTournamentEvent::Started, nullptr, bonus);
    }
    if (stats->InvitationalCurrency() > 0 && reply.InvitationalBalance < 1)
        GameEngine::Dispatch<InvitationalTournamentEvent>(InvitationalTournamentEvent::NoCoins);
}

}
