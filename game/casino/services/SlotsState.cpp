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

// Every payload may tell of a game that his other device has left unfinished, also the one that comes as he leaves a machine. The next
// machine would end that game.
void SlotsState::TakePayload(const FetchPlayerServiceResponse& reply) { lastSpin = reply.Shares.As<SlotsShare>()->LastSpinSTO; }

// The backend counts this payload as read, too, so its unfinished game must be taken. But while he gives up a game, the payload may be from
// before that.
void SlotsState::TakeRefusedPayload(const FetchPlayerServiceResponse& reply) {
    if (!givingUp) lastSpin = reply.Shares.As<SlotsShare>()->LastSpinSTO;
}

}
