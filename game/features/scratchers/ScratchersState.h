#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane {

// The player's scratch cards.
class ScratchersState : public PlayerShare {
public:
    ScratchersState() : PlayerShare(ShareOrder::Scratchers) {}

    List<Ptr<ScratcherTO>>& Scratchers() { return scratchers; }
    void UpdatePlayerScratchers(const List<Ptr<ScratcherTO>>& tickets);

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<Ptr<ScratcherTO>> scratchers;
};

}
