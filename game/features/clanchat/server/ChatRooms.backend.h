#pragma once
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/features/clanchat/ClanChat.backend.h"

// What players and bots can do in a clan's room. These functions don't check whether somebody may do it.
namespace Com::Velquor::Server {

inline const SocketPath ChatSocket("chat");

// What the backend stores of a clan's chat, even while nobody is in its room.
struct ChatArchive {
    static constexpr int MostMessages = 100;

    List<std::string> Log;
    std::int64_t LastTime = 0;
    List<std::string> BannedIds; // banned from the chat until they leave the clan
    List<std::string> Talks;     // the ids of the talks that the bots have had, the latest last

    FIELDS(ChatArchive, void, Log, LastTime, BannedIds, Talks)
};

// Something that a bot will say at `Time`. A text that begins with ":" is the id of an emote.
struct PlannedRemark {
    std::int64_t Time = 0;
    std::string BotId, Text;

    FIELDS(PlannedRemark, void, Time, BotId, Text)
};

// A room exists while a player is in it. Its id is the clan's id.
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

// For tests: after the command `chat cut`, the backend closes each chat socket that the player opens.
struct ChatTrouble {
    bool IsCut = false;

    FIELDS(ChatTrouble, void, IsCut)
};

// `FindRoom` finds a clan's room, and `RoomOf` the one that a player is in. Both return null if there is none.
Ptr<ChatRoom> FindRoom(Call& call, const std::string& clanId);
Ptr<ChatRoom> RoomOf(Call& call, const std::string& playerId);
Ptr<ChatArchive> ArchiveOf(Call& call, const std::string& clanId);

// These functions let a player enter or leave a chat room or change his status there, and tell everybody in it. An empty room is removed.
void EnterRoom(Call& call, ChatRoom& room, const Corvane::ChatPlayerTO& player);
void LeaveRoom(Call& call, const std::string& playerId);
void SetChatStatus(Call& call, ChatRoom& room, const std::string& playerId, int status, const std::string& meta);

// These three functions add a message to the log of the clan's chat room, and send it to everybody who is there. A `time` of 0 means now.
void SayInChat(Call& call, const Clan& clan, const std::string& memberId, const std::string& text, std::int64_t time = 0);
void EmoteInChat(Call& call, const Clan& clan, const std::string& memberId, const std::string& emoteId, std::int64_t time = 0);
void PostToChat(Call& call, const Corvane::ChatRequestSendNotificationSTOData& notification);

// The bots, in ChatBots.backend.cpp

// Puts some bots into a new room, and earlier conversations of theirs into its log. Called before the first player enters.
void GatherChatBots(Call& call, const Clan& clan, ChatRoom& room);
// Makes the bot enter the clan's chat room if it isn't there yet. Call this before the bot says something.
void LetBotEnter(Call& call, const std::string& clanId, const std::string& botId);
void LetBotsReply(Call& call, ChatRoom& room, const std::string& callsign, const std::string& text);
// Lets some of the bots in the room comment on what the member has just done. Does nothing if the room has no players.
void LetBotsRemark(Call& call, const std::string& clanId, const std::string& occasion, const std::string& memberId,
                   const std::string& callsign);

}
