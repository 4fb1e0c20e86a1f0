#pragma once
#include "framework/services/sockets/IMessagingManager.h"
#include "game/features/clanchat/ChatRecords.h"

namespace Com::Velquor::Corvane {

// The chat's socket, which can be in one room at a time. The requests return whether they were sent. All but `JoinRoom` need the player to
// be in the room.
class IChatManager : public virtual IMessagingManager {
public:
    // The room that `JoinRoom` was last called with.
    virtual const std::string& RoomId() const = 0;
    virtual bool IsConnectingToRoom() const = 0;
    virtual bool IsConnectedToRoom() const = 0;

    virtual bool JoinRoom(const std::string& roomId) = 0;
    virtual bool SendChatMsgToRoom(const std::string& msg) = 0;
    virtual bool SendEmoteToRoom(const std::string& emoteId) = 0;
    // Sends notifications to the clan's chat. If the player isn't in the room, they are sent when he enters it, and replace any others that
    // wait for that.
    virtual bool SendChatNotificationsToRoom(const List<Ptr<ChatNotificationTO>>& notifications) = 0;
    virtual bool BanPlayerFromRoom(const std::string& toBanPlayerId) = 0;
    virtual bool SendPlayerStatusToRoom(PlayerStatusEnum status, const std::string& meta) = 0;
};

}
