#pragma once
#include "backend/Registered.h"
#include "backend/ServerClock.h"
#include "engine/core/JsonValue.h"
#include "engine/net/IHost.h"

namespace Com::Velquor::Server {

class Call;

// A kind of socket, which players open at "/<name>/?pid=&secret=". A feature that has its own declares it in its backend header.
struct SocketPath : Registered<SocketPath> {
    explicit SocketPath(const char* name) : name(name) {}
    std::string_view name;
};

// The one that every client opens at its start.
inline const SocketPath GameSocket("socket");

// The open sockets of one path. A player has one: the newest wins.
class OpenSockets {
public:
    explicit OpenSockets(const ServerClock& clock) : clock(clock) {}

    // Sends the members of `data` beside Code, Event and a rising MsgTime, unless it brings its own. False when he is not connected.
    bool Push(const std::string& playerId, int event, JsonValue data = {});
    void PushToAll(int event, const JsonValue& data = {});
    // The socket is forgotten when its transport reports the end.
    void Close(const std::string& playerId, const std::string& reason);

    bool IsConnected(const std::string& playerId) const { return peers.Contains(playerId); }
    List<std::string> PlayerIds() const { return peers.Keys(); }
    int Count() const { return peers.Count(); }

private:
    friend class BackendCore;

    void Add(const std::string& playerId, Ptr<ISocketPeer> peer);
    std::string PlayerOf(const ISocketPeer& peer) const; // empty for a socket that was replaced

    const ServerClock& clock;
    Dictionary<std::string, Ptr<ISocketPeer>> peers;
    std::int64_t lastMessageTime = 0;
};

// Takes the messages of one event number from clients: on the game socket, unless it names another.
struct SocketMessage : Registered<SocketMessage> {
    // Not on the wire: a player's socket has opened; it has closed, and no newer one has taken its place.
    static constexpr int Connected = -1, Disconnected = -2;
    using Handle = void (*)(Call&, const JsonValue& data);

    SocketMessage(const SocketPath& path, int event, Handle handle) : path(path), event(event), handle(handle) {}
    SocketMessage(int event, Handle handle) : SocketMessage(GameSocket, event, handle) {}

    const SocketPath& path;
    int event;
    Handle handle;
};

}
