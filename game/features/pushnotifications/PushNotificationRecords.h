#pragma once
#include "framework/services/sockets/MessageRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// The development backend has no push service, and sends its notifications over the game socket.
struct StandInPushSTO : BaseNodeJSIncomingMessageSTO {
    static constexpr int Number = 9900;

    std::string Title, Text, CampaignId, DeepLinkId;

    FIELDS(StandInPushSTO, BaseNodeJSIncomingMessageSTO, Title, Text, CampaignId, DeepLinkId)
};

}
