/*
 * Holds the latest bingo card from the machine replies and lets `BingoManager` announce what
 * changed.
 */
#include "game/features/bingo/BingoState.h"

#include "framework/core/GameEngine.h"
#include "game/features/bingo/BingoManager.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(BingoState)

void BingoState::SetBingoCardTO(Ptr<Backend::BingoCardTO> card) {
    // Stores the new card first, as the manager reads it back through this class.
    const Ptr<Backend::BingoCardTO> previous = std::exchange(bingoCard, card);
    if (auto* manager = GameEngine::FindService<BingoManager>(); manager && card) manager->DispatchDeltaEvents(previous, *card);
}

void BingoState::TakeSlotsReply(const SlotsReply& reply) { SetBingoCardTO(reply.Slices.As<BingoSlotsSlice>()->BingoCardTO); }

}
