#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/bingo/BingoRecords.h"

namespace Com::Velquor::Corvane {

// The player's bingo card.
class BingoState : public StandingShare<BingoShare> {
public:
    const JsonValue& BingoCardTO() const { return bingoCard; }
    void SetBingoCardTO(const JsonValue& card) { bingoCard = card; }

private:
    void TakeSlotsReply(const SlotsReply& reply) override;

    JsonValue bingoCard;
};

}
