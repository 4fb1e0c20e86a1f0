/*
 * Talks to the server over real loopback connections, as plain requests and as web sockets. Server
 * and test share one thread, so nothing is accepted, answered or sent except while `RunFor` is
 * running. The helpers therefore read without blocking and let the server run between their
 * attempts. The tests cover a lack of file descriptors, packed messages and a client that never
 * reads.
 */
#include "backend/server/HttpServer.h"
#include "backend/Call.h"
#include "engine/core/text/Text.h"
#include "tests/support/EngineTest.h"
#include <arpa/inet.h>
#include <ctime>
#include <sys/resource.h>
#include <unistd.h>

namespace Com::Velquor::Server {
namespace {

using namespace std::chrono_literals;

class HttpServerTest : public EngineTest {
protected:
    // Connecting and sending succeed before the server has run, as the system queues the
    // connection. The caller has to close the returned socket.
    int Ask(std::string_view request = "GET /location HTTP/1.1\r\n\r\n") const {
        const int connection = socket(AF_INET, SOCK_STREAM, 0);
        const sockaddr_in address{AF_INET, htons(std::uint16_t(server.Port())), {htonl(INADDR_LOOPBACK)}};
        EXPECT_EQ(connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        send(connection, request.data(), request.size(), 0);
        return connection;
    }
    // Waits for the "H" of "HTTP" for at most 500 × 10 ms, and closes the connection in either
    // case.
    bool IsAnswered(int connection) {
        char first = 0;
        for (int round = 0; round < 500 && recv(connection, &first, 1, MSG_DONTWAIT) < 1; ++round) server.RunFor(core, 10ms);
        close(connection);
        return first == 'H';
    }

    // Opens the web socket of a player whose secret is 7.
    int AskForSocket(const std::string& player, std::string_view headers = "") {
        // Each extra header must end with its own line break, as the blank line that ends the
        // request follows directly.
        const int connection =
            Ask(Format("GET /socket/?pid={0}&secret=7 HTTP/1.1\r\nHost: x\r\nConnection: upgrade\r\nUpgrade: websocket\r\n"
                       "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n{1}\r\n",
                       player, headers));
        for (int round = 0; round < 500 && !core.Sockets().IsConnected(player); ++round) server.RunFor(core, 10ms);
        EXPECT_TRUE(core.Sockets().IsConnected(player));
        return connection;
    }

    HttpServer server;
    BackendCore core{{}};
};

TEST_F(HttpServerTest, OutOfFileDescriptorsItRestsAndServesAgainAfterwards) {
    ASSERT_TRUE(IsAnswered(Ask()));
    server.RunFor(core, 20ms);
    // Opened before the limit falls, as the test's own socket needs a descriptor too.
    const int waiting = Ask();
    rlimit usual{};
    getrlimit(RLIMIT_NOFILE, &usual);
    // The hard limit stays as it is, because an ordinary process could not raise it again.
    const rlimit none{0, usual.rlim_max};

    setrlimit(RLIMIT_NOFILE, &none);
    // `std::clock` counts processor time, not time asleep. The waiting connection stays ready
    // although it cannot be accepted, so a server that tried again at once would be busy for the
    // whole 400 ms; a tenth of that is allowed.
    const std::clock_t before = std::clock();
    server.RunFor(core, 400ms);
    const double busySeconds = double(std::clock() - before) / CLOCKS_PER_SEC;
    setrlimit(RLIMIT_NOFILE, &usual);

    EXPECT_LT(busySeconds, 0.04);
    EXPECT_TRUE(IsAnswered(waiting));
}

TEST_F(HttpServerTest, ASocketPacksItsNewsForThoseWhoCanUnpackThem) {
    core.Config().Use("{}");
    const auto bytesOfNews = [&](const std::string& player, std::string_view offer) {
        Call(core).CreatePlayer(player, 7);
        const int connection = AskForSocket(player, offer);
        core.Sockets().Push(player, 10, JsonValue::Object({{"News", std::string(10'000, 'x')}}));
        // This marks the end of the news. It is searched for in the raw bytes, so so short a
        // message must travel unpacked even where packing is agreed.
        core.Sockets().Push(player, 10, JsonValue::Object({{"Last", "news"}}));
        std::string heard;
        char some[4096];
        for (int round = 0; round < 500 && !Text::Contains(heard, "Last"); server.RunFor(core, 10ms), ++round)
            for (ssize_t size; (size = recv(connection, some, sizeof some, MSG_DONTWAIT)) > 0;) heard.append(some, size);
        close(connection);
        EXPECT_TRUE(Text::Contains(heard, "Last"));
        return heard.size();
    };
    EXPECT_GT(bytesOfNews("p1", ""), 10'000);
    EXPECT_LT(bytesOfNews("p2", "Sec-WebSocket-Extensions: permessage-deflate\r\n"), 1000);
}

TEST_F(HttpServerTest, ASocketThatIsNeverReadIsGivenUp) {
    core.Config().Use("{}");
    Call(core).CreatePlayer("p", 7);
    const int connection = AskForSocket("p");

    const std::string news(10'000, 'x');
    int pushes = 0;
    // `Push` returns false once the socket is given up. At 10,000 bytes each, that must happen
    // between some 10 MB and 50 MB of unread news.
    for (; pushes < 20'000 && core.Sockets().Push("p", 10, JsonValue::Object({{"News", news}})); ++pushes)
        if (pushes % 100 == 0) server.RunFor(core, 1ms);
    EXPECT_GE(pushes, 1000);
    EXPECT_LT(pushes, 5000);
    close(connection);
}

}
}
