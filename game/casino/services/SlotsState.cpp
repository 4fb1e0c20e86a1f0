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

// Replaces the unfinished game by the server's. The player may have left one on another device, and would lose it by opening a machine.
void SlotsState::TakePayload(const FetchPlayerServiceResponse& reply) { lastSpin = reply.Slices.As<SlotsSlice>()->LastSpinSTO; }

// Takes only the unfinished game from a reply whose other data the client ignores, as the player would otherwise lose that game by opening
// a machine. Not while he is giving a game up, as `reply` may still contain it.
void SlotsState::TakeRefusedPayload(const FetchPlayerServiceResponse& reply) {
    if (!givingUp) lastSpin = reply.Slices.As<SlotsSlice>()->LastSpinSTO;
}

}
