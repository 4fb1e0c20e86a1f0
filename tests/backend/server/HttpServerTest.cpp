#include "backend/server/HttpServer.h"
#include "backend/Call.h"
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
    // A connection with a request on it.
    int Ask(std::string_view request = "GET /location HTTP/1.1\r\n\r\n") const {
        const int connection = socket(AF_INET, SOCK_STREAM, 0);
        const sockaddr_in address{AF_INET, htons(std::uint16_t(server.Port())), {htonl(INADDR_LOOPBACK)}};
        EXPECT_EQ(connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        send(connection, request.data(), request.size(), 0);
        return connection;
    }
    bool IsAnswered(int connection) {
        char first = 0;
        for (int round = 0; round < 500 && recv(connection, &first, 1, MSG_DONTWAIT) < 1; ++round) server.RunFor(core, 10ms);
        close(connection);
        return first == 'H';
    }

    HttpServer server;
    BackendCore core{{}};
};

TEST_F(HttpServerTest, OutOfFileDescriptorsItRestsAndServesAgainAfterwards) {
    ASSERT_TRUE(IsAnswered(Ask()));
    server.RunFor(core, 20ms);
    const int waiting = Ask();
    rlimit usual{};
    getrlimit(RLIMIT_NOFILE, &usual);
    const rlimit none{0, usual.rlim_max};

    setrlimit(RLIMIT_NOFILE, &none);
    const std::clock_t before = std::clock();
    server.RunFor(core, 400ms);
    const double busySeconds = double(std::clock() - before) / CLOCKS_PER_SEC;
    setrlimit(RLIMIT_NOFILE, &usual);

    EXPECT_LT(busySeconds, 0.04);
    EXPECT_TRUE(IsAnswered(waiting));
}

TEST_F(HttpServerTest, ASocketThatIsNeverReadIsGivenUp) {
    core.Config().Use("{}");
    Call(core).CreatePlayer("p", 7);
    const int connection = Ask("GET /socket/?pid=p&secret=7 HTTP/1.1\r\nHost: x\r\nConnection: upgrade\r\nUpgrade: websocket\r\n"
                               "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n");
    const auto isConnected = [&] { return server.RunFor(core, 10ms), core.Sockets().IsConnected("p"); };
    for (int round = 0; round < 500 && !isConnected(); ++round) continue;
    ASSERT_TRUE(core.Sockets().IsConnected("p"));

    const std::string news(10'000, 'x');
    int pushes = 0;
    for (; pushes < 20'000 && core.Sockets().Push("p", 10, JsonValue::Object({{"News", news}})); ++pushes)
        if (pushes % 100 == 0) server.RunFor(core, 1ms);
    EXPECT_GE(pushes, 1000);
    EXPECT_LT(pushes, 5000);
    close(connection);
}

}
}
