#include "game/casino/services/SlotsState.h"

#include "framework/core/GameEngine.h"
#include "game/casino/services/SlotsServices.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(SlotsState)

SlotsState& SlotsState::Get() { return *GameEngine::GetStateController<SlotsState>(); }

bool SlotsState::HasUnfinishedGame() const {
    return lastSpin &&
           (lastSpin->NumberOfFreeSpins > 0 || lastSpin->NumberOfBonusSpins > 0 || lastSpin->ResumeBaseGame || lastSpin->ResumeSpecialGame);
}

void SlotsState::GiveUpUnfinishedGame() {
    if (HasUnfinishedGame()) givingUp = Start(GivingUp());
    lastSpin = nullptr;
}

Routine SlotsState::GivingUp() {
    auto cancel = CancelResumeGameService({.hasSpinner = false});
    co_await cancel;
}

// Whoever leaves a machine hears by that, too, of a game that his other device has left. The next machine would end it.
void SlotsState::TakePayload(const FetchPlayerServiceResponse& reply) { lastSpin = reply.Shares.As<SlotsShare>()->LastSpinSTO; }

// The backend counts him as told by that, too. But what comes before its answer may be from before he gave the game up.
void SlotsState::TakeRefusedPayload(const FetchPlayerServiceResponse& reply) {
    if (!givingUp) lastSpin = reply.Shares.As<SlotsShare>()->LastSpinSTO;
}

}
