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
    // The backend goes on listing a card until it has been asked for its prize, and the player may look for the next one before that.
    void TakeOut(const ScratcherTO& ticket);

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<Ptr<ScratcherTO>> scratchers;
    List<std::string> takenOut; // their GUIDs
};

}
