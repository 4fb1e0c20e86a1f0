#pragma once
#include "engine/net/Http.h"

namespace Com::Velquor {

// A server's answer to one request, and the delay or failure that it meets on its way.
struct HostReply {
    enum class Fate { Whole, Cut, Withheld }; // Cut: the connection breaks halfway through the body. Withheld: no answer comes

    int status = 200;
    std::string body;
    std::string contentType = "application/json";
    double delaySeconds = 0;
    Fate fate = Fate::Whole;
};

// The server's end of a web socket.
class ISocketPeer {
public:
    virtual ~ISocketPeer() = default;
    virtual void Send(std::string data, bool isText) = 0;
    virtual void Close(std::string reason) = 0;
};

// A server, whether it is reached over a real port or inside the process. `target` is the path and query of a web socket's URL.
class IHost {
public:
    virtual ~IHost() = default;
    virtual HostReply OnRequest(const HttpRequest& request) = 0; // `request.url` has only the path and query
    virtual bool AcceptsSocket(const std::string& target) = 0;
    virtual void OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) = 0;
    virtual void OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) = 0;
    virtual void OnSocketClosed(ISocketPeer& peer) = 0;
    virtual void OnTick() = 0; // about 30 times a second
};

}
