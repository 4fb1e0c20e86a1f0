/*
 * Keeps the open chat rooms and each clan's stored log, and pushes what happens in a room to the
 * sockets of those present. The rooms are in one shared `OpenChatRooms`, while a clan's
 * `ChatArchive` is kept apart from them and outlasts its room. Whatever is said goes through
 * `Publish`, which logs it first and then broadcasts it if a room is open. Entering, leaving and
 * status changes are broadcast but not logged, so a client that comes later learns of them only
 * from the list of those present.
 */
#include "game/features/clanchat/server/ChatRooms.backend.h"

#include "game/features/clans/server/ClanRules.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

using RoomEvent = CorvaneSocketsEventsEnum;

Ptr<OpenChatRooms> AllRooms(Call& call) { return call.Core().Store().Shared().Get<OpenChatRooms>(); }

// Sends the message to all players in the room. It doesn't reach the bots there, as they have no socket.
void Broadcast(Call& call, const ChatRoom& room, RoomEvent event, const JsonValue& message) {
    for (const Ptr<ChatPlayerTO>& player : room.Present) call.Core().Sockets(ChatSocket).Push(player->PID, int(event), message);
}

// Adds the message to the room's log and sends it to everybody there, with the same time. A client that reconnects finds by that time which
// messages it has missed.
void Publish(Call& call, const std::string& clanId, RoomEvent event, JsonValue message, std::int64_t time) {
    const Ptr<ChatArchive> archive = ArchiveOf(call, clanId);
    // Keeps the times in a log strictly rising, so that no two messages share one. If the last was
    // 5000, a message for 5000 or 4000 gets 5001, and one for 7000 keeps its time.
    archive->LastTime = std::max(archive->LastTime + 1, time ? time : call.Now());
    message.Merge(JsonValue::Object({{"Code", 0}, {"Event", int(event)}, {"MsgTime", archive->LastTime}}));
    archive->Log.Add(message.ToText());
    // One message is added per call, so removing the oldest one is enough to hold the limit.
    if (archive->Log.Count() > ChatArchive::MostMessages) archive->Log.RemoveAt(0);
    if (const Ptr<ChatRoom> room = FindRoom(call, clanId)) Broadcast(call, *room, event, message);
}

JsonValue SignedBy(const Clan& clan, const std::string& memberId, const char* field, const std::string& value) {
    return JsonValue::Object({{"PID", memberId}, {"Callsign", clan.GetMemberNameById(memberId)}, {field, value}});
}

}

Ptr<ChatPlayerTO> ChatRoom::Find(const std::string& playerId) const {
    return Present.Find([&](const Ptr<ChatPlayerTO>& player) { return player->PID == playerId; });
}

Ptr<ChatRoom> FindRoom(Call& call, const std::string& clanId) {
    return AllRooms(call)->Rooms.Find([&](const Ptr<ChatRoom>& room) { return room->Id == clanId; });
}

Ptr<ChatRoom> RoomOf(Call& call, const std::string& playerId) {
    return AllRooms(call)->Rooms.Find([&](const Ptr<ChatRoom>& room) { return bool(room->Find(playerId)); });
}

Ptr<ChatArchive> ArchiveOf(Call& call, const std::string& clanId) { return call.Core().Store().Shared().Get<ChatArchive>(clanId); }

void EnterRoom(Call& call, ChatRoom& room, const ChatPlayerTO& player) {
    // Broadcast before the player is added, so the newcomer gets no message about himself.
    Broadcast(call, room, RoomEvent::CHAT_NEW_PLAYER_ENTERED_ROOM, JsonValueOf(player));
    room.Present.Add(Create<ChatPlayerTO>(player));
    if (const Ptr<Clan> clan = FindClan(call, room.Id)) SeeMember(call, *clan, player.PID);
}

void LeaveRoom(Call& call, const std::string& playerId) {
    const Ptr<ChatRoom> room = RoomOf(call, playerId);
    if (!room) return;
    const Ptr<ChatPlayerTO> player = room->Find(playerId);
    // Removed before the broadcast, so that he isn't sent his own departure. `player` is still
    // needed afterwards for the callsign.
    room->Present.Remove(player);
    Broadcast(call, *room, RoomEvent::CHAT_PLAYER_LEFT_ROOM, JsonValue::Object({{"PID", playerId}, {"Callsign", player->Callsign}}));
    // Closes the room once only bots are left. Their planned remarks go with it, but the archive
    // stays.
    if (room->Present.All([](const Ptr<ChatPlayerTO>& other) { return IsBot(other->PID); })) AllRooms(call)->Rooms.Remove(room);
}

void SetChatStatus(Call& call, ChatRoom& room, const std::string& playerId, int status, const std::string& meta) {
    // The player must be in the room already, as the result isn't checked here.
    const Ptr<ChatPlayerTO> player = room.Find(playerId);
    player->Status = status;
    player->Meta = meta;
    Broadcast(call, room, RoomEvent::CHAT_PLAYER_STATUS_OUT_OF_SERVER,
              JsonValue::Object({{"PID", playerId}, {"Status", status}, {"Meta", meta}}));
}

void SayInChat(Call& call, const Clan& clan, const std::string& memberId, const std::string& text, std::int64_t time) {
    Publish(call, clan.ClanId, RoomEvent::CHAT_NEW_MESSAGE_INTO_ROOM, SignedBy(clan, memberId, "Msg", text), time);
}

void EmoteInChat(Call& call, const Clan& clan, const std::string& memberId, const std::string& emoteId, std::int64_t time) {
    Publish(call, clan.ClanId, RoomEvent::CHAT_EMOTE_OUT_OF_SERVER, SignedBy(clan, memberId, "EmoteId", emoteId), time);
}

void PostToChat(Call& call, const ChatRequestSendNotificationSTOData& notification) {
    // The sender's entry comes before the notification and the remarks after it, so that clients
    // get them in a sensible order.
    LetBotEnter(call, notification.ClanId, notification.SenderId);
    Publish(call, notification.ClanId, RoomEvent::CHAT_CLAN_CHAT_NOTIFICATION, JsonValueOf(notification), 0);
    LetBotsRemark(call, notification.ClanId, notification.NotificationType, notification.SenderId, notification.Callsign);
}

}
