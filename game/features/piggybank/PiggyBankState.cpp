#include "game/features/piggybank/PiggyBankState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(PiggyBankState)

void PiggyBankState::TakePlayer(const PlayerStatsTO& player) {
    PiggyBankAmount = player.PiggyBankAmount;
    PiggyBankLevel = player.PiggyBankLevel;
    PiggyBankBreakCounter = player.PiggyBankBreakCounter;
}

void PiggyBankState::TakeSlotsReply(const SlotsReply& reply) {
    if (reply.kind != SlotsReply::Opening) PiggyBankAmount = reply.Slices.As<PiggyBankSlotsSlice>()->PiggyBankAmount;
}

}
