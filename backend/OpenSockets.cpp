#include "backend/OpenSockets.h"

namespace Com::Velquor::Server {

// A player's sockets are in the order of their latest messages. So a new one, which has sent none, comes first.
void OpenSockets::Add(const std::string& playerId, Ptr<ISocketPeer> peer) { peers.Ensure(playerId).Insert(0, std::move(peer)); }

std::string OpenSockets::HearFrom(const ISocketPeer& peer) {
    for (auto& [playerId, open] : peers)
        if (const int at = open.FindIndex([&](const auto& one) { return one.Get() == &peer; }); at >= 0) {
            open.Move(at, open.Count() - 1);
            return playerId;
        }
    return {};
}

std::string OpenSockets::Remove(const ISocketPeer& peer) {
    const std::string playerId = HearFrom(peer);
    if (playerId.empty()) return {};
    Peers& open = *peers.Find(playerId);
    open.TakeLast();
    return open.IsEmpty() && peers.Remove(playerId) ? playerId : "";
}

std::string OpenSockets::Write(int event, JsonValue data) {
    lastMessageTime = std::max(lastMessageTime + 1, clock.Now());
    if (!data.Contains("Code")) data.Set("Code", 0);
    data.Set("Event", event);
    if (JsonValue& time = data.Ensure("MsgTime"); time.IsNull() || time == 0) time = lastMessageTime;
    return data.ToText();
}

bool OpenSockets::Push(const std::string& playerId, int event, JsonValue data) {
    const Peers* open = peers.Find(playerId);
    if (!open) return false;
    const std::string message = Write(event, std::move(data));
    for (const Ptr<ISocketPeer>& peer : *open) peer->Send(message, true);
    return true;
}

bool OpenSockets::Answer(const std::string& playerId, int event, JsonValue data) {
    const Peers* open = peers.Find(playerId);
    if (open) open->Last()->Send(Write(event, std::move(data)), true);
    return open;
}

void OpenSockets::Close(const std::string& playerId, const std::string& reason) {
    for (const Ptr<ISocketPeer>& peer : peers.Get(playerId)) peer->Close(reason);
}

void OpenSockets::PushToAll(int event, const JsonValue& data) {
    for (const auto& entry : peers) Push(entry.key, event, data);
}

}
