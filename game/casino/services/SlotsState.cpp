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

// Always stores the unfinished game in the player's data. He may have left it on another device, and would lose it by opening a machine.
void SlotsState::TakePayload(const FetchPlayerServiceResponse& reply) { lastSpin = reply.Shares.As<SlotsShare>()->LastSpinSTO; }

// Called if the rest of the player's data is refused. Stores the unfinished game all the same, as the server now takes it as known to the
// client. But while the player gives up a game, the data may still contain that one.
void SlotsState::TakeRefusedPayload(const FetchPlayerServiceResponse& reply) {
    if (!givingUp) lastSpin = reply.Shares.As<SlotsShare>()->LastSpinSTO;
}

}
