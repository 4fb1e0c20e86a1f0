#include "game/features/inbox/InboxState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(InboxState)

void InboxState::TakePurchaseReply(const StoreReply& reply) {
    if (const Ptr<InboxTO> inbox = reply.Shares.As<InboxShare>()->InboxTO) Records().InboxTO = inbox;
}

}
