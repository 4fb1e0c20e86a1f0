#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor::Corvane {

// The inbox as the backend last sent it.
class InboxState : public FeatureStateOf<InboxSlice> {
protected:
    // Most replies to purchases and spins contain no inbox. `TakeNews` then changes nothing.
    void TakePurchaseReply(const StoreReply& reply) override { TakeNews(reply.Slices); }
    void TakeSlotsReply(const SlotsReply& reply) override { TakeNews(reply.Slices); }

private:
    void TakeNews(const OtherMembers& slices);
};

}
