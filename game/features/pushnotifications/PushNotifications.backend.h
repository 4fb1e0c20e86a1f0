#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

struct PushNotification {
    std::string Title, Text, CampaignId;
    std::string DeepLinkId; // of the reward that a tap on it claims

    FIELDS(PushNotification, void, Title, Text, CampaignId, DeepLinkId)
};

// Sends it to the calling player. It reaches only a running game whose device is registered; false when there is none.
bool SendPushNotification(Call& call, const PushNotification& notification);

}
