#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/hostchat/HostChatRecords.h"

namespace Com::Velquor::Corvane {

// Stores the credentials for the chat with the player's VIP host.
class HostChatState : public FeatureStateOf<HostChatSlice> {};

}
