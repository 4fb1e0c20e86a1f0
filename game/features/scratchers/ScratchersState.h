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
    // Leaves the card out of the next replies' lists, where the backend has it until it is collected.
    void TakeOut(const ScratcherTO& ticket);

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<Ptr<ScratcherTO>> scratchers;
    List<std::string> takenOut; // their GUIDs
};

}
