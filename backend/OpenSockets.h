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

// The socket that every client opens when the game is launched.
inline const SocketPath GameSocket("socket");

// The open sockets of one path. Each device of a player has its own. A socket whose connection is broken may stay in the list for a while.
class OpenSockets {
public:
    explicit OpenSockets(const ServerClock& clock) : clock(clock) {}

    // Sends a message to all devices of the player. It has the members of `data`, and `Event`, `Code` and a rising `MsgTime`; `data` may
    // bring its own `Code` and `MsgTime`. Returns false if he is not connected.
    bool Push(const std::string& playerId, int event, JsonValue data = {});
    // Sends a message to only one of the player's devices: the one from which his latest message has come.
    bool Answer(const std::string& playerId, int event, JsonValue data = {});
    void PushToAll(int event, const JsonValue& data = {});
    // Closes the sockets of all devices of the player. A socket stays in the list until `Remove` is called for it.
    void Close(const std::string& playerId, const std::string& reason);

    bool IsConnected(const std::string& playerId) const { return peers.Contains(playerId); }
    List<std::string> PlayerIds() const { return peers.Keys(); }
    int Count() const { return peers.Count(); } // counts players, not sockets

private:
    friend class BackendCore;
    using Peers = List<Ptr<ISocketPeer>>; // the socket that has sent the latest message is the last one

    void Add(const std::string& playerId, Ptr<ISocketPeer> peer);
    // Moves the socket to the end of its player's list, as it has sent the latest message. Returns the player's id, or an empty text if the
    // socket isn't in any list.
    std::string HearFrom(const ISocketPeer& peer);
    // Returns the player's id if this was his last open socket, and otherwise an empty text.
    std::string Remove(const ISocketPeer& peer);
    std::string Write(int event, JsonValue data);

    const ServerClock& clock;
    Dictionary<std::string, Peers> peers;
    std::int64_t lastMessageTime = 0;
};

// Handles the messages with one event number that clients send: on the game socket, unless a `path` is given.
struct SocketMessage : Registered<SocketMessage> {
    // Events that the backend raises itself: one of the player's devices has opened a socket, or his last open socket has closed.
    static constexpr int Connected = -1, Disconnected = -2;
    using Handle = void (*)(Call&, const JsonValue& data);

    SocketMessage(const SocketPath& path, int event, Handle handle) : path(path), event(event), handle(handle) {}
    SocketMessage(int event, Handle handle) : SocketMessage(GameSocket, event, handle) {}

    const SocketPath& path;
    int event;
    Handle handle;
};

}
