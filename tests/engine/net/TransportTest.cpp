/*
 * Runs one echoing host behind two transports and demands the same outcome from both, for calls as
 * well as sockets. The fixture prefixes a target with the current authority, collects what comes
 * back in answers or heard, and lets time pass through Await, which drives the real server and the
 * engine's frames in turn on one thread. Nothing arrives without such stepping, so a test sends
 * first, then waits, then compares. The last test needs no host and reads files through the same
 * call interface.
 */
#include "backend/server/HttpServer.h"
#include "engine/core/files/Files.h"
#include "engine/net/InProcess.h"
#include "engine/net/WebSocket.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

// Echoes requests and messages; "bye" makes it close the socket.
struct EchoHost : Object, IHost {
    HostReply OnRequest(const HttpRequest& request) override {
        // Starts from the reply a test has prepared, so status, fate and delay stay as set and
        // only the body is replaced.
        HostReply answer = reply;
        answer.body = request.method + " " + request.url + " " + request.body;
        // Only X-Own is echoed, so other headers that come with a request cannot alter the
        // expected body.
        for (const HttpHeader& header : request.headers)
            if (header.name == "X-Own") answer.body += header.value;
        return answer;
    }
    bool AcceptsSocket(const std::string& target) override { return target == "/room?a=1"; }
    void OnSocketOpened(Ptr<ISocketPeer>, const std::string&) override { ++openSockets; }
    void OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) override {
        if (data == "bye") peer.Close("as asked");
        else peer.Send(data, isText);
    }
    void OnSocketClosed(ISocketPeer&) override { --openSockets; }
    void OnTick() override {}

    HostReply reply;
    int openSockets = 0;
};

// Each test runs twice, over a real port and inside the process. All other tests use only the latter, so both must behave the same.
class TransportTest : public EngineTest, public testing::WithParamInterface<bool> {
protected:
    TransportTest() {
        if (GetParam()) server.emplace();
        else InProcess::Mount("echo.test", host);
        authority = server ? server->Authority() : "echo.test";
    }

    // Steps frames until the condition holds, at most 10,000 of them. The assertion leaves only
    // this function when it fails, so the calling test runs on.
    template <class Condition> void Await(Condition holds) {
        for (int frame = 0; frame < 10'000 && !holds(); ++frame) {
            // After KillServer the loopback run has no server to drive, but its sockets still need
            // real time, hence the sleep. The run inside the process needs neither.
            if (server) server->RunFor(*host, std::chrono::milliseconds(2));
            else if (GetParam()) usleep(2000);
            Step();
        }
        ASSERT_TRUE(holds());
    }

    // In process there is no server to reset, so letting go of the host is what makes the address
    // unreachable there.
    void KillServer() {
        server.reset();
        host = nullptr;
    }

    Ptr<HttpCall> Send(HttpRequest request) {
        request.url = "http://" + authority + request.url;
        return Http::Send(request, {this, [this](const HttpResponse& response) { answers.Add(response); }});
    }
    // Waits for the pending calls to end and then steps three more frames, so that a second answer
    // to the same request would be counted too. The exchange empties the list for the next request
    // of the test.
    HttpResponse OnlyAnswer() {
        Await([&] { return Http::PendingCount() == 0; });
        Step(3);
        EXPECT_EQ(answers.Count(), 1);
        return std::exchange(answers, {}).First();
    }

    Ptr<WebSocket> Open(const std::string& target) {
        const auto socket = Create<WebSocket>("ws://" + authority + target);
        // Puts the kind before the data, so one list shows both the order and the sort of events,
        // as in "text one" or "closed as asked".
        const auto note = [this](std::string kind) {
            return Delegate<void(const std::string&)>(this, [this, kind](const std::string& data) { heard.Add(kind + data); });
        };
        socket->onOpened = {this, [this] { heard.Add("opened"); }};
        socket->onText = note("text ");
        socket->onBinary = note("binary ");
        socket->onClosed = note("closed ");
        socket->onError = note("error ");
        socket->Open();
        // Opening takes at least until a later frame, so a message sent right away must be refused
        // and not queued.
        EXPECT_FALSE(socket->SendText("too early"));
        // The first event may also be an error, so the socket returned is not necessarily open.
        Await([&] { return !heard.IsEmpty(); });
        return socket;
    }

    Ptr<EchoHost> host = Create<EchoHost>();
    std::optional<Server::HttpServer> server;
    std::string authority;
    List<HttpResponse> answers;
    List<std::string> heard;
};

INSTANTIATE_TEST_SUITE_P(, TransportTest, testing::Bool(), [](const auto& info) { return info.param ? "Loopback" : "InProcess"; });

TEST_P(TransportTest, CarriesBytesAndHeadersBothWays) {
    // The zero byte before "end" would cut the body short wherever it was handled as a C string.
    const std::string bytes = std::string(300'000, 'x') + '\0' + "end";
    // The dots and the escaped slash must reach the host as written, neither resolved nor decoded.
    Send({"POST", "/a/../b%2f?c=1", bytes, {{"X-Own", "!"}}});
    EXPECT_TRUE(answers.IsEmpty());

    const HttpResponse answer = OnlyAnswer();
    EXPECT_EQ(answer.error, "");
    EXPECT_TRUE(answer.body == "POST /a/../b%2f?c=1 " + bytes + "!");
    EXPECT_EQ(answer.Header("content-type"), "application/json");
    // Only the real port compresses the reply. The body was compared above in its unpacked form,
    // so both runs see the same bytes.
    EXPECT_EQ(answer.Header("content-encoding"), server ? "gzip" : "");
}

TEST_P(TransportTest, EveryFailureIsOneAnswerWithAnError) {
    // The number is the status expected beside the error. A reply cut off midway still has its
    // 200, so the status alone does not tell success.
    const std::pair<HostReply, int> cases[] = {
        {{.status = 500}, 500}, {{.fate = HostReply::Fate::Cut}, 200}, {{.fate = HostReply::Fate::Withheld}, 0}, {{.delaySeconds = 60}, 0}};
    for (const auto& [reply, status] : cases) {
        host->reply = reply;
        // Cases without a status end by timeout, so they get 0.2 seconds, while the others get
        // ample time.
        Send({.url = "/", .timeoutSeconds = status ? 30 : 0.2});
        const HttpResponse answer = OnlyAnswer();
        EXPECT_FALSE(answer.IsSuccessful());
        EXPECT_EQ(answer.status, status);
    }

    // The last case left a delay of 60 seconds in the host, which would hold up the requests
    // below.
    host->reply = {};
    Send({.url = "/", .mostBytes = 4});
    EXPECT_EQ(OnlyAnswer().error, "The reply is too large");
    Send({.url = "/"})->Abort();
    EXPECT_EQ(OnlyAnswer().error, "Request aborted");

    KillServer();
    Send({.url = "/"});
    EXPECT_EQ(OnlyAnswer().error, "Couldn't connect to server");
}

TEST_P(TransportTest, ADownloadStopsWhenNobodyWantsItAnyMore) {
    host->reply = {.fate = HostReply::Fate::Withheld};
    for (const char* method : {"GET", "POST"}) {
        // The window dies at the end of each round and with it the owner of the callback. The GET
        // is then dropped, while the POST stays pending because its reply is withheld.
        const auto window = Create<Object>();
        Http::Send({.method = method, .url = "http://" + authority + "/"}, {window.Get(), [] { ADD_FAILURE() << "nobody hears it"; }});
    }
    Step(2);
    EXPECT_EQ(Http::PendingCount(), 1) << "what a POST does is wanted all the same";
}

TEST_P(TransportTest, ASocketKeepsOrderAndKindAndHearsWhyItWasClosed) {
    const auto socket = Open("/room?a=1");
    socket->SendText("one");
    socket->SendBinary("\1");
    socket->SendText("bye");
    Await([&] { return heard.Count() == 4; });

    EXPECT_THAT(heard, ElementsAre("opened", "text one", "binary \1", "closed as asked"));
    EXPECT_FALSE(socket->SendText("too late"));
}

TEST_P(TransportTest, ADroppedSocketClosesWithoutAWord) {
    Open("/room?a=1");
    // The returned pointer is discarded, which is what closes the socket. The host notices, but
    // the client's own delegates stay silent.
    Await([&] { return host->openSockets == 0; });
    EXPECT_THAT(heard, ElementsAre("opened"));
}

TEST_P(TransportTest, ARefusedOrBrokenSocketEndsWithOneError) {
    const auto refused = Open("/elsewhere");
    // The exchange also empties the list, without which the next Open would take the old error for
    // its first event.
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre(StartsWith("error")));

    const auto socket = Open("/room?a=1");
    KillServer();
    Await([&] { return !socket->IsOpen(); });
    EXPECT_THAT(heard, ElementsAre("opened", StartsWith("error")));
}

using FileAddressTest = EngineTest;

// The escaped space is decoded, the plus stays a plus and the query is ignored. Body and error are
// joined because one of them is empty in either case.
TEST_F(FileAddressTest, ReadsAFileOrReportsItMissing) {
    Files::Write(TemporaryFolder() + "/a b+c.json", "{}");
    List<std::string> answers;
    for (const char* name : {"/a%20b+c.json?d=1", "/missing"})
        Http::Get("file://" + TemporaryFolder() + name,
                  {this, [&](const HttpResponse& response) { answers.Add(response.body + response.error); }});
    Step();
    EXPECT_THAT(answers, ElementsAre("{}", "HTTP/1.1 404"));
}

}
}
