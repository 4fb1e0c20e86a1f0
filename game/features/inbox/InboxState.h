#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor::Corvane {

// The inbox as the backend last sent it.
using InboxState = StandingShare<InboxShare>;

}
