#include "backend/Dates.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/features/clanchat/server/ChatRooms.backend.h"
#include "game/features/clans/server/ClanRules.backend.h"
#include "game/features/emotes/EmotesRecords.h"

// The messages that players send over the chat socket. The sender is always the socket's player, whatever id or name the message contains.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

using enum CorvaneSocketsEventsEnum;

constexpr int MostWaitingNews = 20, LongestMeta = 64;
constexpr std::int64_t LongAbsenceMs = 2 * Dates::DayMs;
// The clan is told of a jackpot only if it pays at least this many times the bet, as smaller ones are won too often.
constexpr double FewestBetsWorthTelling = 25;

// News about a player, such as a jackpot, which his client posts in the clan's chat. `Unsent` has those that the client doesn't know yet,
// and `Given` those that it knows but hasn't posted.
struct ChatNews {
    List<Ptr<ChatNotificationTO>> Unsent, Given;

    FIELDS(ChatNews, void, Unsent, Given)
};

// The clan chat room that the player has entered last, and when.
struct ChatVisit {
    std::string RoomId;
    std::int64_t Time = 0;

    FIELDS(ChatVisit, void, RoomId, Time)
};

void PushInChat(Call& call, const std::string& playerId, CorvaneSocketsEventsEnum event, JsonValue message) {
    call.Core().Sockets(ChatSocket).Push(playerId, int(event), std::move(message));
}

// Sends a message only to the player's device that has just asked, and not to his others.
void AnswerInChat(Call& call, CorvaneSocketsEventsEnum event, JsonValue message) {
    call.Core().Sockets(ChatSocket).Answer(call.Player().Id(), int(event), std::move(message));
}

JsonValue RefusalOf(const std::string& playerId, const std::string& roomId) {
    return JsonValue::Object({{"PlayerId", playerId}, {"RoomId", roomId}});
}

void RefuseRoom(Call& call, const std::string& roomId) {
    AnswerInChat(call, CHAT_PLAYER_HAS_NO_ROOM_ACCESS, RefusalOf(call.Player().Id(), roomId));
}

// The player's room, if its id is `roomId`. Otherwise tells his client that he isn't in that room, and returns null.
Ptr<ChatRoom> RoomNamed(Call& call, const std::string& roomId) {
    const Ptr<ChatRoom> room = RoomOf(call, call.Player().Id());
    if (room && room->Id == roomId) return room;
    RefuseRoom(call, roomId);
    return nullptr;
}

// The first `length` characters, with line breaks and other control characters replaced by spaces.
std::string OneLine(const std::string& text, int length) {
    std::u32string characters = Text::Decode(Text::Left(text, length));
    std::ranges::replace_if(
        characters, [](char32_t character) { return character < U' '; }, U' ');
    return Text::Encode(characters);
}

void JoinRoom(Call& call, const JsonValue& data) {
    const auto request = FromJsonValue<ChatRequestJoinRoomSTOData>(data);
    const std::string& playerId = call.Player().Id();
    if (call.Player().Peek<ChatTrouble>().IsCut) return;
    const Ptr<Clan> clan = ClanOf(call);
    if (!clan || clan->ClanId != request->RoomId || request->PlayerSecret != ToText(call.Player().Secret()) ||
        ArchiveOf(call, clan->ClanId)->BannedIds.Contains(playerId))
        return RefuseRoom(call, request->RoomId);

    Ptr<ChatRoom> room = FindRoom(call, clan->ClanId);
    if (!room) {
        room = call.Core().Store().Shared().Get<OpenChatRooms>()->Rooms.Add(Create<ChatRoom>(ChatRoom{.Id = clan->ClanId}));
        GatherChatBots(call, *clan, *room);
    }
    const std::string meta = OneLine(request->Meta, LongestMeta);
    // Another device of the player may be in the room already.
    if (room->Find(playerId)) SetChatStatus(call, *room, playerId, request->Status, meta);
    else EnterRoom(call, *room, {playerId, clan->GetMemberNameById(playerId), request->Status, meta});

    RoomInfoMessageSTO info;
    info.RoomId = room->Id;
    info.PIDS = room->Present.Select([](const Ptr<ChatPlayerTO>& player) { return player->PID; });
    info.PlayersInfo = room->Present;
    info.Log = ArchiveOf(call, room->Id)->Log;
    info.LastClanUpdateMsgBroadcast = clan->UpdateStamp;
    AnswerInChat(call, CHAT_PLAYER_JOINED_ROOM, JsonValueOf(info));

    const ChatVisit last = std::exchange(*call.Player().Get<ChatVisit>(), {room->Id, call.Now()});
    if (last.RoomId != room->Id) LetClanNotice(call, "Newcomer");
    else if (call.Now() - last.Time > LongAbsenceMs) LetClanNotice(call, "Return");
}

void OnChatConnected(Call& call, const JsonValue&) {
    if (call.Player().Peek<ChatTrouble>().IsCut) call.Core().Sockets(ChatSocket).Close(call.Player().Id(), "Cut on command");
}

// Tells the players in the clan's chat room what has changed in the clan. If one of them is no longer a member, he is told, too, and is
// then removed from the room.
void TellRoomOfChange(Call& call, const Clan& clan, const ClanChange& change) {
    if (const Ptr<ChatRoom> room = FindRoom(call, clan.ClanId))
        for (const std::string& id : room->Present.Select([](const Ptr<ChatPlayerTO>& player) { return player->PID; })) {
            if (!IsBot(id)) PushInChat(call, id, CHAT_CLAN_UPDATE_FROM_SERVER, ClanUpdateFor(call, clan, change, id));
            if (!clan.GetMemberById(id)) LeaveRoom(call, id);
        }
    Player& shared = call.Core().Store().Shared();
    if (clan.Members.IsEmpty()) shared.Remove<ChatArchive>(clan.ClanId);
    else if (shared.Has<ChatArchive>(clan.ClanId))
        ArchiveOf(call, clan.ClanId)->BannedIds.RemoveAll([&](const std::string& id) { return !clan.GetMemberById(id); });
}

void SendMessage(Call& call, const JsonValue& data) {
    const auto request = FromJsonValue<ChatRequestSendMsgToRoomSTOData>(data);
    const std::string text = OneLine(request->ChatMsg, int(call.Config().WholeSetting("ClanChatMsgMaxLength")));
    const Ptr<ChatRoom> room = RoomNamed(call, request->RoomId);
    if (!room || Text::IsBlank(text)) return;
    SayInChat(call, *ClanOf(call), call.Player().Id(), text);
    LetBotsReply(call, *room, room->Find(call.Player().Id())->Callsign, text);
}

void SendEmote(Call& call, const JsonValue& data) {
    const auto request = FromJsonValue<ChatRequestSendEmoteSTO>(data);
    if (RoomNamed(call, request->RoomId) && call.Config().Rows<EmoteInfoVO>("EmotesInfo").Contains(request->EmoteId))
        EmoteInChat(call, *ClanOf(call), call.Player().Id(), request->EmoteId);
}

void UpdateStatus(Call& call, const JsonValue& data) {
    const auto request = FromJsonValue<ChatRequestUpdateStatusSTO>(data);
    if (const Ptr<ChatRoom> room = RoomNamed(call, request->RoomId))
        SetChatStatus(call, *room, call.Player().Id(), request->Status, OneLine(request->Meta, LongestMeta));
}

// Bans a member from the clan's chat. Only an admin may do that, and not to another admin.
void BanPlayer(Call& call, const JsonValue& data) {
    const auto request = FromJsonValue<ChatRequestBanPlayerSTOData>(data);
    if (!RoomNamed(call, request->RoomId)) return;
    const Ptr<Clan> clan = ClanOf(call);
    const std::string &adminId = call.Player().Id(), &bannedId = request->BanPlayerId;
    ChatBanPlayerResultSTO result;
    result.Result = 1;
    if (clan->Admins.Contains(adminId) && request->AdminSecret == ToText(call.Player().Secret()) && clan->GetMemberById(bannedId) &&
        !clan->Admins.Contains(bannedId)) {
        result.Result = 0;
        result.BannedPlayerId = bannedId;
        result.BannedPlayerCallsign = clan->GetMemberNameById(bannedId);
        List<std::string>& banned = ArchiveOf(call, clan->ClanId)->BannedIds;
        if (!banned.Contains(bannedId)) banned.Add(bannedId);
        LeaveRoom(call, bannedId);
        PushInChat(call, bannedId, CHAT_ON_CURRENT_PLAYER_BAN,
                   JsonValue::Object({{"PlayerId", bannedId}, {"AdminCallsign", clan->GetMemberNameById(adminId)}}));
        PushInChat(call, bannedId, CHAT_PLAYER_HAS_NO_ROOM_ACCESS, RefusalOf(bannedId, clan->ClanId));
    }
    AnswerInChat(call, CHAT_BAN_PLAYER_RESULT, JsonValueOf(result));
}

void GiveNews(Call& call, OtherMembers& slices) {
    if (!call.Player().Has<ChatNews>() || call.Player().Peek<ChatNews>().Unsent.IsEmpty()) return;
    const Ptr<ChatNews> news = call.Player().Get<ChatNews>();
    news->Given.AddRange(news->Unsent);
    while (news->Given.Count() > MostWaitingNews) news->Given.RemoveAt(0);
    slices.Add(ChatBatchSlice{std::exchange(news->Unsent, {})});
}

// Posts news in the clan's chat room when a client asks for it, such as that its player has won a jackpot. The client can only post news
// that the backend has given it, and each only once, so that nobody can invent a jackpot.
void RelayNews(Call& call, const JsonValue& data) {
    const auto request = FromJsonValue<ChatRequestSendNotificationSTOData>(data);
    const Ptr<ChatRoom> room = RoomOf(call, call.Player().Id());
    List<Ptr<ChatNotificationTO>>& given = call.Player().Get<ChatNews>()->Given;
    const auto isThat = [&](const auto& one) { return ToJson(ChatRequestSendNotificationSTOData::Of(*one)) == ToJson(*request); };
    if (room && room->Id == request->ClanId && given.Remove(given.Find(isThat))) PostToChat(call, *request);
}

// Takes the player out of his clan's chat room. Also posts the news about him there that his client knows but hasn't posted yet.
void LeaveChat(Call& call, const JsonValue&) {
    LeaveRoom(call, call.Player().Id());
    for (const Ptr<ChatNotificationTO>& news : std::exchange(call.Player().Get<ChatNews>()->Given, {}))
        if (news->ClanId == ClanIdOf(call)) PostToChat(call, ChatRequestSendNotificationSTOData::Of(*news));
}

void NoteJackpots(Call& call, const Spin& spin, JsonValue&) {
    const auto note = [&](const std::string& rowId, std::int64_t coins) {
        if (const Ptr<Clan> clan = coins > 0 && coins >= spin.TimesBet(FewestBetsWorthTelling) ? ClanOf(call) : nullptr;
            clan && call.Config().FlagSetting("IsClanJPChatNotificationAllowed"))
            NotifyClanChat(call, *clan, call.Player().Id(), ChatNotificationTypeEnum::JackpotWin,
                           {.ProgressivesVoId = rowId, .Amount = coins, .GameId = spin.machine.plan.title});
    };
    // The clan isn't told of a machine's own jackpot that was won with chips, as it pays only chips. Mystery jackpots always pay coins.
    if (!spin.IsForChips()) note(spin.record.ProgressiveVoId, spin.record.ProgressivesWins);
    note(spin.record.MysteryProgressiveVoId, spin.record.MysteryProgressivesWins);
}

void NoteSharedPurchase(Call& call, const Clan& clan, const std::string& memberId, std::int64_t coins) {
    if (coins > 0) NotifyClanChat(call, clan, memberId, ChatNotificationTypeEnum::PurchaseShare, {.LoadInbox = true, .Amount = coins});
}

void NoteBrokenBank(Call& call, const Clan& clan, const std::string& memberId) {
    NotifyClanChat(
        call, clan, memberId, ChatNotificationTypeEnum::BrokenPiggyBank,
        {.Amount = clan.PiggyBankAmount, .NumberOfUsers = clan.PiggyBankFrenzyContributors.Count(), .ResetTime = clan.PiggyBankResetsAt});
}

const SocketMessage chatMessages[] = {
    {ChatSocket, SocketMessage::Connected, OnChatConnected},      {ChatSocket, SocketMessage::Disconnected, LeaveChat},
    {ChatSocket, int(REQUEST_JOIN_CHAT_ROOM), JoinRoom},          {ChatSocket, int(CHAT_REQUEST_SEND_MESSAGE_TO_ROOM), SendMessage},
    {ChatSocket, int(CHAT_REQUEST_BAN_PLAYER), BanPlayer},        {ChatSocket, int(CHAT_EMOTE_INTO_SERVER), SendEmote},
    {ChatSocket, int(CHAT_REQUEST_CHAT_NOTIFICATION), RelayNews}, {ChatSocket, int(CHAT_PLAYER_STATUS_INTO_SERVER), UpdateStatus}};

const PlayerPayloadHook chatAddress([](Call& call, FetchPlayerServiceResponse& payload) {
    payload.EnvironmentMetaDataTO->ChatServerUrl = call.Core().SocketUrl(ChatSocket);
});
const NewsHook chatNews(GiveNews);
const SpinHook spinNews({.answer = NoteJackpots});
const ClanHook clanNews({.changed = TellRoomOfChange, .purchaseShared = NoteSharedPurchase, .bankBroken = NoteBrokenBank});

}

void NotifyClanChat(Call& call, const Clan& clan, const std::string& memberId, ChatNotificationTypeEnum type,
                    const ChatNotificationData& data) {
    const auto news = Create<ChatNotificationTO>(
        ChatNotificationTO{ToText(type), memberId, clan.GetMemberNameById(memberId), clan.ClanId, Create<ChatNotificationData>(data)});
    if (!call.HasPlayer() || call.Player().Id() != memberId || IsBot(memberId))
        return PostToChat(call, ChatRequestSendNotificationSTOData::Of(*news));
    call.Player().Get<ChatNews>()->Unsent.Add(news);
}

void LetClanNotice(Call& call, const std::string& occasion) {
    const std::string& playerId = call.Player().Id();
    if (const Ptr<Clan> clan = ClanOf(call)) LetBotsRemark(call, clan->ClanId, occasion, playerId, clan->GetMemberNameById(playerId));
}

}
