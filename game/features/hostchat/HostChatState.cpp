/*
 * Registers the state controller from which `InGameHostManager` reads its login.
 */
#include "game/features/hostchat/HostChatState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(HostChatState)

}
