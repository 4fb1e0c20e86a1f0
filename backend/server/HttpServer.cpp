#include "backend/server/HttpServer.h"
#include "engine/core/files/Gzip.h"
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http/read.hpp>
#include <boost/beast/http/rfc7230.hpp>
#include <boost/beast/http/string_body.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <deque>

namespace Com::Velquor::Server {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using Error = boost::system::error_code;
using Executor = asio::io_context::executor_type;
using TcpSocket = asio::basic_stream_socket<asio::ip::tcp, Executor>;
using Request = http::request<http::string_body>;

// Texts with fewer bytes are sent uncompressed, as they fit into one packet anyway.
constexpr std::size_t SmallestPacked = 500;

class SocketSession : public std::enable_shared_from_this<SocketSession> {
public:
    SocketSession(TcpSocket socket, IHost& host) : stream(std::move(socket)), host(host) {
        stream.set_option(beast::websocket::permessage_deflate{.server_enable = true, .msg_size_threshold = SmallestPacked});
    }

    void Accept(const Request& request) {
        stream.async_accept(request, [this, self = shared_from_this(), target = std::string(request.target())](Error error) {
            if (error) return;
            peer = Create<Peer>(weak_from_this());
            host.OnSocketOpened(peer, target);
            Read();
        });
    }

private:
    // How many messages may wait to be sent. If a client has left so many unread, its connection is closed.
    static constexpr std::size_t MostWaiting = 1000;

    enum class Kind { Text, Binary, Close };
    struct Outgoing {
        Kind kind;
        std::string data;
    };

    struct Peer : ISocketPeer {
        explicit Peer(std::weak_ptr<SocketSession> session) : session(std::move(session)) {}
        void Send(std::string data, bool isText) override { Queue({isText ? Kind::Text : Kind::Binary, std::move(data)}); }
        void Close(std::string reason) override {
            Queue({Kind::Close, reason.substr(0, beast::websocket::reason_string::static_capacity)});
        }
        void Queue(Outgoing message) {
            const auto open = session.lock();
            if (!open) return;
            if (open->outgoing.size() >= MostWaiting) return open->Break();
            open->outgoing.push_back(std::move(message));
            if (open->outgoing.size() == 1) open->Write();
        }
        std::weak_ptr<SocketSession> session;
    };

    // Closes the connection at once. `Peer::Close` would wait until all earlier messages are sent.
    void Break() {
        Error ignored;
        stream.next_layer().close(ignored);
    }

    void Read() {
        stream.async_read(received, [this, self = shared_from_this()](Error error, std::size_t) {
            if (error) return host.OnSocketClosed(*peer);
            host.OnSocketMessage(*peer, beast::buffers_to_string(received.data()), stream.got_text());
            received.clear();
            Read();
        });
    }

    void Write() {
        const Outgoing& next = outgoing.front();
        if (next.kind == Kind::Close)
            return stream.async_close({beast::websocket::normal, next.data}, [self = shared_from_this()](Error) {});
        stream.text(next.kind == Kind::Text);
        stream.async_write(asio::buffer(next.data), [this, self = shared_from_this()](Error error, std::size_t) {
            if (error) return;
            outgoing.pop_front();
            if (!outgoing.empty()) Write();
        });
    }

    beast::websocket::stream<TcpSocket> stream;
    IHost& host;
    Ptr<Peer> peer;
    beast::flat_buffer received;
    std::deque<Outgoing> outgoing;
};

// One HTTP connection, which answers one request after the other. It closes when no pending operation holds a pointer to it any more.
class HttpSession : public std::enable_shared_from_this<HttpSession> {
public:
    HttpSession(TcpSocket socket, IHost& host) : socket(std::move(socket)), host(host) {}

    void Read() {
        parser.emplace().header_limit(64 << 10);
        parser->body_limit(8 << 20);
        http::async_read(socket, received, *parser, [this, self = shared_from_this()](Error error, std::size_t) {
            if (!error) Answer(parser->release());
        });
    }

private:
    void Answer(Request request) {
        const std::string target(request.target());
        takesGzip = http::ext_list(request[http::field::accept_encoding]).exists("gzip");
        if (beast::websocket::is_upgrade(request)) {
            if (host.AcceptsSocket(target)) std::make_shared<SocketSession>(std::move(socket), host)->Accept(request);
            else Write({.status = 403}, false);
            return;
        }

        HttpRequest plain{.method = std::string(request.method_string()), .url = target, .body = std::move(request.body())};
        for (const auto& field : request) plain.headers.Add({std::string(field.name_string()), std::string(field.value())});
        HostReply reply = host.OnRequest(plain);

        if (reply.fate == HostReply::Fate::Withheld) return socket.async_wait(TcpSocket::wait_read, [self = shared_from_this()](Error) {});
        delay.expires_after(std::chrono::milliseconds(std::int64_t(reply.delaySeconds * 1000)));
        delay.async_wait([this, self = shared_from_this(), reply = std::move(reply), keepAlive = request.keep_alive()](Error) mutable {
            Write(std::move(reply), keepAlive);
        });
    }

    // Sends the reply. Writes the HTTP header itself, as a reply that is cut on purpose must announce more bytes than it sends.
    void Write(HostReply reply, bool keepAlive) {
        const bool isPacked = takesGzip && reply.contentType != "application/octet-stream" && reply.body.size() >= SmallestPacked;
        if (isPacked) reply.body = Gzip::Compress(reply.body);
        const bool isWhole = reply.fate == HostReply::Fate::Whole;
        written = "HTTP/1.1 " + std::to_string(reply.status) + " " + std::string(http::obsolete_reason(http::int_to_status(reply.status))) +
                  "\r\nContent-Type: " + reply.contentType + (isPacked ? "\r\nContent-Encoding: gzip" : "") +
                  "\r\nContent-Length: " + std::to_string(reply.body.size()) + "\r\n\r\n";
        written.append(reply.body, 0, isWhole ? reply.body.size() : reply.body.size() / 2);
        asio::async_write(socket, asio::buffer(written),
                          [this, self = shared_from_this(), goOn = keepAlive && isWhole](Error error, std::size_t) {
                              if (!error && goOn) Read();
                          });
    }

    TcpSocket socket;
    IHost& host;
    asio::steady_timer delay{socket.get_executor()};
    beast::flat_buffer received;
    std::optional<http::request_parser<http::string_body>> parser;
    bool takesGzip = false;
    std::string written;
};

}

struct HttpServer::Listener {
    explicit Listener(int port) : acceptor(io.get_executor(), {asio::ip::address_v4::loopback(), std::uint16_t(port)}) { Accept(); }

    void Accept() {
        acceptor.async_accept([this](Error error, TcpSocket socket) {
            if (error) return AcceptLater();
            socket.set_option(asio::ip::tcp::no_delay(true), error);
            std::make_shared<HttpSession>(std::move(socket), *host)->Read();
            Accept();
        });
    }

    // Accepts the next connection after a pause. Call this when accepting has failed for want of a free file descriptor, as it would fail
    // again at once.
    void AcceptLater() {
        pause.expires_after(std::chrono::milliseconds(100));
        pause.async_wait([this](Error) { Accept(); });
    }

    asio::io_context io{1};
    asio::basic_socket_acceptor<asio::ip::tcp, Executor> acceptor;
    asio::steady_timer pause{io};
    IHost* host = nullptr;
};

HttpServer::HttpServer(int port) : listener(std::make_unique<Listener>(port)) {}

HttpServer::~HttpServer() = default;

int HttpServer::Port() const { return listener->acceptor.local_endpoint().port(); }

void HttpServer::RunFor(IHost& host, std::chrono::milliseconds time) {
    listener->host = &host;
    listener->io.run_for(time);
    host.OnTick();
}

}
