#pragma once
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/features/clanchat/ClanChatContract.h"
#include "game/features/clanchat/IChatManager.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// The chat room of the player's clan. Joins the room whenever the socket opens, stores its messages and who is in it, and takes the clan's
// updates. The player's own messages are added only when the server has sent them back. If the connection is lost before that, they are
// sent again.
class ClanChatManager : public NodeMessagesReceiver, public virtual IClanChat, public virtual IChatStatus {
public:
    // Returns the manager, or null if the player may not see clans.
    static ClanChatManager* Find();

    Ref<IMessagingManager> TargetMessagingManager() const override { return ChatManager(); }
    void Destroy() override;

    bool IsConnectedToServer() const override;
    bool IsConnectedToRoom() const override;
    bool IsConnecteingToRoom() const override;
    void ConnectToChatRoom() override;
    void ConnectToNewChatServer() override;
    void DisconnectFromServer() override;

    // The messages and the count of unread ones are kept when the connection is lost, and forgotten when the player leaves the clan.
    const List<Ptr<ChatLogRecord>>& ChatLog() const { return chatLog; }
    const Dictionary<std::string, Ptr<ChatPlayerTO>>& ConnectedPlayers() const { return connectedPlayers; }
    // How many messages the player hasn't read. A message of his own counts, too, if he closes the chat before the server has sent it back.
    int UnreadMessages() const override { return unreadMessages; }
    void ClearUnreadMessages() override;

    // Sends a text to the clan's chat room. Returns false if the player isn't in the room.
    bool SendChatMsgToRoom(const std::string& message);
    void SendEmote(const std::string& emoteId);
    void BanPlayerFromClan(const std::string& playerId);
    void SendChatPlayerStatus(PlayerStatusEnum status, const std::string& meta = {}) override;

protected:
    void OnCreated() override;

private:
    static IChatManager* ChatManager();
    static void Announce(const char* eventType, Ptr<ChatLogRecord> message = {});

    void OnConnectedToServer();
    void OnClanToUpdate();
    void OnPlayerJoinedRoomMessage(Ptr<RoomInfoMessageSTO> room);
    void RepeatUnheard(std::int64_t heardUntil);
    void CountUnread(std::int64_t now);
    void OnPlayerHasNoRoomAccessMessage(Ptr<ChatNoRoomAccessMessageSTO> refusal);
    void OnNewPlayerEnteredRoomMessage(Ptr<PlayerEnteredRoomMessageSTO> player);
    void OnPlayerLeftRoomMessage(Ptr<PlayerLeftRoomMessageSTO> player);
    template <class Message> void LogUnread(MessageEvent event, const char* eventType);
    void OnPlayerStatusUpdated(Ptr<PlayerStatusUpdatedMessageSTO> status);
    void OnBanPlayerResultMessage(Ptr<ChatBanPlayerResultSTO> result);
    void OnCurrentPlayerBannedMessage(Ptr<ChatCurrentPlayerBannedSTO> ban);
    void OnChatClanUpdateMessage(Ptr<ChatClanUpdateMsgSTO> update);

    std::string loggedRoomId;
    List<Ptr<ChatLogRecord>> chatLog;
    List<std::string> unheard; // the player's messages that the server may not have received, as it hasn't sent them back yet
    Dictionary<std::string, Ptr<ChatPlayerTO>> connectedPlayers;
    int unreadMessages = 0;
    std::int64_t lastClanUpdateMsgBroadcast = 0;
};

}
