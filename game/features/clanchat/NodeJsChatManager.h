#pragma once
#include "framework/services/sockets/NodeJSManager.h"
#include "game/features/clanchat/IChatManager.h"

namespace Com::Velquor::Corvane {

// The chat's socket. It is created at the start-up if the player may see clans, and connected while he is in one.
class NodeJsChatManager : public NodeJSManager, public virtual IChatManager {
public:
    NodeJsChatManager(TextSource url, TextSource queryString, int pingMs);

    const std::string& RoomId() const override { return roomId; }
    bool IsConnectingToRoom() const override { return access == Access::Asked; }
    bool IsConnectedToRoom() const override { return access == Access::Granted && IsConnected(); }

    bool JoinRoom(const std::string& newRoomId) override;
    bool SendChatMsgToRoom(const std::string& msg) override;
    bool SendEmoteToRoom(const std::string& emoteId) override;
    bool SendChatNotificationsToRoom(const List<Ptr<ChatNotificationTO>>& notifications) override;
    bool BanPlayerFromRoom(const std::string& toBanPlayerId) override;
    bool SendPlayerStatusToRoom(PlayerStatusEnum status, const std::string& meta) override;

protected:
    Ptr<BaseNodeJSIncomingMessageSTO> GenericOnMessageRecieved(const std::string& text) override;

private:
    class ChatGameEventDispatcher;
    // Whether the player has asked to enter the room on this connection, and whether the server has let him in.
    enum class Access { None, Asked, Granted };

    bool Report(bool isSent, const char* success, const char* failure);

    std::string roomId;
    Access access = Access::None;
    List<Ptr<ChatNotificationTO>> cachedChatNotifications;
};

}
