#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/features/clanchat/ChatRecords.h"
#include "game/features/clans/ClansContract.h"

namespace Com::Velquor::Corvane {

class IChatManager;

// An event of the chat. The client first connects to the chat's server, and then to the clan's room there.
struct ChatEvent : BaseGameEvent {
    static constexpr const char* OnConnected = "ChatEvent.OnConnected";
    static constexpr const char* OnCommunicationError = "ChatEvent.OnError";
    static constexpr const char* OnDisconnected = "ChatEvent.OnDisconnected";
    static constexpr const char* OnConnectingToRoom = "ChatEvent.OnConnectingToRoom";
    static constexpr const char* OnConnectedToRoom = "ChatEvent.OnConnectedToRoom";
    static constexpr const char* OnFailedToConnectToRoom = "ChatEvent.OnFailedToConnectToRoom";
    static constexpr const char* OnSendMessageSuccess = "ChatEvent.OnSendMessageSuccess";
    static constexpr const char* OnSendMessageFailed = "ChatEvent.OnSendMessageFailed";
    static constexpr const char* OnSendEmoteSuccess = "ChatEvent.OnSendEmoteSuccess";
    static constexpr const char* OnSendChatNotificationSuccess = "ChatEvent.OnSendChatNotificationSuccess";

    ChatEvent(std::string_view eventType, Ref<IChatManager> chatManager) : BaseGameEvent(eventType), ChatManager(std::move(chatManager)) {}

    Ref<IChatManager> ChatManager;
};

// An event in the clan's chat room. Those that other features listen to are declared in `ClansChatEvents`.
struct ClansChatEvent : ChatEvent, ClansChatEvents {
    static constexpr const char* OnNewPlayerEnteredRoom = "ClansChatEvent.OnNewPlayerEnteredRoom";
    static constexpr const char* OnPlayerLeftRoom = "ClansChatEvent.OnPlayerLeftRoom";
    static constexpr const char* OnIncomingStatusUpdated = "ClansChatEvent.OnIncomingStatusUpdated";
    static constexpr const char* OnBanPlayerFromChatSuccess = "ClansChatEvent.OnBanPlayerFromChatSuccess";
    static constexpr const char* OnBanPlayerFromChatFailed = "ClansChatEvent.OnBanPlayerFromChatFailed";

    ClansChatEvent(std::string_view eventType, Ref<IChatManager> chatManager, Ptr<ChatLogRecord> message = {})
        : ChatEvent(eventType, std::move(chatManager)), Message(std::move(message)) {}

    // The server's message, to be cast to its own type: `Cast<NewChatMessageSTO>(event.Message)`.
    Ptr<ChatLogRecord> Message;
};

}
