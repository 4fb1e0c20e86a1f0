#pragma once
#include "framework/services/sockets/MessageRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// A push notification from the development backend, which has no push service and sends it over the game's socket.
struct StandInPushSTO : BaseNodeJSIncomingMessageSTO {
    static constexpr int Number = 9900;

    std::string Title, Text, CampaignId, DeepLinkId;

    FIELDS(StandInPushSTO, BaseNodeJSIncomingMessageSTO, Title, Text, CampaignId, DeepLinkId)
};

}
