#include "game/features/tournaments/TournamentsState.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/hud/stats/PlayerStatsView.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(TournamentsState)

// Takes over what the player gets when he buys an entry to the invitational tournament: his code for it, and how many unused entries he now
// has. Replies to other purchases have no code.
void TournamentsState::TakePurchaseReply(const StoreReply& reply) {
    const auto slice = reply.Slices.As<TournamentsSlice>();
    if (slice->InvitationalCode.empty()) return;
    Records().InvitationalCode = slice->InvitationalCode;
    Records().InvitationalSeats = slice->InvitationalSeats;
}

void TournamentsState::TakeBatchReply(const BaseBatchResponse& reply) {
    const auto stats = CorvaneEngine::PlayerStats();
    if (const std::int64_t bonus = reply.Slices.As<TournamentsBatchSlice>()->BonusCIVTCurrency; bonus > 0) {
        stats->PlayerStatsTO()->InvitationalBalance = reply.InvitationalBalance;
        Start(AnnouncingChips(bonus));
    }
    if (stats->InvitationalCurrency() > 0 && reply.InvitationalBalance < 1)
        GameEngine::Dispatch<InvitationalTournamentEvent>(InvitationalTournamentEvent::NoCoins);
}

// Tells the player that he has got chips to bet in an invitational tournament. If the game is still starting, waits until there is a top
// bar.
Routine TournamentsState::AnnouncingChips(std::int64_t bonus) {
    while (!PlayerStatsView::Current()) co_await NextFrame{};
    GameEngine::Dispatch<InvitationalTournamentEvent>(InvitationalTournamentEvent::Started, nullptr, bonus);
}

}
