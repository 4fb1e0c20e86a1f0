#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/bingo/BingoRecords.h"

namespace Com::Velquor::Corvane {

class BingoState : public FeatureStateOf<BingoSlice> {
public:
    // The player's bingo card. Null until he has opened a machine, as only the replies to a machine's requests bring it.
    const Ptr<Backend::BingoCardTO>& BingoCardTO() const { return bingoCard; }
    // Replaces the card. `BingoManager` then sends an event for each thing that has changed, such as a new ball.
    void SetBingoCardTO(Ptr<Backend::BingoCardTO> card);

private:
    void TakeSlotsReply(const SlotsReply& reply) override;

    Ptr<Backend::BingoCardTO> bingoCard;
};

}
