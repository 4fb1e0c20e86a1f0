#include "game/features/clanchat/ClanChatManager.h"

#include "engine/core/text/Parse.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clanchat/ChatEvents.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/quests/QuestsState.h"

namespace Com::Velquor::Corvane {

namespace {

// What this client does when the player's clan has changed: send an event, take over the clan's new record, fetch the player's data, or
// remove him from the clan.
struct UpdateEffects {
    bool announces = false, applies = true, refetches = false, isKicked = false;
};

UpdateEffects EffectsOf(const ChatClanUpdateMsgSTO& update) {
    using enum ClanUpdateMessageTypeEnum;
    const bool isAboutHim = update.ToPlayerId == CorvaneEngine::PlayerId();
    switch (update.Type()) {
    case MemberRequest:
    case AutoAcceptChanged: return {.announces = ClansManager::IsClanAdmin(), .applies = ClansManager::IsClanAdmin()};
    case QuestUpdate: return {.announces = update.ClanTo && update.ClanTo->IsValidTo()};
    case MemberKicked: return {.applies = !isAboutHim, .refetches = isAboutHim, .isKicked = isAboutHim};
    case MemberLeft: return {.announces = true, .applies = update.SenderId != CorvaneEngine::PlayerId()};
    case Promoted:
    case Demoted: return {.announces = true, .refetches = isAboutHim};
    default: return {};
    }
}

std::string ReadUntilKey(const std::string& roomId) { return "ClanChatManager.ReadUntil." + roomId; }

bool IsOwnText(const Ptr<ChatLogRecord>& record) {
    const auto message = Cast<NewChatMessageSTO>(record);
    return message && message->PID == CorvaneEngine::PlayerId();
}

}

ClanChatManager* ClanChatManager::Find() { return GameEngine::FindService<ClanChatManager>(); }
IChatManager* ClanChatManager::ChatManager() { return GameEngine::FindService<IChatManager>(); }

void ClanChatManager::Announce(const char* eventType, Ptr<ChatLogRecord> message) {
    GameEngine::Dispatch<ClansChatEvent>(eventType, ChatManager(), std::move(message));
}

void ClanChatManager::OnCreated() {
    using enum CorvaneSocketsEventsEnum;
    using Own = ClanChatManager;
    GameEngine::AddEventListener(ChatEvent::OnConnected, {this, &Own::OnConnectedToServer});
    GameEngine::AddEventListener(BasePlayerStateEvent::OnClanToUpdate, {this, &Own::OnClanToUpdate}, Priority::High);
    ListenToMessage<RoomInfoMessageSTO>(CHAT_PLAYER_JOINED_ROOM, {this, &Own::OnPlayerJoinedRoomMessage});
    ListenToMessage<ChatNoRoomAccessMessageSTO>(CHAT_PLAYER_HAS_NO_ROOM_ACCESS, {this, &Own::OnPlayerHasNoRoomAccessMessage});
    ListenToMessage<PlayerEnteredRoomMessageSTO>(CHAT_NEW_PLAYER_ENTERED_ROOM, {this, &Own::OnNewPlayerEnteredRoomMessage});
    ListenToMessage<PlayerLeftRoomMessageSTO>(CHAT_PLAYER_LEFT_ROOM, {this, &Own::OnPlayerLeftRoomMessage});
    LogUnread<NewChatMessageSTO>(CHAT_NEW_MESSAGE_INTO_ROOM, ClansChatEvent::OnNewChatMessage);
    LogUnread<NewChatEmoteMessageSTO>(CHAT_EMOTE_OUT_OF_SERVER, ClansChatEvent::OnIncomingChatEmote);
    ListenToMessage<PlayerStatusUpdatedMessageSTO>(CHAT_PLAYER_STATUS_OUT_OF_SERVER, {this, &Own::OnPlayerStatusUpdated});
    ListenToMessage<ChatBanPlayerResultSTO>(CHAT_BAN_PLAYER_RESULT, {this, &Own::OnBanPlayerResultMessage});
    ListenToMessage<ChatCurrentPlayerBannedSTO>(CHAT_ON_CURRENT_PLAYER_BAN, {this, &Own::OnCurrentPlayerBannedMessage});
    ListenToMessage<ChatClanUpdateMsgSTO>(CHAT_CLAN_UPDATE_FROM_SERVER, {this, &Own::OnChatClanUpdateMessage});
    LogUnread<ChatClanChatNotificationMsgSTO>(CHAT_CLAN_CHAT_NOTIFICATION, ClansChatEvent::OnIncomingChatNotification);
}

void ClanChatManager::Destroy() {
    GameEngine::RemoveEventListener(ChatEvent::OnConnected, {this, &ClanChatManager::OnConnectedToServer});
    GameEngine::RemoveEventListener(BasePlayerStateEvent::OnClanToUpdate, {this, &ClanChatManager::OnClanToUpdate});
    NodeMessagesReceiver::Destroy();
}

bool ClanChatManager::IsConnectedToServer() const { return ChatManager() && ChatManager()->IsConnected(); }
bool ClanChatManager::IsConnecteingToRoom() const { return ChatManager() && ChatManager()->IsConnectingToRoom(); }

// Whether the player is in the room of his present clan. False if he is still in the room of a clan that he has left on another device.
bool ClanChatManager::IsConnectedToRoom() const {
    return ChatManager() && ChatManager()->IsConnectedToRoom() && ChatManager()->RoomId() == ClansManager::CurrentClanId();
}

void ClanChatManager::ConnectToChatRoom() {
    IChatManager* chat = ChatManager();
    if (!ClansManager::ClanEnabledForUser() || !chat || chat->ServerURL().empty()) return;
    if (chat->IsConnected()) chat->JoinRoom(ClansManager::CurrentClanId());
    else chat->Connect(true);
}

void ClanChatManager::ConnectToNewChatServer() {
    if (IChatManager* chat = ChatManager()) chat->Connect(true);
}

void ClanChatManager::DisconnectFromServer() {
    if (IChatManager* chat = ChatManager()) chat->Disconnect();
}

void ClanChatManager::OnConnectedToServer() {
    GameEngine::LogEntry("Clans connected to chat server");
    if (ClansManager::CurrentClanId().empty()) return GameEngine::LogEntry("Player has no clan id, abort join room on connection.");
    GameEngine::LogEntry("Joinning clan chat room");
    ChatManager()->JoinRoom(ClansManager::CurrentClanId());
}

// Called when the player's clan may have changed. If he is in none now, closes the chat's connection. Forgets the messages of a
// clan that he has left.
void ClanChatManager::OnClanToUpdate() {
    if (!ClansManager::IsInClan()) DisconnectFromServer();
    if (loggedRoomId == ClansManager::CurrentClanId()) return;
    chatLog.Clear();
    unheard.Clear();
    connectedPlayers.Clear();
    ClearUnreadMessages();
}

void ClanChatManager::ClearUnreadMessages() {
    unreadMessages = 0;
    if (!chatLog.IsEmpty()) GameEngine::LocalPlayerDataManager()->SetString(ReadUntilKey(loggedRoomId), ToText(chatLog.Last()->MsgTime));
}

// Messages count as unread if they came after the last one that the player has read, and after he joined the clan.
void ClanChatManager::CountUnread(std::int64_t now) {
    const auto device = GameEngine::LocalPlayerDataManager();
    const auto member = ClansManager::CurrentMemberTO();
    const std::int64_t readUntil =
        std::max(Parse::Long(device->GetString(ReadUntilKey(loggedRoomId))).value_or(now), member ? member->JoinTimestamp * 1000 : 0);
    if (readUntil == now) device->SetString(ReadUntilKey(loggedRoomId), ToText(now));
    unreadMessages = chatLog.Count([&](const Ptr<ChatLogRecord>& record) { return record->MsgTime > readUntil && !IsOwnText(record); });
}

bool ClanChatManager::SendChatMsgToRoom(const std::string& message) {
    IChatManager* chat = ChatManager();
    const bool isSent = chat && chat->SendChatMsgToRoom(message);
    if (isSent) unheard.Add(message);
    return isSent;
}

// Sends the player's latest messages again if they are missing in the room's log. Ignores what the log has from before `heardUntil`, as he
// may have written the same text earlier.
void ClanChatManager::RepeatUnheard(std::int64_t heardUntil) {
    const auto isEcho = [&](const Ptr<ChatLogRecord>& record, const std::string& text) {
        return record->MsgTime > heardUntil && IsOwnText(record) && Cast<NewChatMessageSTO>(record)->Msg == text;
    };
    for (const std::string& text : std::exchange(unheard, {}))
        if (!chatLog.Any([&](const Ptr<ChatLogRecord>& record) { return isEcho(record, text); })) SendChatMsgToRoom(text);
}

void ClanChatManager::SendEmote(const std::string& emoteId) {
    if (IChatManager* chat = ChatManager()) chat->SendEmoteToRoom(emoteId);
}

void ClanChatManager::BanPlayerFromClan(const std::string& playerId) {
    if (IChatManager* chat = ChatManager()) chat->BanPlayerFromRoom(playerId);
}

void ClanChatManager::SendChatPlayerStatus(PlayerStatusEnum status, const std::string& meta) {
    if (IChatManager* chat = ChatManager()) chat->SendPlayerStatusToRoom(status, meta);
}

void ClanChatManager::OnPlayerJoinedRoomMessage(Ptr<RoomInfoMessageSTO> room) {
    loggedRoomId = room->RoomId;
    connectedPlayers.Clear();
    for (const Ptr<ChatPlayerTO>& player : room->PlayersInfo)
        if (player && player->IsValid() && !connectedPlayers.Contains(player->PID)) connectedPlayers.Set(player->PID, player);
    std::int64_t heardUntil = 0;
    for (const Ptr<ChatLogRecord>& record : chatLog) heardUntil = std::max(heardUntil, record->MsgTime);
    chatLog = room->LogList();
    chatLog.Sort([](const Ptr<ChatLogRecord>& a, const Ptr<ChatLogRecord>& b) { return a->MsgTime < b->MsgTime; });
    CountUnread(room->MsgTime);
    Announce(ClansChatEvent::OnLogReplaced);
    RepeatUnheard(heardUntil);

    // The clan was changed while the player was away, so fetch it again.
    if (room->LastClanUpdateMsgBroadcast > lastClanUpdateMsgBroadcast) {
        lastClanUpdateMsgBroadcast = room->LastClanUpdateMsgBroadcast;
        CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
    }
    Announce(ChatEvent::OnConnectedToRoom);
    GameEngine::DebugMsg("OnPlayerJoinedRoomMessage {0}", room->RoomId);
}

// Called if the server doesn't let the player into the room. He may have been removed from the clan, so fetches the clan again.
void ClanChatManager::OnPlayerHasNoRoomAccessMessage(Ptr<ChatNoRoomAccessMessageSTO> refusal) {
    GameEngine::DebugMsg("OnPlayerHasNoRoomAccessMessage {0}", refusal->RoomId);
    ClansManager::Get().RequestMyClanInfo();
}

void ClanChatManager::OnNewPlayerEnteredRoomMessage(Ptr<PlayerEnteredRoomMessageSTO> player) {
    GameEngine::DebugMsg("OnNewPlayerEnteredRoomMessage {0}", player->PID);
    chatLog.Add(player);
    if (!connectedPlayers.Contains(player->PID))
        connectedPlayers.Set(player->PID, Create<ChatPlayerTO>(ChatPlayerTO{player->PID, player->Callsign, player->Status, player->Meta}));
    Announce(ClansChatEvent::OnNewPlayerEnteredRoom, player);
}

void ClanChatManager::OnPlayerLeftRoomMessage(Ptr<PlayerLeftRoomMessageSTO> player) {
    GameEngine::DebugMsg("OnPlayerLeftRoomMessage {0}", player->PID);
    chatLog.Add(player);
    connectedPlayers.Remove(player->PID);
    Announce(ClansChatEvent::OnPlayerLeftRoom, player);
}

template <class Message> void ClanChatManager::LogUnread(MessageEvent event, const char* eventType) {
    ListenToMessage<Message>(event, {this, [this, eventType](Ptr<Message> message) {
                                         GameEngine::DebugMsg(eventType);
                                         // If the player has written this message, it is the first one in `unheard`: the server sends his
                                         // messages back in their order, though perhaps with changed words.
                                         if (IsOwnText(message) && !unheard.IsEmpty()) unheard.RemoveAt(0);
                                         ++unreadMessages;
                                         Announce(eventType, chatLog.Add(message));
                                     }});
}

void ClanChatManager::OnPlayerStatusUpdated(Ptr<PlayerStatusUpdatedMessageSTO> status) {
    GameEngine::DebugMsg("OnPlayerStatusUpdated {0}", status->PID);
    if (const Ptr<ChatPlayerTO> player = connectedPlayers.Get(status->PID)) {
        player->Status = status->Status;
        player->Meta = status->Meta;
    }
    Announce(ClansChatEvent::OnIncomingStatusUpdated, status);
}

void ClanChatManager::OnBanPlayerResultMessage(Ptr<ChatBanPlayerResultSTO> result) {
    const bool isBanned = !result->BannedPlayerId.empty();
    Announce(isBanned ? ClansChatEvent::OnBanPlayerFromChatSuccess : ClansChatEvent::OnBanPlayerFromChatFailed, result);
    GameEngine::DebugMsg("OnBanPlayerResultMessage success = [{0}] Banned Player [{1}]", isBanned, result->BannedPlayerId);
}

void ClanChatManager::OnCurrentPlayerBannedMessage(Ptr<ChatCurrentPlayerBannedSTO> ban) {
    Announce(ClansEvent::OnCurrentPlayerBanned, ban);
    GameEngine::DebugMsg("OnCurrentPlayerBannedMessage by admin [{0}]", ban->AdminCallsign);
}

void ClanChatManager::OnChatClanUpdateMessage(Ptr<ChatClanUpdateMsgSTO> update) {
    GameEngine::DebugMsg(ToJson(*update));
    lastClanUpdateMsgBroadcast = update->LastClanUpdateMsgBroadcast;
    ClansManager::FollowChatServer(update->ChatServerUrl);

    const UpdateEffects effects = EffectsOf(*update);
    if (effects.isKicked) ClansManager::Get().OnPlayerKickedFromClan();
    if (effects.announces) Announce(ClansChatEvent::OnClanUpdateRequestViaSocket, update);
    if (effects.applies) ClansManager::Get().OnClanUpdateMessageFromSockets(update->ClanTo);
    if (update->ClanQuestTo && update->ClanQuestTo->IsValidSerialization())
        GameEngine::GetStateController<QuestsState>()->UpdateActiveClanQuestTO(update->ClanQuestTo);
    if (effects.refetches || update->LoadInbox) CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
}

}
