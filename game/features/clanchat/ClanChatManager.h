#pragma once
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/features/clanchat/ClanChatContract.h"
#include "game/features/clanchat/IChatManager.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// The room of the player's clan: it joins whenever the socket opens, keeps what was said and who is there, and takes the clan's updates.
// What the player says is logged only when the server has echoed it. What a dead line has swallowed is said again in the next room.
class ClanChatManager : public NodeMessagesReceiver, public virtual IClanChat, public virtual IChatStatus {
public:
    // Null for a player who may not see clans.
    static ClanChatManager* Find();

    Ref<IMessagingManager> TargetMessagingManager() const override { return ChatManager(); }
    void Destroy() override;

    bool IsConnectedToServer() const override;
    bool IsConnectedToRoom() const override;
    bool IsConnecteingToRoom() const override;
    void ConnectToChatRoom() override;
    void ConnectToNewChatServer() override;
    void DisconnectFromServer() override;

    // The log and the count of unread messages outlast a lost connection. They go when he leaves that clan.
    const List<Ptr<ChatLogRecord>>& ChatLog() const { return chatLog; }
    const Dictionary<std::string, Ptr<ChatPlayerTO>>& ConnectedPlayers() const { return connectedPlayers; }
    // The player's own messages count too.
    int UnreadMessages() const override { return unreadMessages; }
    void ClearUnreadMessages() override;

    // False outside the room.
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
    List<std::string> unheard; // said, and not echoed yet
    Dictionary<std::string, Ptr<ChatPlayerTO>> connectedPlayers;
    int unreadMessages = 0;
    std::int64_t lastClanUpdateMsgBroadcast = 0;
};

}
