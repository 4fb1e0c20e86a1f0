#include "game/features/tournaments/mini/MiniTournamentsState.h"

#include "game/casino/services/BaseSlotDataSTO.h"
#include "game/features/tournaments/mini/MiniTournamentManager.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(MiniTournamentsState)

void MiniTournamentsState::TakeSlotsReply(const SlotsReply& reply) {
    if (auto* manager = GameEngine::FindService<MiniTournamentManager>(); manager && reply.kind == SlotsReply::Spin)
        manager->UpdateDetails(reply.Slices.As<MiniTournamentsSlotsSlice>()->ActiveMiniTournamentDetailsTO,
                               reply.SlotData.AllWinnings() > 0);
}

}
