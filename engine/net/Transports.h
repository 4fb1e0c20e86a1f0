#pragma once
#include "engine/net/Http.h"
#include <memory>
#include <optional>
#include <vector>

// The interfaces of the two transports that Http and WebSocket use: the real network and the one inside the process. Include this only in
// engine/net.
namespace Com::Velquor {

class Transfer : public HttpCall {
public:
    // Called once a frame until it returns the response.
    virtual std::optional<HttpResponse> Poll(double seconds) = 0;

    static constexpr const char* TimedOut = "Request timeout";
    static constexpr const char* Aborted = "Request aborted";
    static constexpr const char* TooLarge = "The reply is too large";
};

Ptr<Transfer> StartCurlTransfer(HttpRequest request);
Ptr<Transfer> StartInProcessTransfer(HttpRequest request);

struct SocketEvent {
    enum class Kind { Opened, Text, Binary, Closed, Error };
    Kind kind;
    std::string data;
};

class SocketLink {
public:
    virtual ~SocketLink() = default;
    virtual void Send(std::string data, bool isText) = 0;
    virtual void Close() = 0;
    virtual std::vector<SocketEvent> Poll() = 0;
};

std::shared_ptr<SocketLink> OpenNetworkLink(Url::Parts address);
std::shared_ptr<SocketLink> OpenInProcessLink(Url::Parts address);

}
