#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane {

// The player's scratch cards.
class ScratchersState : public PlayerShare {
public:
    ScratchersState() : PlayerShare(ShareOrder::Scratchers) {}

    const JsonValue& Scratchers() const { return scratchers; }
    void UpdatePlayerScratchers(const JsonValue& tickets) { scratchers = tickets; }

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    JsonValue scratchers;
};

}
