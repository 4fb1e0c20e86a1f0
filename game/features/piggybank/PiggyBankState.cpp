#include "game/features/piggybank/PiggyBankState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(PiggyBankState)

void PiggyBankState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad) {
    PiggyBankAmount = reply.PlayerTO->PiggyBankAmount;
    PiggyBankLevel = reply.PlayerTO->PiggyBankLevel;
    PiggyBankBreakCounter = reply.PlayerTO->PiggyBankBreakCounter;
}

void PiggyBankState::TakeSlotsReply(const SlotsReply& reply) {
    if (reply.kind != SlotsReply::Opening) PiggyBankAmount = reply.Shares.As<PiggyBankSlotsShare>()->PiggyBankAmount;
}

}
