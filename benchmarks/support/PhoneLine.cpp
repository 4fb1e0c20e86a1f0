#include "benchmarks/support/PhoneLine.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>

#include <array>
#include <atomic>
#include <deque>
#include <thread>
#include <vector>

namespace Com::Velquor {
namespace {

namespace asio = boost::asio;
using Error = boost::system::error_code;
using Time = std::chrono::steady_clock;
using Socket = asio::ip::tcp::socket;

constexpr std::chrono::milliseconds Trip{300}; // there and back
constexpr std::chrono::microseconds TimeOfByte{4};

// One direction of the line, up or down. All connections share its speed.
struct Lane {
    Time::time_point Take(std::size_t size) {
        bytes += std::int64_t(size);
        return free = std::max(free, Time::now()) + TimeOfByte * size;
    }

    Time::time_point free;
    std::atomic<std::int64_t> bytes = 0;
};

void At(asio::io_context& io, Time::time_point when, auto action) {
    const auto timer = std::make_shared<asio::steady_timer>(io, when);
    timer->async_wait([timer, action = std::move(action)](Error) { action(); });
}

struct Connection {
    explicit Connection(asio::io_context& io, Socket phone) : phone(std::move(phone)), server(io) {}
    void Close() {
        Error ignored;
        phone.close(ignored), server.close(ignored);
    }

    Socket phone, server;
};

// Passes on what one end of a connection sends to the other, as slowly and as late as a phone's line would.
struct Flow : std::enable_shared_from_this<Flow> {
    Flow(asio::io_context& io, Lane& lane, std::shared_ptr<Connection> connection, Socket Connection::*from, Socket Connection::*to)
        : io(io), lane(lane), connection(std::move(connection)), from((*this->connection).*from), to((*this->connection).*to) {}

    void Read() {
        from.async_read_some(asio::buffer(buffer), [this, self = shared_from_this()](Error error, std::size_t size) {
            underWay.emplace_back(buffer.data(), size);
            const Time::time_point sent = lane.Take(size);
            At(io, sent + Trip / 2, [this, self] { Deliver(); });
            if (!error) At(io, sent, [this, self] { Read(); });
        });
    }
    void Deliver() {
        const std::string piece = std::move(underWay.front());
        underWay.pop_front();
        Error error;
        asio::write(to, asio::buffer(piece), error);
        if (error || piece.empty()) connection->Close();
    }

    asio::io_context& io;
    Lane& lane;
    std::shared_ptr<Connection> connection;
    Socket &from, &to;
    std::array<char, 1400> buffer;
    std::deque<std::string> underWay;
};

}

struct PhoneLine::Carrier {
    explicit Carrier(int port) : server(asio::ip::address_v4::loopback(), std::uint16_t(port)) {}
    ~Carrier() {
        io.stop();
        thread.join();
    }

    void Accept() {
        acceptor.async_accept([this](Error error, Socket phone) {
            if (error) return;
            const auto connection = std::make_shared<Connection>(io, std::move(phone));
            connections.push_back(connection);
            connection->server.connect(server, error);
            const auto up = std::make_shared<Flow>(io, upwards, connection, &Connection::phone, &Connection::server);
            At(io, Time::now() + 2 * Trip, [up] { up->Read(); });
            std::make_shared<Flow>(io, downwards, connection, &Connection::server, &Connection::phone)->Read();
            Accept();
        });
    }

    asio::io_context io{1};
    asio::ip::tcp::endpoint server;
    asio::ip::tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
    Lane upwards, downwards;
    std::vector<std::weak_ptr<Connection>> connections;
    std::thread thread{[this] { Accept(), io.run(); }}; // ends once `io` has nothing left to wait for
};

PhoneLine::PhoneLine(int serverPort) : carrier(std::make_unique<Carrier>(serverPort)) {}
PhoneLine::~PhoneLine() = default;

std::string PhoneLine::Authority() const { return "127.0.0.1:" + std::to_string(carrier->acceptor.local_endpoint().port()); }
double PhoneLine::Megabytes() const { return double(carrier->downwards.bytes) / 1e6; }

void PhoneLine::Break() {
    asio::post(carrier->io, [carrier = carrier.get()] {
        for (const auto& connection : std::exchange(carrier->connections, {}))
            if (const auto open = connection.lock()) open->Close();
    });
}

}
