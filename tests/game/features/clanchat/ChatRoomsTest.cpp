#include "backend/players/Bots.h"
#include "engine/core/text/Text.h"
#include "game/features/clanchat/ClanChat.backend.h"
#include "game/features/clans/server/ClanRules.backend.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

// A player's connection to the chat. It keeps what the backend sends him. The tests write what he sends, even what the game never would.
struct ChatPeer : ISocketPeer {
    void Send(std::string data, bool) override { heard.Add(JsonValue::Parse(data)); }
    void Close(std::string) override {}
    // The numbers of the events since the last call, as "502 506".
    std::string Events() {
        last = heard.At(heard.Count() - 1);
        return Text::Join(std::exchange(heard, {}).Select([](const JsonValue& one) { return ToText(one["Event"].AsInt()); }), " ");
    }

    List<JsonValue> heard;
    JsonValue last;
};

// The backend without a game. Ann owns the clan and Bob is a member; both are in its chat room. Cy is in no clan.
struct ChatRoomsTest : UnstartedGameTest {
    void SetUp() override {
        for (const char* id : {"ann", "bob", "cy"}) backend.AddPlayer(id, 7);
        backend.Core().Command("clan found", "ann");
        Server::Call call = As("ann");
        roomId = Server::ClanIdOf(call);
        Server::Admit(call, *Server::ClanOf(call), "bob");
        for (const char* id : {"ann", "bob", "cy"}) Connect(id);
        Join("ann"), Join("bob");
        ASSERT_EQ(Heard(), "502 503 | 502 | ");
    }

    Server::Call As(const std::string& id) { return Server::CallOf(backend.Core(), id).value(); }
    void Connect(const std::string& id) {
        if (peers.Contains(id)) backend.Core().OnSocketClosed(*peers[id]);
        peers.Set(id, Create<ChatPeer>());
        backend.Core().OnSocketOpened(peers[id], Format("/chat/?pid={0}&secret=7", id));
    }
    void Send(const std::string& id, int event, JsonValue data) {
        if (!data.Contains("RoomId")) data.Set("RoomId", roomId);
        backend.Core().OnSocketMessage(*peers[id], JsonValue::Object({{"Event", event}, {"Data", data}}).ToText(), true);
    }
    void Join(const std::string& id) { Send(id, 500, JsonValue::Object({{"PlayerSecret", "7"}})); }
    void Say(const std::string& id, const std::string& text) { Send(id, 505, JsonValue::Object({{"PID", "ann"}, {"ChatMsg", text}})); }
    std::string Heard() {
        return Text::Join(peers.Values().Select([](const Ptr<ChatPeer>& peer) { return peer->Events(); }), " | ");
    }

    std::string roomId;
    Dictionary<std::string, Ptr<ChatPeer>> peers;
};

TEST_F(ChatRoomsTest, NobodyGetsWhatHeHasNoRightTo) {
    const struct {
        const char* who;
        int event;
        const char *data, *heard;
    } cases[] = {{"cy", 500, R"({"PID": "ann", "PlayerSecret": "7"})", " |  | 501"},
                 {"cy", 505, R"({"PID": "ann", "ChatMsg": "hello"})", " |  | 501"},
                 {"cy", 510, R"({"EmoteId": "laugh"})", " |  | 501"},
                 {"cy", 515, R"({"PID": "ann", "Status": 3})", " |  | 501"},
                 {"cy", 507, R"({"AdminId": "ann", "AdminSecret": "7", "BanPlayerId": "bob"})", " |  | 501"},
                 {"bob", 507, R"({"AdminId": "ann", "AdminSecret": "7", "BanPlayerId": "ann"})", " | 508 | "},
                 {"ann", 507, R"({"AdminSecret": "8", "BanPlayerId": "bob"})", "508 |  | "},
                 {"bob", 505, R"({"ChatMsg": " \n "})", " |  | "},
                 {"bob", 510, R"({"EmoteId": "noSuchEmote"})", " |  | "},
                 {"bob", 514, R"({"NotificationType": "JackpotWin", "ClanId": "clan1", "SenderId": "bob", "Amount": 9})", " |  | "},
                 {"bob", 505, R"({"RoomId": "clan2", "ChatMsg": "hello"})", " | 501 | "},
                 {"bob", 500, R"({"PlayerSecret": "8"})", " | 501 | "}};
    for (const auto& [who, event, data, heard] : cases) {
        Send(who, event, JsonValue::Parse(data));
        EXPECT_EQ(Heard(), heard) << who << " sends " << event << " " << data;
    }
}

TEST_F(ChatRoomsTest, AMessageIsItsSendersCutByCharactersAndLoggedAsItWasHeard) {
    Say("bob", "a\nb" + Text::Encode(std::u32string(300, U'ä')));
    ASSERT_EQ(Heard(), "506 | 506 | ");
    const auto heard = FromJsonValue<NewChatMessageSTO>(peers["ann"]->last);
    EXPECT_EQ(heard->PID, "bob");
    EXPECT_EQ(heard->Msg, "a b" + Text::Encode(std::u32string(197, U'ä')));
    EXPECT_EQ(peers["bob"]->last, peers["ann"]->last);

    for (int i = 0; i < 99; ++i) Say("ann", "more");
    Heard();
    Connect("bob"), Say("bob", "not joined"), Join("bob");
    ASSERT_EQ(Heard(), "504 503 | 501 502 | ");
    EXPECT_TRUE(FromJsonValue<RoomInfoMessageSTO>(peers["bob"]->last)->LogList().First()->IsSameMessage(heard.Get()));
    Say("ann", "one too many"), Join("bob"), Heard();
    EXPECT_FALSE(FromJsonValue<RoomInfoMessageSTO>(peers["bob"]->last)->LogList().First()->IsSameMessage(heard.Get()));
}

TEST_F(ChatRoomsTest, ASecondDeviceHearsTheSameAndNobodySeesItComeOrGo) {
    const Ptr<ChatPeer> phone = peers["bob"], tablet = Create<ChatPeer>();
    backend.Core().OnSocketOpened(tablet, "/chat/?pid=bob&secret=7");
    peers.Set("bob", tablet);
    Join("bob"), Say("ann", "hello");
    EXPECT_EQ(Heard(), "516 506 | 516 502 506 | ");
    EXPECT_EQ(phone->Events(), "516 506");
    backend.Core().OnSocketClosed(*phone);
    EXPECT_EQ(Heard(), " |  | ");
    backend.Core().OnSocketClosed(*tablet);
    EXPECT_EQ(Heard(), "504 |  | ");
}

TEST_F(ChatRoomsTest, HisMatesLearnOfHisNewName) {
    Server::Call call = As("bob");
    Server::ClansSliceOf(call);
    EXPECT_EQ(Heard(), " |  | ");
    call.Player().Get<PlayerStatsTO>()->CallSign = "Robin";
    Server::ClansSliceOf(call);
    ASSERT_EQ(Heard(), "512 | 512 | ");
    EXPECT_EQ(FromJsonValue<ChatClanUpdateMsgSTO>(peers["ann"]->last)->ClanTo->GetMemberNameById("bob"), "Robin");
}

TEST_F(ChatRoomsTest, WhoIsBannedOrKickedHearsOfItAndOfNothingAfterIt) {
    Send("ann", 507, JsonValue::Object({{"AdminSecret", "7"}, {"BanPlayerId", "bob"}}));
    Say("ann", "peace"), Join("bob");
    EXPECT_EQ(Heard(), "504 508 506 | 509 501 501 | ");

    Server::Call call = As("ann");
    Server::Dismiss(call, *Server::ClanOf(call), "bob", "ann");
    Server::Admit(call, *Server::ClanOf(call), "bob");
    Join("bob");
    EXPECT_EQ(Heard(), "512 512 503 | 502 | ") << "a ban ends with the membership";

    Server::Dismiss(call, *Server::ClanOf(call), "bob", "ann");
    Say("ann", "secret"), Join("bob");
    EXPECT_EQ(Heard(), "512 504 506 | 512 501 | ");
}

TEST(ChatRecordsTest, TheLogIsTypedByEventWhateverItsTextsHold) {
    RoomInfoMessageSTO room;
    room.Log = {R"({"Event":513,"Amount":5060000})", "", R"({"Event":503,"PID":"a"})", R"({"Event":511,"Callsign":"x:506"})",
                R"({"Event":506,"Msg":"at 4:511"})"};
    const List<Ptr<ChatLogRecord>> log = room.LogList();
    ASSERT_EQ(log.Count(), 3);
    EXPECT_EQ(Cast<ChatClanChatNotificationMsgSTO>(log[0])->Amount, 5'060'000);
    EXPECT_TRUE(Cast<NewChatEmoteMessageSTO>(log[1]));
    EXPECT_TRUE(log[2]->IsSameMessage(room.LogList()[2].Get()));
    for (const char* other : {R"({"Event":506,"Msg":"at 5"})", R"({"Event":506,"Msg":"at 4:511","MsgTime":1})"})
        EXPECT_FALSE(log[2]->IsSameMessage(FromJson<NewChatMessageSTO>(other).Get())) << other;
}

}
}
