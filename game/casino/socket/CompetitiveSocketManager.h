#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/services/sockets/NodeJSManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The game's socket, which is open from the end of the start-up. Each feature receives its own messages through a NodeMessagesReceiver.
class CompetitiveSocketManager : public NodeJSManager {
public:
    using NodeJSManager::NodeJSManager;
};

class CompetitiveMessagingManagerEvent : public BaseGameEvent {
public:
    static constexpr const char* OnConnected = "CompetitiveMessagingManagerEvent.OnConnected";
    static constexpr const char* OnDisconnected = "CompetitiveMessagingManagerEvent.OnDisconnected";
    static constexpr const char* OnError = "CompetitiveMessagingManagerEvent.OnError";

    CompetitiveMessagingManagerEvent(std::string_view eventType, Ref<IMessagingManager> manager)
        : BaseGameEvent(eventType), MessagingManager(std::move(manager)) {}

    Ref<IMessagingManager> MessagingManager;
};

}
