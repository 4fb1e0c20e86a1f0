#include "game/features/bingo/BingoState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BingoState)

void BingoState::TakeSlotsReply(const SlotsReply& reply) { SetBingoCardTO(reply.Shares.As<BingoSlotsShare>()->BingoCardTO); }

}
