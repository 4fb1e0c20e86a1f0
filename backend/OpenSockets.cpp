#include "backend/OpenSockets.h"

namespace Com::Velquor::Server {

void OpenSockets::Add(const std::string& playerId, Ptr<ISocketPeer> peer) {
    if (const auto older = std::exchange(peers.Ensure(playerId), std::move(peer))) older->Close("Replaced by a newer connection");
}

std::string OpenSockets::PlayerOf(const ISocketPeer& peer) const {
    for (const auto& entry : peers)
        if (entry.value.Get() == &peer) return entry.key;
    return {};
}

bool OpenSockets::Push(const std::string& playerId, int event, JsonValue data) {
    const Ptr<ISocketPeer>* peer = peers.Find(playerId);
    if (!peer) return false;
    lastMessageTime = std::max(lastMessageTime + 1, clock.Now());
    if (!data.Contains("Code")) data.Set("Code", 0);
    data.Set("Event", event);
    if (JsonValue& time = data.Ensure("MsgTime"); time.IsNull() || time == 0) time = lastMessageTime;
    (*peer)->Send(data.ToText(), true);
    return true;
}

void OpenSockets::Close(const std::string& playerId, const std::string& reason) {
    if (const Ptr<ISocketPeer> peer = peers.Get(playerId)) peer->Close(reason);
}

void OpenSockets::PushToAll(int event, const JsonValue& data) {
    for (const auto& entry : peers) Push(entry.key, event, data);
}

}
