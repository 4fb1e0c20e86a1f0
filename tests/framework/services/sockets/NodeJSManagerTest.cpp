/*
 * Connects a socket manager to a test backend and checks delivery, reconnection and the
 * replacement of dead sockets. The backend repeats what one client says to all of them, a Room
 * collects what its listener gets, and a ConnectionLog notes the changes of the connection in
 * order. The constructor asks for the connection, but it takes a step before messages can be sent.
 */
#include "framework/services/sockets/NodeJSManager.h"
#include "backend/Call.h"
#include "engine/core/values/DateTime.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/TestBackend.h"

namespace Com::Velquor::Pelmont {
namespace {

using testing::ElementsAre;

constexpr int Say = 505, Said = 506;

struct SayData : BaseNodeJSMessageData {
    std::string Msg;
    FIELDS(SayData, BaseNodeJSMessageData, Msg)
};
struct SaidSTO : BaseNodeJSIncomingMessageSTO {
    std::string Msg;
    FIELDS(SaidSTO, BaseNodeJSIncomingMessageSTO, Msg)
};

struct ConnectionLog : IMessagingGameEventDispatcher {
    void OnDisconnected(IMessagingManager&) override { events.Add("off"); }
    void OnConnected(IMessagingManager&) override { events.Add("on"); }
    void OnCommunicationError(IMessagingManager&) override { events.Add("error"); }
    List<std::string> events;
};

struct Room : NodeMessagesReceiver {
    explicit Room(Ref<IMessagingManager> manager) : manager(manager) {}
    Ref<IMessagingManager> TargetMessagingManager() const override { return manager; }
    void Listen() { ListenToMessage<SaidSTO>(Said, {this, &Room::OnSaid}); }
    void OnSaid(Ptr<SaidSTO> message) { heard.Add(message->Msg); }
    Ref<IMessagingManager> manager;
    List<std::string> heard;
};

class NodeJSManagerTest : public FrameworkTest {
protected:
    NodeJSManagerTest() {
        backend.AddPlayer("p1", 4242);
        manager->Connect();
    }
    static bool SayIt(IMessagingManager& manager, std::string text) { return manager.Send(Say, SayData{{}, std::move(text)}); }

    // Sends the data of a Say unchanged to every socket as a Said, so a test that talks hears
    // itself.
    const Server::SocketMessage parrot{Say, [](Server::Call& call, const JsonValue& data) { call.Core().Sockets().PushToAll(Said, data); }};
    TestBackend backend;
    Ptr<ConnectionLog> log = Create<ConnectionLog>();
    Ptr<NodeJSManager> manager =
        Create<NodeJSManager>(NodeJSManager::TextSource(this, [this] { return backend.Core().SocketUrl(); }),
                              NodeJSManager::TextSource(this, [] { return std::string("?pid=p1&secret=4242"); }), log, 5000);
};

TEST_F(NodeJSManagerTest, EachReceiverHearsEachMessageOnceAndInOrder) {
    const auto first = Create<Room>(manager), second = Create<Room>(manager), gone = Create<Room>(manager);
    // The first room listens twice and must still hear each message once.
    for (const auto& room : {first, first, second, gone}) room->Listen();
    gone->Destroy();
    // No frame has passed since Connect, so there is no open socket and the message is refused.
    EXPECT_FALSE(SayIt(*manager, "too early"));
    Step();

    // Nobody listens to 999, and the next message has a list where Msg needs text. These are the
    // two errors expected below, and the messages after them must still arrive.
    backend.Command("push 999");
    backend.Command(R"(push 506 {"Msg": ["unreadable"]})");
    for (const char* text : {"a", "b"}) EXPECT_TRUE(SayIt(*manager, text));
    Step(4);

    EXPECT_THAT(first->heard, ElementsAre("a", "b"));
    EXPECT_THAT(second->heard, ElementsAre("a", "b"));
    EXPECT_TRUE(gone->heard.IsEmpty());
    ExpectError("", 2);
    EXPECT_FALSE(WasLogged("4242"));
}

TEST_F(NodeJSManagerTest, ComesBackWithinFiveSecondsUntilItIsDisconnected) {
    Step();
    backend.Command("kill socket");
    backend.Command("refuse socket");
    // Six seconds cover one new try, which is refused and adds "error" and "off". After the
    // healing the next try adds the last "on".
    StepSeconds(6);
    backend.Command("heal");
    StepSeconds(5);
    EXPECT_THAT(std::exchange(log->events, {}), ElementsAre("on", "off", "error", "off", "on"));
    ExpectError("[NodeJSManager] NodeJS server connection error", 1);

    manager->Disconnect();
    // Far longer than the wait between tries, so a manager that still tried would be back by now.
    StepSeconds(60);
    EXPECT_THAT(log->events, ElementsAre("off"));
    EXPECT_EQ(backend.Core().Sockets().Count(), 0);
}

TEST_F(NodeJSManagerTest, ASocketWithoutPongsIsReplacedQuietly) {
    StepSeconds(60);
    EXPECT_THAT(log->events, ElementsAre("on"));

    backend.Command("mute pong");
    // The silence is not noticed at once: after six seconds the old socket is still in use.
    StepSeconds(6);
    EXPECT_THAT(log->events, ElementsAre("on"));
    EXPECT_TRUE(StepUntil([&] { return log->events.Count() > 1; }, 17));
    // The second "on" comes without an "off" before it, and the backend has a single socket left,
    // so the old one was really closed.
    EXPECT_THAT(log->events, ElementsAre("on", "on"));
    EXPECT_EQ(backend.Core().Sockets().Count(), 1);

    // Pongs are still muted, so another replacement is due. Measured by the wall clock, the last
    // pong would now lie an hour ahead and the wait would not end in time.
    WallClock::Advance(TimeSpan::FromHours(-1));
    EXPECT_TRUE(StepUntil([&] { return log->events.Count() > 2; }, 40)) << "the device's clock was set back";
}

}
}
