#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane {

// The player's scratch cards.
class ScratchersState : public PlayerShare {
public:
    ScratchersState() : PlayerShare(Place{50}) {}

    List<Ptr<ScratcherTO>>& Scratchers() { return scratchers; }
    void UpdatePlayerScratchers(const List<Ptr<ScratcherTO>>& tickets);
    // Removes a card that is being collected. The backend keeps listing it until then, and these lists must not bring it back.
    void TakeOut(const ScratcherTO& ticket);

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<Ptr<ScratcherTO>> scratchers;
    List<std::string> takenOut; // the `ScratcherGUID`s of cards that were taken out
};

}
