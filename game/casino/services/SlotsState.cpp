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

// The player's data may always contain a game that he has left unfinished on another device. It must be taken, as opening a machine would
// end that game.
void SlotsState::TakePayload(const FetchPlayerServiceResponse& reply) { lastSpin = reply.Shares.As<SlotsShare>()->LastSpinSTO; }

// Called if the payload as a whole is refused. The server thinks that the client knows of the unfinished game in it, so that is taken all
// the same. But while the player gives up a game, the payload may still contain that one.
void SlotsState::TakeRefusedPayload(const FetchPlayerServiceResponse& reply) {
    if (!givingUp) lastSpin = reply.Shares.As<SlotsShare>()->LastSpinSTO;
}

}
