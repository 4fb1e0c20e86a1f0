#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/hostchat/HostChatRecords.h"

namespace Com::Velquor::Corvane {

// What the chat with a VIP's host signs in with.
class HostChatState : public StandingShare<HostChatShare> {
public:
    const std::string& IntercomiOSKey() const { return Records().IntercomIOSKey; }
};

}
