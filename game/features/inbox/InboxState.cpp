#include "game/features/inbox/InboxState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(InboxState)

void InboxState::TakeNews(const OtherMembers& shares) {
    if (const Ptr<InboxTO> inbox = shares.As<InboxShare>()->InboxTO) Records().InboxTO = inbox;
}

}
