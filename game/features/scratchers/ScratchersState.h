#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane {

// The scratch cards that the player has won and not collected yet.
class ScratchersState : public FeatureState {
public:
    ScratchersState() : FeatureState(Place{50}) {}

    List<Ptr<ScratcherTO>>& Scratchers() { return scratchers; }
    void UpdatePlayerScratchers(const List<Ptr<ScratcherTO>>& tickets);
    // Removes a card for good, when the request to collect it is sent. Replies may still list the card until the backend has paid it.
    void TakeOut(const ScratcherTO& ticket);

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<Ptr<ScratcherTO>> scratchers;
    List<std::string> takenOut; // the `ScratcherGUID`s of the cards that `TakeOut` has removed, as replies may still list them
};

}
