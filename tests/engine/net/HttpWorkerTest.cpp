/*
 * Drives the HTTP client and a web socket against a small server on loopback, and against a name
 * lookup that can hang or lead astray. The server has no thread of its own: it works only while
 * `Await` alternates between `Serve` and `Step`, so a test decides when requests are answered.
 * Answers collect in a list that `Answers` empties once nothing is pending. The tests then silence
 * connections, pause, or let a reply trickle, and look at which requests fail and which go
 * through.
 */
#include "engine/core/text/Format.h"
#include "engine/core/values/DateTime.h"
#include "engine/net/Http.h"
#include "engine/net/WebSocket.h"
#include "tests/support/EngineTest.h"

#include <cstring>
#include <dlfcn.h>
#include <netdb.h>
#include <netinet/in.h>
#include <unistd.h>

namespace {

// The function below stands in for the name server. For "silent.example" it fails, but only once `isNameServerSilent` is false, or after
// ten seconds. For "detour.example" it returns two addresses.
std::atomic<bool> isNameServerSilent = false, isLookingUp = false;

}

// Being defined in the program itself, this is found before the system's function of the same
// name, also by the code under test.
extern "C" int getaddrinfo(const char* node, const char* service, const addrinfo* hints, addrinfo** result) {
    if (node && std::strcmp(node, "silent.example") == 0) {
        isLookingUp = true;
        for (int wait = 0; wait < 10'000 && isNameServerSilent; ++wait) usleep(1000);
        isLookingUp = false;
        return EAI_AGAIN;
    }
    // Finds the next definition after this one, which is the system's own; calling `getaddrinfo`
    // by name would come back here.
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (!node || std::strcmp(node, "detour.example") != 0) return real(node, service, hints, result);
    if (const int error = real("127.0.0.2", service, hints, result)) return error;
    addrinfo* last = *result;
    while (last->ai_next) last = last->ai_next;
    return real("127.0.0.1", service, hints, &last->ai_next);
}

namespace Com::Velquor {
namespace {

// A server that can fall silent: after `LoseTheLine` the open connections stay, but carry nothing any more. New ones work.
class HttpWorkerTest : public EngineTest {
protected:
    HttpWorkerTest() {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof address;
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener, 8);
        // Port 0 let the system choose a free one, which can be read only after `bind`.
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        url = Format("http://127.0.0.1:{0}/", port);
    }
    ~HttpWorkerTest() override {
        LoseTheLine();
        for (const int connection : deadConnections) close(connection);
        close(listener);
    }

    // The sockets are kept open on purpose: closing them would tell the client that the line is
    // gone, whereas now it merely hears nothing.
    void LoseTheLine() { deadConnections.AddRange(std::exchange(connections, {})); }

    void Ask(double timeoutSeconds = 30) {
        // Body and error share one text, so an answer that broke off shows both what had arrived
        // and why it ended.
        Http::Get(url, {this, [this](const HttpResponse& response) { answers.Add(response.body + response.error); }}, timeoutSeconds);
    }
    List<std::string> Answers() {
        Await([] { return Http::PendingCount() == 0; });
        return std::exchange(answers, {});
    }
    template <class Condition> void Await(Condition holds) {
        // Each round serves, steps a frame and sleeps a millisecond, so that the client's worker
        // gets real time too.
        for (int round = 0; round < 10'000 && !holds(); ++round, usleep(1000)) {
            Serve();
            Step();
        }
        ASSERT_TRUE(holds());
    }

    int port = 0;
    std::string url, reply = "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nhi", drip;

private:
    void Serve() {
        if (const int fresh = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK); fresh >= 0) connections.Add(fresh);
        char request[4096];
        for (const int connection : connections) {
            const bool isAsked = recv(connection, request, sizeof request, 0) > 0;
            if (isAsked) answered.Add(connection);
            // A request is answered with `reply`. In later rounds the connection gets `drip`,
            // which is normally empty and so sends nothing.
            const std::string& words = isAsked ? reply : drip;
            // The client may have closed its end already; without the flag, sending would then end
            // the whole process with a signal.
            if (answered.Contains(connection)) send(connection, words.data(), words.size(), MSG_NOSIGNAL);
        }
    }

    const int listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    List<int> connections, answered, deadConnections;
    List<std::string> answers;
};

TEST_F(HttpWorkerTest, ALineThatDiesInSilenceCostsOneRetry) {
    Ask(), Ask(); // at the same time, which opens two connections; the first timeout must end both
    EXPECT_THAT(Answers(), testing::ElementsAre("hi", "hi"));

    LoseTheLine();
    Ask(0.3);
    EXPECT_THAT(Answers(), testing::ElementsAre("Request timeout"));
    // The second connection is just as dead, so this succeeds only if the timeout before has
    // dropped it as well.
    Ask(3);
    EXPECT_THAT(Answers(), testing::ElementsAre("hi"));

    LoseTheLine();
    Http::LeaveConnections();
    Ask(3);
    EXPECT_THAT(Answers(), testing::ElementsAre("hi")) << "after a pause not even that";

    LoseTheLine();
    // A jump of the clock between two frames is what a sleep of the device looks like.
    WallClock::Advance(TimeSpan::FromHours(1));
    Step();
    Ask(3);
    EXPECT_THAT(Answers(), testing::ElementsAre("hi")) << "nor after a sleep of the device";
}

TEST_F(HttpWorkerTest, WhatIsUnderWayOverAPauseIsGivenUpSoonUnlessItsLineLives) {
    Ask();
    Answers();
    LoseTheLine();
    Ask(), Ask(); // one on the dead connection, and one on a new one
    // Steps without `Serve`, so neither request can be answered before the pause.
    Step(30);
    usleep(100'000); // for the worker to send them
    Http::LeaveConnections();
    // The living line still delivers. The other request has to end long before its 30 seconds.
    EXPECT_THAT(Answers(), testing::ElementsAre("hi", "Request timeout"));
}

TEST_F(HttpWorkerTest, AReplyThatOnlyDripsInIsGivenUp) {
    reply = "HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\n";
    drip = "h";
    // A byte arrives in nearly every round, so the timeout must cover the request as a whole and
    // not the silence between bytes.
    Ask(0.3);
    EXPECT_THAT(Answers(), testing::ElementsAre(testing::EndsWith("hRequest timeout")));
}

TEST_F(HttpWorkerTest, ANameThatIsLookedUpForLongHoldsUpNobodyElse) {
    isNameServerSilent = true;
    const auto picture = Http::Get("http://silent.example/", {});
    Await([] { return isLookingUp.load(); });
    picture->Abort();
    Step(3);
    usleep(100'000); // until the worker has noticed the abort
    Ask();
    // `Answers` waits until nothing is pending, so the aborted request must no longer count,
    // although its lookup still hangs.
    EXPECT_THAT(Answers(), testing::ElementsAre("hi"));
    EXPECT_TRUE(isLookingUp);
    isNameServerSilent = false;
    // Waits for the lookup to end, as its flags are shared with the tests that follow.
    Await([] { return !isLookingUp; });
}

TEST_F(HttpWorkerTest, ASocketGoesOnFromAnAddressWhereNobodyAnswersToTheNext) {
    // Fills the queue of a port that accepts no connection. After that the system leaves further ones without an answer.
    const sockaddr_in silent{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK + 1)}, .sin_zero = {}};
    const auto* address = reinterpret_cast<const sockaddr*>(&silent);
    List<int> sockets{socket(AF_INET, SOCK_STREAM, 0)};
    ASSERT_EQ(bind(sockets[0], address, sizeof silent), 0);
    listen(sockets[0], 0);
    // Non-blocking, since a connection that is left unanswered would otherwise hold up the test
    // here.
    for (int i = 0; i < 4; ++i) connect(sockets.Add(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0)), address, sizeof silent);

    std::string heard;
    const auto caller = Create<WebSocket>(Format("ws://detour.example:{0}/", port));
    caller->onError = {this, [&](const std::string& error) { heard = error; }};
    caller->Open();
    Await([&] { return !heard.empty(); });
    // `Serve` replies with status 200 where a web socket needs 101, so this error proves that the
    // second address was reached.
    EXPECT_THAT(heard, testing::HasSubstr("declined")) << "the other address speaks, but no web socket's language";
    for (const int each : sockets) close(each);
}

}
}
