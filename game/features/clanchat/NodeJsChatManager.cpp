/*
 * Keeps the player's one chat room on top of a socket connection: asks to enter, tracks the answer
 * and sends the room's requests. A join moves `access` to Asked, the server's reply in
 * `GenericOnMessageRecieved` moves it to Granted or back to None, and a connection that begins or
 * ends resets it. Requests other than a join are refused until access is granted, though
 * notifications are held back and go out on entry.
 */
#include "game/features/clanchat/NodeJsChatManager.h"

#include "game/CorvaneEngine.h"
#include "game/casino/modules/CasinoGameModule.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/features/clanchat/ChatEvents.h"

namespace Com::Velquor::Corvane {

namespace {

// Works out what the player is doing, for the join request. In a casino game the text is the
// game's name, and a non-empty `CompetitiveGameId` turns InGame into InBattle. Elsewhere the text
// is empty, and without the modules service the status is None.
std::pair<PlayerStatusEnum, std::string> PresentStatus() {
    const auto* modules = GameEngine::FindService<CorvaneGameModulesManger>();
    if (const Ref<CasinoGameModule> casino = modules ? Cast<CasinoGameModule>(modules->CurrentModule()) : nullptr)
        return {casino->CompetitiveGameId.empty() ? PlayerStatusEnum::InGame : PlayerStatusEnum::InBattle,
                ToText(casino->CurrentGameEnum())};
    return {modules && modules->IsInLobby() ? PlayerStatusEnum::Lobby : PlayerStatusEnum::None, ""};
}

}

// Sends the chat's events. When a connection begins or ends, it also notes that the player is in no room.
class NodeJsChatManager::ChatGameEventDispatcher final : public IMessagingGameEventDispatcher {
public:
    void OnConnected(IMessagingManager& socket) override { Begin(socket, ChatEvent::OnConnected); }
    // Leaves `access` as it was, unlike the two other handlers.
    void OnCommunicationError(IMessagingManager& socket) override {
        GameEngine::Dispatch<ChatEvent>(ChatEvent::OnCommunicationError, &dynamic_cast<NodeJsChatManager&>(socket));
    }
    void OnDisconnected(IMessagingManager& socket) override {
        GameEngine::DebugMsg("NodeJsChatManager ChatGameEventDispatcher.OnDisconnectedEvent");
        Begin(socket, ChatEvent::OnDisconnected);
    }

private:
    static void Begin(IMessagingManager& socket, const char* eventType) {
        auto& chat = dynamic_cast<NodeJsChatManager&>(socket);
        // Reset before the event goes out, so that a listener that responds by joining isn't
        // refused by the `IsConnectingToRoom` test in `JoinRoom`, and the Asked state it sets
        // isn't overwritten afterwards.
        chat.access = Access::None;
        GameEngine::Dispatch<ChatEvent>(eventType, &chat);
    }
};

// The dispatcher keeps no reference to this object. The socket comes with each call and is cast
// back, so the dispatcher can be created here, before the object is complete.
NodeJsChatManager::NodeJsChatManager(TextSource url, TextSource queryString, int pingMs)
    : NodeJSManager(std::move(url), std::move(queryString), Create<ChatGameEventDispatcher>(), pingMs) {}

// Passes `isSent` through, so that a request can be sent, announced and returned in one
// expression. The event tells whether the message was sent, not whether the server accepted it.
bool NodeJsChatManager::Report(bool isSent, const char* success, const char* failure) {
    GameEngine::Dispatch<ChatEvent>(isSent ? success : failure, this);
    return isSent;
}

// Refuses an empty id, and a second request while the first is unanswered. A call from inside a
// room is accepted: access then falls back to Asked, and the room's other requests are refused
// until the server answers.
bool NodeJsChatManager::JoinRoom(const std::string& newRoomId) {
    if (newRoomId.empty() || IsConnectingToRoom()) return false;
    // Stored before sending, since the request below reads it. It keeps the new id even if the
    // send fails.
    roomId = newRoomId;
    const auto [status, meta] = PresentStatus();
    const bool isSent =
        Send(CorvaneSocketsEventsEnum::REQUEST_JOIN_CHAT_ROOM, ChatRequestJoinRoomSTOData{{},
                                                                                          CorvaneEngine::PlayerId(),
                                                                                          ToText(CorvaneEngine::PlayerSecret()),
                                                                                          roomId,
                                                                                          CorvaneEngine::GameConfigVersion(),
                                                                                          int(status),
                                                                                          meta});
    // Asked blocks further joins until the server replies or the connection changes. After a
    // failed send, None lets the caller try again at once.
    access = isSent ? Access::Asked : Access::None;
    return Report(isSent, ChatEvent::OnConnectingToRoom, ChatEvent::OnFailedToConnectToRoom);
}

// Outside the room the `&&` stops before `Report`, so nothing is sent and no event goes out. A
// failure event therefore means that the player was in the room but the send failed.
bool NodeJsChatManager::SendChatMsgToRoom(const std::string& msg) {
    const ChatRequestSendMsgToRoomSTOData request{{}, CorvaneEngine::PlayerId(), roomId, msg};
    return IsConnectedToRoom() && Report(Send(CorvaneSocketsEventsEnum::CHAT_REQUEST_SEND_MESSAGE_TO_ROOM, request),
                                         ChatEvent::OnSendMessageSuccess, ChatEvent::OnSendMessageFailed);
}

bool NodeJsChatManager::SendEmoteToRoom(const std::string& emoteId) {
    const ChatRequestSendEmoteSTO request{{}, CorvaneEngine::PlayerId(), roomId, emoteId};
    return IsConnectedToRoom() && Report(Send(CorvaneSocketsEventsEnum::CHAT_EMOTE_INTO_SERVER, request), ChatEvent::OnSendEmoteSuccess,
                                         ChatEvent::OnSendMessageFailed);
}

bool NodeJsChatManager::SendPlayerStatusToRoom(PlayerStatusEnum status, const std::string& meta) {
    if (!IsConnectedToRoom()) return false;
    GameEngine::DebugMsg("Sending ChatRequestUpdateStatusSTO {0},{1}", status, meta);
    const ChatRequestUpdateStatusSTO request{{}, CorvaneEngine::PlayerId(), roomId, int(status), meta};
    return Report(Send(CorvaneSocketsEventsEnum::CHAT_PLAYER_STATUS_INTO_SERVER, request), ChatEvent::OnSendMessageSuccess,
                  ChatEvent::OnSendMessageFailed);
}

// Doesn't go through `Report`, so the returned flag is the only sign, and it tells just that the
// request was sent.
bool NodeJsChatManager::BanPlayerFromRoom(const std::string& toBanPlayerId) {
    const ChatRequestBanPlayerSTOData request{
        {}, CorvaneEngine::PlayerId(), ToText(CorvaneEngine::PlayerSecret()), roomId, toBanPlayerId, CorvaneEngine::GameConfigVersion()};
    return IsConnectedToRoom() && Send(CorvaneSocketsEventsEnum::CHAT_REQUEST_BAN_PLAYER, request);
}

bool NodeJsChatManager::SendChatNotificationsToRoom(const List<Ptr<ChatNotificationTO>>& notifications) {
    if (!IsConnectedToRoom()) {
        // After calls with list A and then list B outside the room, only B goes out on entry. The
        // false returned here means not sent yet.
        cachedChatNotifications = notifications;
        return false;
    }
    bool areAllSent = true;
    for (const Ptr<ChatNotificationTO>& notification : notifications) {
        // `&=` doesn't short-circuit, so a send that returns false doesn't hold back the
        // notifications after it. An empty list gives true.
        areAllSent &= Send(CorvaneSocketsEventsEnum::CHAT_REQUEST_CHAT_NOTIFICATION, ChatRequestSendNotificationSTOData::Of(*notification));
        GameEngine::Dispatch<ChatEvent>(ChatEvent::OnSendChatNotificationSuccess, this);
    }
    return areAllSent;
}

Ptr<BaseNodeJSIncomingMessageSTO> NodeJsChatManager::GenericOnMessageRecieved(const std::string& text) {
    const Ptr<BaseNodeJSIncomingMessageSTO> message = NodeJSManager::GenericOnMessageRecieved(text);
    const int event = message ? message->Event : 0;
    if (event == int(CorvaneSocketsEventsEnum::CHAT_PLAYER_JOINED_ROOM)) {
        access = Access::Granted;
        // Access must be granted before this call, or the list would go straight back into the
        // cache. The cache is emptied before sending, so that a later entry doesn't send the same
        // notifications again.
        Guarded([&] { SendChatNotificationsToRoom(std::exchange(cachedChatNotifications, {})); });
    } else if (event == int(CorvaneSocketsEventsEnum::CHAT_PLAYER_HAS_NO_ROOM_ACCESS)) {
        // Makes a new `JoinRoom` possible. Notifications that wait stay in the cache for the next
        // entry.
        access = Access::None;
        GameEngine::Dispatch<ChatEvent>(ChatEvent::OnFailedToConnectToRoom, this);
    }
    return message;
}

}
