#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor::Corvane {

// The inbox as the backend last sent it.
class InboxState : public StandingShare<InboxShare> {
protected:
    // Few purchases leave a message.
    void TakePurchaseReply(const StoreReply& reply) override;
};

}
