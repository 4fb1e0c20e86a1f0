#pragma once
#include "backend/Registered.h"
#include "backend/ServerClock.h"
#include "engine/core/JsonValue.h"
#include "engine/net/IHost.h"

namespace Com::Velquor::Server {

class Call;

// The open game sockets. A player has one: the newest wins.
class GameSockets {
public:
    explicit GameSockets(const ServerClock& clock) : clock(clock) {}

    void Add(const std::string& playerId, Ptr<ISocketPeer> peer);
    void Remove(const ISocketPeer& peer);
    void CloseAll(const std::string& reason);
    std::string PlayerOf(const ISocketPeer& peer) const; // empty for a socket that was replaced
    int Count() const { return peers.Count(); }

    // Sends the members of `data` beside Code, Event and a rising MsgTime. False when the player is not connected.
    bool Push(const std::string& playerId, int event, JsonValue data = {});
    void PushToAll(int event, const JsonValue& data = {});

private:
    const ServerClock& clock;
    Dictionary<std::string, Ptr<ISocketPeer>> peers;
    std::int64_t lastMessageTime = 0;
};

// Takes the messages of one event number from clients.
struct SocketMessage : Registered<SocketMessage> {
    static constexpr int Connected = -1; // not on the wire: a player's socket has opened
    using Handle = void (*)(Call&, const JsonValue& data);

    SocketMessage(int event, Handle handle) : event(event), handle(handle) {}
    int event;
    Handle handle;
};

}
