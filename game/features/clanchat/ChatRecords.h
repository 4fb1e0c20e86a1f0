#pragma once
#include "engine/core/Enum.h"
#include "framework/services/sockets/MessageRecords.h"
#include "game/Corvane.h"

// The messages that go over the chat socket, except the clan's update, which is in ClansRecords.h.
namespace Com::Velquor::Corvane::Backend {

// What a member is doing. With `InGame`, `Meta` is the game's name in `CasinoGamesEnum`.
ENUM(PlayerStatusEnum, None, Lobby, InGame, InBattle)
ENUM(ChatNotificationTypeEnum, None, JackpotWin, PurchaseShare, QuestItemComplete, QuestComplete, BrokenPiggyBank)

// News about a member. The backend sends them to his own client with its next reply, and the client posts them in the clan's room.

struct ChatNotificationData {
    bool LoadInbox = false;
    std::string ProgressivesVoId;
    std::int64_t Amount = 0;
    std::string GameId, QuestId, AchievementId;
    // For news that a member has broken the clan's piggy bank: how many members have done so by then, and until when the others can do it,
    // too, in Unix milliseconds.
    std::int64_t NumberOfUsers = 0, ResetTime = 0;

    FIELDS(ChatNotificationData, void, LoadInbox, ProgressivesVoId, Amount, GameId, QuestId, AchievementId, NumberOfUsers, ResetTime)
};

struct ChatNotificationTO {
    std::string ChatNotificationType, SenderId, CallSign, ClanId;
    Ptr<ChatNotificationData> Data;

    FIELDS(ChatNotificationTO, void, ChatNotificationType, SenderId, CallSign, ClanId, Data)
};

struct ChatBatchSlice {
    List<Ptr<ChatNotificationTO>> ChatNotifications;

    FIELDS(ChatBatchSlice, void, ChatNotifications)
};

// Messages to the server

struct ChatRequestJoinRoomSTOData : BaseNodeJSMessageData {
    std::string PID, PlayerSecret, RoomId, ConfigVersion;
    int Status = 0;
    std::string Meta;

    FIELDS(ChatRequestJoinRoomSTOData, BaseNodeJSMessageData, PID, PlayerSecret, RoomId, ConfigVersion, Status, Meta)
};

struct ChatRequestSendMsgToRoomSTOData : BaseNodeJSMessageData {
    std::string PID, RoomId, ChatMsg;

    FIELDS(ChatRequestSendMsgToRoomSTOData, BaseNodeJSMessageData, PID, RoomId, ChatMsg)
};

struct ChatRequestBanPlayerSTOData : BaseNodeJSMessageData {
    std::string AdminId, AdminSecret, RoomId, BanPlayerId, ConfigVersion;

    FIELDS(ChatRequestBanPlayerSTOData, BaseNodeJSMessageData, AdminId, AdminSecret, RoomId, BanPlayerId, ConfigVersion)
};

struct ChatRequestSendEmoteSTO : BaseNodeJSMessageData {
    std::string PID, RoomId, EmoteId;

    FIELDS(ChatRequestSendEmoteSTO, BaseNodeJSMessageData, PID, RoomId, EmoteId)
};

struct ChatRequestSendNotificationSTOData : BaseNodeJSMessageData {
    // Makes the message that posts `notification` in the clan's chat.
    static ChatRequestSendNotificationSTOData Of(const ChatNotificationTO& notification);

    std::string NotificationType, ClanId, SenderId, Callsign;
    bool LoadInbox = false;
    std::string ProgressivesVoId;
    std::int64_t Amount = 0;
    std::string GameId, QuestId, AchievementId;
    std::int64_t NumberOfUsers = 0, ResetTime = 0;

    FIELDS(ChatRequestSendNotificationSTOData, BaseNodeJSMessageData, NotificationType, ClanId, SenderId, Callsign, LoadInbox,
           ProgressivesVoId, Amount, GameId, QuestId, AchievementId, NumberOfUsers, ResetTime)
};

struct ChatRequestUpdateStatusSTO : BaseNodeJSMessageData {
    std::string PID, RoomId;
    int Status = 0;
    std::string Meta;

    FIELDS(ChatRequestUpdateStatusSTO, BaseNodeJSMessageData, PID, RoomId, Status, Meta)
};

// Messages from the server

using ChatLogRecord = BaseNodeJSIncomingMessageSTO;

struct ChatNoRoomAccessMessageSTO : BaseNodeJSIncomingMessageSTO {
    std::string PlayerId, RoomId;

    FIELDS(ChatNoRoomAccessMessageSTO, BaseNodeJSIncomingMessageSTO, PlayerId, RoomId)
};

// A member who is in the clan's chat room now.
struct ChatPlayerTO {
    bool IsValid() const { return !PID.empty() && !Callsign.empty(); }

    std::string PID, Callsign;
    int Status = 0;
    std::string Meta;

    FIELDS(ChatPlayerTO, void, PID, Callsign, Status, Meta)
};

struct RoomInfoMessageSTO : BaseNodeJSIncomingMessageSTO {
    // The chat messages, emotes and notifications in `Log`, each as an object of its own type.
    List<Ptr<ChatLogRecord>> LogList() const;

    std::string RoomId;
    List<std::string> PIDS;
    List<Ptr<ChatPlayerTO>> PlayersInfo;
    List<std::string> Log; // whole messages, as JSON
    std::int64_t LastClanUpdateMsgBroadcast = 0;

    FIELDS(RoomInfoMessageSTO, BaseNodeJSIncomingMessageSTO, RoomId, PIDS, PlayersInfo, Log, LastClanUpdateMsgBroadcast)
};

struct PlayerEnteredRoomMessageSTO : BaseNodeJSIncomingMessageSTO {
    bool IsSameMessage(const ChatLogRecord* other) const override;

    std::string PID, Callsign;
    int Status = 0;
    std::string Meta;

    FIELDS(PlayerEnteredRoomMessageSTO, BaseNodeJSIncomingMessageSTO, PID, Callsign, Status, Meta)
};

struct PlayerLeftRoomMessageSTO : BaseNodeJSIncomingMessageSTO {
    bool IsSameMessage(const ChatLogRecord* other) const override;

    std::string PID, Callsign;

    FIELDS(PlayerLeftRoomMessageSTO, BaseNodeJSIncomingMessageSTO, PID, Callsign)
};

struct NewChatMessageSTO : BaseNodeJSIncomingMessageSTO {
    bool IsSameMessage(const ChatLogRecord* other) const override;

    std::string PID, Callsign, Msg;

    FIELDS(NewChatMessageSTO, BaseNodeJSIncomingMessageSTO, PID, Callsign, Msg)
};

struct ChatBanPlayerResultSTO : BaseNodeJSIncomingMessageSTO {
    bool IsSameMessage(const ChatLogRecord* other) const override;

    int Result = 0;
    std::string BannedPlayerId, BannedPlayerCallsign; // empty if the ban was refused

    FIELDS(ChatBanPlayerResultSTO, BaseNodeJSIncomingMessageSTO, Result, BannedPlayerId, BannedPlayerCallsign)
};

struct ChatCurrentPlayerBannedSTO : BaseNodeJSIncomingMessageSTO {
    std::string PlayerId, AdminCallsign;

    FIELDS(ChatCurrentPlayerBannedSTO, BaseNodeJSIncomingMessageSTO, PlayerId, AdminCallsign)
};

struct NewChatEmoteMessageSTO : BaseNodeJSIncomingMessageSTO {
    bool IsSameMessage(const ChatLogRecord* other) const override;

    std::string PID, Callsign, EmoteId;

    FIELDS(NewChatEmoteMessageSTO, BaseNodeJSIncomingMessageSTO, PID, Callsign, EmoteId)
};

struct ChatClanChatNotificationMsgSTO : BaseNodeJSIncomingMessageSTO {
    ChatNotificationTypeEnum NotificationTypeEnum() const { return ValueOf<ChatNotificationTypeEnum>(NotificationType); }

    std::string NotificationType, ClanId, SenderId, Callsign;
    bool LoadInbox = false;
    std::string ProgressivesVoId;
    std::int64_t Amount = 0;
    std::string GameId, QuestId, AchievementId;
    std::int64_t NumberOfUsers = 0, ResetTime = 0;

    FIELDS(ChatClanChatNotificationMsgSTO, BaseNodeJSIncomingMessageSTO, NotificationType, ClanId, SenderId, Callsign, LoadInbox,
           ProgressivesVoId, Amount, GameId, QuestId, AchievementId, NumberOfUsers, ResetTime)
};

struct PlayerStatusUpdatedMessageSTO : BaseNodeJSIncomingMessageSTO {
    bool IsSameMessage(const ChatLogRecord* other) const override;

    std::string PID;
    int Status = 0;
    std::string Meta;

    FIELDS(PlayerStatusUpdatedMessageSTO, BaseNodeJSIncomingMessageSTO, PID, Status, Meta)
};

}
