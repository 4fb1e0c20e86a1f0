#include "game/features/inbox/InboxState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(InboxState)

}
