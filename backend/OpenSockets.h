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

// The open sockets of one path. Each device of a player keeps its own, and a broken one may be among them for a while.
class OpenSockets {
public:
    explicit OpenSockets(const ServerClock& clock) : clock(clock) {}

    // Sends the members of `data` beside Code, Event and a rising MsgTime, unless it brings its own, to all devices of the player. False
    // when he is not connected.
    bool Push(const std::string& playerId, int event, JsonValue data = {});
    // Sends only to the device that has spoken last: an answer, or what concerns just the one that he plays on.
    bool Answer(const std::string& playerId, int event, JsonValue data = {});
    void PushToAll(int event, const JsonValue& data = {});
    // Closes the sockets of all his devices. Each is forgotten when its transport reports the end.
    void Close(const std::string& playerId, const std::string& reason);

    bool IsConnected(const std::string& playerId) const { return peers.Contains(playerId); }
    List<std::string> PlayerIds() const { return peers.Keys(); }
    int Count() const { return peers.Count(); } // of players

private:
    friend class BackendCore;
    using Peers = List<Ptr<ISocketPeer>>; // the one that has spoken last at the end

    void Add(const std::string& playerId, Ptr<ISocketPeer> peer);
    // Notes that this device has spoken last, and answers whose it is.
    std::string HearFrom(const ISocketPeer& peer);
    // Answers whose it was, if he has no other.
    std::string Remove(const ISocketPeer& peer);
    std::string Write(int event, JsonValue data);

    const ServerClock& clock;
    Dictionary<std::string, Peers> peers;
    std::int64_t lastMessageTime = 0;
};

// Takes the messages of one event number from clients: on the game socket, unless it names another.
struct SocketMessage : Registered<SocketMessage> {
    // These two don't come over the wire: one of the player's devices has opened a socket; the last one's has closed.
    static constexpr int Connected = -1, Disconnected = -2;
    using Handle = void (*)(Call&, const JsonValue& data);

    SocketMessage(const SocketPath& path, int event, Handle handle) : path(path), event(event), handle(handle) {}
    SocketMessage(int event, Handle handle) : SocketMessage(GameSocket, event, handle) {}

    const SocketPath& path;
    int event;
    Handle handle;
};

}
