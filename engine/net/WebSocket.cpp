#include "engine/net/WebSocket.h"
#include "engine/core/FrameLoop.h"
#include "engine/net/InProcess.h"
#include "engine/net/Transports.h"

namespace Com::Velquor {

// Once a frame, calls the listeners of each open socket with the messages that have arrived.
class WebSockets : public FrameSystem {
public:
    WebSockets() : FrameSystem(FramePhase::Arrivals) {}

    void Step() override {
        all.RemoveAll([](const Ref<WebSocket>& socket) { return !socket || !socket->link; });
        for (int i = 0, count = all.Count(); i < count; ++i)
            if (const Ref<WebSocket> socket = all[i]) socket->Deliver();
    }
    void Reset() override {
        for (const Ref<WebSocket>& socket : std::exchange(all, {})) {
            if (!socket) continue;
            socket->Close();
            socket->link = nullptr;
            socket->state = WebSocket::State::Closed;
        }
    }

    List<Ref<WebSocket>> all;
};

static WebSockets webSockets;

WebSocket::WebSocket(std::string url) : url(std::move(url)) {}

WebSocket::~WebSocket() { Close(); }

void WebSocket::Open() {
    if (state != State::Idle) return;
    Url::Parts address = Url::Split(url);
    if (address.scheme == "https") address.scheme = "wss";
    link = InProcess::Serves(address.host) ? OpenInProcessLink(std::move(address)) : OpenNetworkLink(std::move(address));
    state = State::Connecting;
    webSockets.all.Add(this);
}

void WebSocket::Close() {
    if (state != State::Connecting && state != State::Open) return;
    state = State::Closing;
    link->Close();
}

bool WebSocket::Send(std::string_view data, bool isText) {
    if (IsOpen()) link->Send(std::string(data), isText);
    return IsOpen();
}

void WebSocket::Deliver() {
    using Kind = SocketEvent::Kind;
    for (const SocketEvent& event : link->Poll()) {
        if (!GetWatch()) return; // a callback has destroyed this socket
        if (event.kind == Kind::Closed || event.kind == Kind::Error) {
            const bool wasClosing = std::exchange(state, State::Closed) == State::Closing;
            link = nullptr;
            return event.kind == Kind::Closed || wasClosing ? onClosed(event.data) : onError(event.data);
        }
        if (state == State::Closing) continue;
        state = State::Open;
        if (event.kind == Kind::Opened) onOpened();
        else (event.kind == Kind::Text ? onText : onBinary)(event.data);
    }
}

}
