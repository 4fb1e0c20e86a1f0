#pragma once
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/features/clanchat/ClanChat.backend.h"

// What a player or a bot can do in a clan's room. Rights are checked before.
namespace Com::Velquor::Server {

inline const SocketPath ChatSocket("chat");

// What a room keeps while nobody is in it.
struct ChatArchive {
    static constexpr int MostMessages = 100;

    List<std::string> Log;
    std::int64_t LastTime = 0;
    List<std::string> BannedIds; // for as long as they stay in the clan
    List<std::string> Talks;     // those that the bots have had, the latest last

    FIELDS(ChatArchive, void, Log, LastTime, BannedIds, Talks)
};

// What a bot is about to say. A text that begins with ":" names an emote.
struct PlannedRemark {
    std::int64_t Time = 0;
    std::string BotId, Text;

    FIELDS(PlannedRemark, void, Time, BotId, Text)
};

// A room is open while a player is in it. Its id is its clan's.
struct ChatRoom {
    Ptr<Corvane::ChatPlayerTO> Find(const std::string& playerId) const;

    std::string Id;
    List<Ptr<Corvane::ChatPlayerTO>> Present;
    List<PlannedRemark> Remarks;
    std::int64_t BotsStirAt = 0;

    FIELDS(ChatRoom, void, Id, Present, Remarks, BotsStirAt)
};

struct OpenChatRooms {
    List<Ptr<ChatRoom>> Rooms;

    FIELDS(OpenChatRooms, void, Rooms)
};

// After the command `chat cut`, each chat socket that this player opens is closed at once.
struct ChatTrouble {
    bool IsCut = false;

    FIELDS(ChatTrouble, void, IsCut)
};

// Both are empty when there is none.
Ptr<ChatRoom> FindRoom(Call& call, const std::string& clanId);
Ptr<ChatRoom> RoomOf(Call& call, const std::string& playerId);
Ptr<ChatArchive> ArchiveOf(Call& call, const std::string& clanId);

// Each of these tells the room. The last player to leave closes it.
void EnterRoom(Call& call, ChatRoom& room, const Corvane::ChatPlayerTO& player);
void LeaveRoom(Call& call, const std::string& playerId);
void SetChatStatus(Call& call, ChatRoom& room, const std::string& playerId, int status, const std::string& meta);

// These go into the log too, also of a room that is closed. Without a time they happen now.
void SayInChat(Call& call, const Clan& clan, const std::string& memberId, const std::string& text, std::int64_t time = 0);
void EmoteInChat(Call& call, const Clan& clan, const std::string& memberId, const std::string& emoteId, std::int64_t time = 0);
void PostToChat(Call& call, const Corvane::ChatRequestSendNotificationSTOData& notification);

// The bots (ChatBots.backend.cpp)

// Fills a room before its first player sees it: some bots are there already, and have talked.
void GatherChatBots(Call& call, const Clan& clan, ChatRoom& room);
// A bot that has something to tell comes in first.
void LetBotEnter(Call& call, const std::string& clanId, const std::string& botId);
void LetBotsReply(Call& call, ChatRoom& room, const std::string& callsign, const std::string& text);
// Some of the bots in the room remark on what that member has just done. In a closed room none does.
void LetBotsRemark(Call& call, const std::string& clanId, const std::string& occasion, const std::string& memberId,
                   const std::string& callsign);

}
