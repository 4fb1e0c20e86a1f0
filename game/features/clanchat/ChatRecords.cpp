#include "game/features/clanchat/ChatRecords.h"

#include "engine/core/Json.h"
#include "framework/core/config/ConfigTable.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/features/clanchat/ClanTalkVO.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(ClanTalks, ClanTalkVO)

namespace {

// Whether `other` has the same type and time as `own`, and the same values in `fields`.
template <class Message, class... Values> bool AgreeIn(const Message& own, const ChatLogRecord* other, Values Message::*... fields) {
    const auto* twin = dynamic_cast<const Message*>(other);
    return twin && own.BaseNodeJSIncomingMessageSTO::IsSameMessage(other) && ((own.*fields == twin->*fields) && ...);
}

Ptr<ChatLogRecord> ReadLogRecord(const std::string& text) {
    switch (CorvaneSocketsEventsEnum(FromJson<ChatLogRecord>(text)->Event)) {
    case CorvaneSocketsEventsEnum::CHAT_NEW_MESSAGE_INTO_ROOM: return FromJson<NewChatMessageSTO>(text);
    case CorvaneSocketsEventsEnum::CHAT_EMOTE_OUT_OF_SERVER: return FromJson<NewChatEmoteMessageSTO>(text);
    case CorvaneSocketsEventsEnum::CHAT_CLAN_CHAT_NOTIFICATION: return FromJson<ChatClanChatNotificationMsgSTO>(text);
    default: return nullptr;
    }
}

}

ChatRequestSendNotificationSTOData ChatRequestSendNotificationSTOData::Of(const ChatNotificationTO& notification) {
    const auto request = FromJson<ChatRequestSendNotificationSTOData>(notification.Data ? ToJson(*notification.Data) : "{}");
    request->NotificationType = notification.ChatNotificationType;
    request->ClanId = notification.ClanId;
    request->SenderId = notification.SenderId;
    request->Callsign = notification.CallSign;
    return *request;
}

// The messages of the room's log, without those that can't be read.
List<Ptr<ChatLogRecord>> RoomInfoMessageSTO::LogList() const {
    List<Ptr<ChatLogRecord>> records;
    for (const std::string& text : Log)
        Guarded([&] {
            if (const Ptr<ChatLogRecord> record = text.empty() ? nullptr : ReadLogRecord(text)) records.Add(record);
        });
    return records;
}

bool PlayerEnteredRoomMessageSTO::IsSameMessage(const ChatLogRecord* other) const {
    using Own = PlayerEnteredRoomMessageSTO;
    return AgreeIn(*this, other, &Own::PID, &Own::Callsign, &Own::Status, &Own::Meta);
}

bool PlayerLeftRoomMessageSTO::IsSameMessage(const ChatLogRecord* other) const {
    return AgreeIn(*this, other, &PlayerLeftRoomMessageSTO::PID, &PlayerLeftRoomMessageSTO::Callsign);
}

bool NewChatMessageSTO::IsSameMessage(const ChatLogRecord* other) const {
    return AgreeIn(*this, other, &NewChatMessageSTO::PID, &NewChatMessageSTO::Callsign, &NewChatMessageSTO::Msg);
}

bool ChatBanPlayerResultSTO::IsSameMessage(const ChatLogRecord* other) const {
    using Own = ChatBanPlayerResultSTO;
    return AgreeIn(*this, other, &Own::Result, &Own::BannedPlayerId, &Own::BannedPlayerCallsign);
}

bool NewChatEmoteMessageSTO::IsSameMessage(const ChatLogRecord* other) const {
    return AgreeIn(*this, other, &NewChatEmoteMessageSTO::PID, &NewChatEmoteMessageSTO::Callsign, &NewChatEmoteMessageSTO::EmoteId);
}

bool PlayerStatusUpdatedMessageSTO::IsSameMessage(const ChatLogRecord* other) const {
    using Own = PlayerStatusUpdatedMessageSTO;
    return AgreeIn(*this, other, &Own::PID, &Own::Status, &Own::Meta);
}

}
