#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

struct PushNotification {
    std::string Title, Text, CampaignId;
    std::string DeepLinkId; // the id of the reward that the player claims by tapping the notification

    FIELDS(PushNotification, void, Title, Text, CampaignId, DeepLinkId)
};

// Sends a notification to the calling player. False if his game isn't running, or if its device isn't registered.
bool SendPushNotification(Call& call, const PushNotification& notification);

}
