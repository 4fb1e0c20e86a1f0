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

// Takes over which game the server knows as unfinished. The player may have left it on another device. If the client didn't know of it, he
// would lose it when he opens a machine, as a new game ends the unfinished one.
void SlotsState::TakePayload(const FetchPlayerServiceResponse& reply) { lastSpin = reply.Slices.As<SlotsSlice>()->LastSpinSTO; }

// Takes the game that the player has left unfinished even from a reply whose balances may be out of date, as he would lose the game if he
// opened a machine. Does nothing while he is giving up such a game, as the reply may still contain it.
void SlotsState::TakeEssentials(const FetchPlayerServiceResponse& reply) {
    if (!givingUp) lastSpin = reply.Slices.As<SlotsSlice>()->LastSpinSTO;
}

}
