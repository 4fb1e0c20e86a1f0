#pragma once
#include "framework/services/sockets/IMessagingManager.h"
#include "game/features/clanchat/ChatRecords.h"

namespace Com::Velquor::Corvane {

// The chat's socket, which is in one room at a time. Each request answers whether it was sent; all but the first need the room.
class IChatManager : public virtual IMessagingManager {
public:
    // The one that was last asked for.
    virtual const std::string& RoomId() const = 0;
    virtual bool IsConnectingToRoom() const = 0;
    virtual bool IsConnectedToRoom() const = 0;

    virtual bool JoinRoom(const std::string& roomId) = 0;
    virtual bool SendChatMsgToRoom(const std::string& msg) = 0;
    virtual bool SendEmoteToRoom(const std::string& emoteId) = 0;
    // Outside the room, the latest list waits for it.
    virtual bool SendChatNotificationsToRoom(const List<Ptr<ChatNotificationTO>>& notifications) = 0;
    virtual bool BanPlayerFromRoom(const std::string& toBanPlayerId) = 0;
    virtual bool SendPlayerStatusToRoom(PlayerStatusEnum status, const std::string& meta) = 0;
};

}
