#include "engine/net/Transports.h"
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <deque>
#include <mutex>
#include <thread>

namespace Com::Velquor {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
using Error = boost::system::error_code;
using Executor = asio::io_context::executor_type;
using TcpSocket = asio::basic_stream_socket<asio::ip::tcp, Executor>;

// A TCP connection with or without TLS. As both are one type, the costly web-socket templates are compiled only once.
class Wire {
public:
    using executor_type = Executor;
    using TlsStream = asio::ssl::stream<TcpSocket&>;

    explicit Wire(Executor executor) : socket(executor) {}
    Executor get_executor() { return socket.get_executor(); }

    template <class Buffers, class Handler> void async_read_some(const Buffers& buffers, Handler&& handler) {
        const auto first = FirstOf<asio::mutable_buffer>(buffers);
        if (tls) tls->async_read_some(first, Erase(std::move(handler)));
        else socket.async_read_some(first, Erase(std::move(handler)));
    }
    template <class Buffers, class Handler> void async_write_some(const Buffers& buffers, Handler&& handler) {
        const auto first = FirstOf<asio::const_buffer>(buffers);
        if (tls) tls->async_write_some(first, Erase(std::move(handler)));
        else socket.async_write_some(first, Erase(std::move(handler)));
    }

    // The library Beast calls these two functions, which it finds by their names.
    friend void beast_close_socket(Wire& wire) {
        Error ignored;
        wire.socket.close(ignored);
    }
    template <class Handler> friend void async_teardown(beast::role_type, Wire& wire, Handler&& handler) {
        beast_close_socket(wire);
        asio::post(wire.get_executor(), beast::bind_front_handler(std::move(handler), Error()));
    }

    TcpSocket socket;
    std::optional<TlsStream> tls;

private:
    template <class Buffer, class Buffers> static Buffer FirstOf(const Buffers& buffers) {
        for (auto at = asio::buffer_sequence_begin(buffers); at != asio::buffer_sequence_end(buffers); ++at)
            if (const Buffer buffer = *at; buffer.size() > 0) return buffer;
        return {};
    }
    template <class Handler> static std::function<void(Error, std::size_t)> Erase(Handler handler) {
        return [held = std::make_shared<Handler>(std::move(handler))](Error error, std::size_t size) { (*held)(error, size); };
    }
};

// The one thread of all web sockets.
class Worker {
public:
    static Worker& Get() {
        static Worker worker;
        return worker;
    }
    ~Worker() {
        io.stop();
        thread.join();
    }

    // Never freed: freeing it would delay the end of the game while a server's address is being looked up.
    asio::io_context& io = *new asio::io_context(1);

private:
    asio::executor_work_guard<Executor> work{io.get_executor()};
    std::thread thread{[this] { io.run(); }};
};

// A web socket over the network. Its work is done on the Worker's thread; the main thread only posts work and takes its events.
class NetworkLink : public SocketLink, public std::enable_shared_from_this<NetworkLink> {
public:
    explicit NetworkLink(Url::Parts address) : address(std::move(address)) {
        stream.set_option(beast::websocket::permessage_deflate{.client_enable = true, .msg_size_threshold = 500});
    }

    void Open() {
        Post([this] { Resolve(); });
    }
    void Send(std::string data, bool isText) override {
        Post([this, data = std::move(data), isText]() mutable {
            outgoing.push_back({isText ? SocketEvent::Kind::Text : SocketEvent::Kind::Binary, std::move(data)});
            if (outgoing.size() == 1) Write();
        });
    }
    void Close() override {
        Post([this] {
            if (!isOpen) return End(SocketEvent::Kind::Closed, "Closed before it was open");
            GiveUpAfter(CloseTimeout);
            outgoing.push_back({SocketEvent::Kind::Closed});
            if (outgoing.size() == 1) Write();
        });
    }
    std::vector<SocketEvent> Poll() override {
        const std::lock_guard lock(mutex);
        return std::exchange(events, {});
    }

private:
    static constexpr std::chrono::seconds OpenTimeout{30}, AddressTimeout{2}, CloseTimeout{2};

    void Post(std::function<void()> work) {
        asio::post(executor, [self = shared_from_this(), work = std::move(work)] {
            if (!self->isOver) work();
        });
    }

    // Makes a completion handler that calls `next`, or ends the link after an error.
    auto Then(void (NetworkLink::*next)()) {
        return [self = shared_from_this(), next](Error error, auto&&...) {
            if (error) self->Fail(error);
            else if (!self->isOver) (*self.*next)();
        };
    }

    void Resolve() {
        GiveUpAfter(OpenTimeout);
        resolver.async_resolve(address.host, address.port, [this, self = shared_from_this()](Error error, const auto& found) {
            if (error || isOver) return Fail(error);
            endpoints.assign(found.begin(), found.end());
            Connect();
        });
    }

    // Connects to the next of the host's addresses. If it doesn't answer soon, such as an IPv6 one that the router can't reach, tries the
    // one after it. Only the last address may take all the time that is left.
    void Connect() {
        Wire& wire = stream.next_layer();
        beast_close_socket(wire);
        const asio::ip::tcp::endpoint next = endpoints.front();
        endpoints.pop_front();
        if (!endpoints.empty()) {
            patience.expires_after(AddressTimeout);
            patience.async_wait([this, self = shared_from_this(), left = endpoints.size()](Error) {
                if (isConnecting && left == endpoints.size()) beast_close_socket(stream.next_layer());
            });
        }
        isConnecting = true;
        wire.socket.async_connect(next, [this, self = shared_from_this()](Error error) {
            isConnecting = false;
            patience.cancel();
            if (isOver) return;
            if (error && endpoints.empty()) Fail(error);
            else error ? Connect() : Secure();
        });
    }

    void Secure() {
        Wire& wire = stream.next_layer();
        Error error;
        wire.socket.set_option(asio::ip::tcp::no_delay(true), error);
        if (address.scheme != "wss") return Upgrade();

        asio::ssl::context context(asio::ssl::context::tls_client);
        context.set_default_verify_paths(error);
        SSL* ssl = wire.tls.emplace(wire.socket, context).native_handle();
        SSL_set_min_proto_version(ssl, TLS1_2_VERSION);
        SSL_set_verify(ssl, SSL_VERIFY_PEER, nullptr);
        if (!SSL_set1_host(ssl, address.host.c_str())) return End(SocketEvent::Kind::Error, "Invalid host name");
        SSL_set_tlsext_host_name(ssl, address.host.c_str());
        wire.tls->async_handshake(asio::ssl::stream_base::client, Then(&NetworkLink::Upgrade));
    }

    void Upgrade() { stream.async_handshake(address.host + ":" + address.port, address.target, Then(&NetworkLink::OnOpened)); }

    void OnOpened() {
        isOpen = true;
        deadline.cancel();
        Push({SocketEvent::Kind::Opened});
        Read();
    }

    void Read() { stream.async_read(received, Then(&NetworkLink::OnRead)); }
    void OnRead() {
        Push({stream.got_text() ? SocketEvent::Kind::Text : SocketEvent::Kind::Binary, beast::buffers_to_string(received.data())});
        received.clear();
        Read();
    }

    void Write() {
        const SocketEvent& next = outgoing.front();
        if (next.kind == SocketEvent::Kind::Closed) return stream.async_close(beast::websocket::normal, Then(&NetworkLink::OnClosed));
        stream.text(next.kind == SocketEvent::Kind::Text);
        stream.async_write(asio::buffer(next.data), Then(&NetworkLink::OnWritten));
    }
    void OnWritten() {
        outgoing.pop_front();
        if (!outgoing.empty()) Write();
    }
    void OnClosed() { End(SocketEvent::Kind::Closed, stream.reason().reason.c_str()); }

    void GiveUpAfter(std::chrono::seconds time) {
        deadline.expires_after(time);
        deadline.async_wait([self = shared_from_this()](Error cancelled) {
            if (!cancelled) self->End(SocketEvent::Kind::Error, "Connection timeout");
        });
    }

    void Fail(Error error) {
        if (error == beast::websocket::error::closed) OnClosed();
        else End(SocketEvent::Kind::Error, error.message());
    }

    void End(SocketEvent::Kind kind, std::string reason) {
        if (std::exchange(isOver, true)) return;
        Push({kind, std::move(reason)});
        deadline.cancel();
        resolver.cancel();
        beast_close_socket(stream.next_layer());
    }

    void Push(SocketEvent event) {
        const std::lock_guard lock(mutex);
        events.push_back(std::move(event));
    }

    const Url::Parts address;
    const Executor executor = Worker::Get().io.get_executor();
    asio::ip::basic_resolver<asio::ip::tcp, Executor> resolver{executor};
    std::deque<asio::ip::tcp::endpoint> endpoints; // that are still to be tried
    asio::steady_timer deadline{executor}, patience{executor};
    beast::websocket::stream<Wire> stream{executor};
    beast::flat_buffer received;
    std::deque<SocketEvent> outgoing;
    bool isConnecting = false, isOpen = false, isOver = false;

    std::mutex mutex;
    std::vector<SocketEvent> events;
};

}

std::shared_ptr<SocketLink> OpenNetworkLink(Url::Parts address) {
    auto link = std::make_shared<NetworkLink>(std::move(address));
    link->Open();
    return link;
}

}
