#pragma once
#include "engine/core/Delegate.h"
#include <memory>
#include <string>
#include <string_view>

namespace Com::Velquor {

class SocketLink;

// A web-socket client (ws, or wss with the certificate checked) that sends no pings and has no idle time-out of its own.
// Its delegates are called in a frame's `Arrivals` phase. It ends with one call: onError if it could not be opened or broke, else onClosed.
class WebSocket : public Object {
public:
    enum class State { Idle, Connecting, Open, Closing, Closed };

    explicit WebSocket(std::string url);
    ~WebSocket() override;

    void Open();
    void Close();
    // These two send a message. They return false if the socket isn't open.
    bool SendText(std::string_view text) { return Send(text, true); }
    bool SendBinary(std::string_view bytes) { return Send(bytes, false); }

    State CurrentState() const { return state; }
    bool IsOpen() const { return state == State::Open; }

    Delegate<void()> onOpened;
    Delegate<void(const std::string&)> onText, onBinary;
    Delegate<void(const std::string& reason)> onClosed, onError;

private:
    friend class WebSockets;
    bool Send(std::string_view data, bool isText);
    void Deliver();

    std::string url;
    State state = State::Idle;
    std::shared_ptr<SocketLink> link;
};

}
