#include "backend/GameSockets.h"

namespace Com::Velquor::Server {

void GameSockets::Add(const std::string& playerId, Ptr<ISocketPeer> peer) {
    if (const auto older = std::exchange(peers.Ensure(playerId), std::move(peer))) older->Close("Replaced by a newer connection");
}

void GameSockets::Remove(const ISocketPeer& peer) { peers.Remove(PlayerOf(peer)); }

void GameSockets::CloseAll(const std::string& reason) {
    for (const auto& entry : std::exchange(peers, {})) entry.value->Close(reason);
}

std::string GameSockets::PlayerOf(const ISocketPeer& peer) const {
    for (const auto& entry : peers)
        if (entry.value.Get() == &peer) return entry.key;
    return {};
}

bool GameSockets::Push(const std::string& playerId, int event, JsonValue data) {
    const Ptr<ISocketPeer>* peer = peers.Find(playerId);
    if (!peer) return false;
    lastMessageTime = std::max(lastMessageTime + 1, clock.Now());
    if (!data.Contains("Code")) data.Set("Code", 0);
    data.Set("Event", event);
    data.Set("MsgTime", lastMessageTime);
    (*peer)->Send(data.ToText(), true);
    return true;
}

void GameSockets::PushToAll(int event, const JsonValue& data) {
    for (const auto& entry : peers) Push(entry.key, event, data);
}

}
