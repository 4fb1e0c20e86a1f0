#include "game/features/hostchat/HostChatState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(HostChatState)

void HostChatState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) {
    if (road != RecordsRoad::Validation) StandingShare::TakePayload(reply, road);
}

}
