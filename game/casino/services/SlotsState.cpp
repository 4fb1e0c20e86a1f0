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

// Remembers the game that the player has left unfinished, perhaps on another device, so that he can resume it.
void SlotsState::TakePayload(const FetchPlayerServiceResponse& reply) { lastSpin = reply.Slices.As<SlotsSlice>()->LastSpinSTO; }

// Remembers the unfinished game, too. While the request to give it up is running, does nothing, as the reply may still contain that game.
void SlotsState::TakeEssentials(const FetchPlayerServiceResponse& reply) {
    if (!givingUp) lastSpin = reply.Slices.As<SlotsSlice>()->LastSpinSTO;
}

}
