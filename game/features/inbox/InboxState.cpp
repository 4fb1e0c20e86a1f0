#include "game/features/inbox/InboxState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(InboxState)

void InboxState::TakeNews(const OtherMembers& slices) {
    if (const Ptr<InboxTO> inbox = slices.As<InboxSlice>()->InboxTO) Records().InboxTO = inbox;
}

}
