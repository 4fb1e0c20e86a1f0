#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor::Corvane {

// The inbox as the backend last sent it.
class InboxState : public StandingShare<InboxShare> {
protected:
    // `TakeNews` changes nothing if the reply has no inbox, as most of these have none.
    void TakePurchaseReply(const StoreReply& reply) override { TakeNews(reply.Shares); }
    void TakeSlotsReply(const SlotsReply& reply) override { TakeNews(reply.Shares); }

private:
    void TakeNews(const OtherMembers& shares);
};

}
