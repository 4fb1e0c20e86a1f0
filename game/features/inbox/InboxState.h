#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor::Corvane {

// The inbox as the backend last sent it.
class InboxState : public FeatureStateOf<InboxSlice> {
protected:
    // A reply to a purchase or a spin contains the inbox only if there is something new in it. Otherwise `TakeNews` changes nothing.
    void TakePurchaseReply(const StoreReply& reply) override { TakeNews(reply.Slices); }
    void TakeSlotsReply(const SlotsReply& reply) override { TakeNews(reply.Slices); }

private:
    void TakeNews(const OtherMembers& slices);
};

}
