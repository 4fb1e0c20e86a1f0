#include "game/casino/services/SlotsState.h"

#include "framework/core/GameEngine.h"
#include "game/casino/services/SlotsServiceResponse.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(SlotsState)

SlotsState& SlotsState::Get() { return *GameEngine::GetStateController<SlotsState>(); }

bool SlotsState::HasUnfinishedGame() const {
    return lastSpin &&
           (lastSpin->NumberOfFreeSpins > 0 || lastSpin->NumberOfBonusSpins > 0 || lastSpin->ResumeBaseGame || lastSpin->ResumeSpecialGame);
}

// Whoever leaves a machine hears by that, too, of a game that his other device has left. The next machine would end it.
void SlotsState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad) {
    lastSpin = reply.Shares.As<SlotsShare>()->LastSpinSTO;
}

}
