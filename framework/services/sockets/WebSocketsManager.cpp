/*
 * Runs one web socket for one owner and watches whether the server still answers. Opening the
 * socket starts two chains of tasks: one sends pings, the other looks at the time of the last pong
 * and connects anew after too long a silence. Text and the closing go straight to the owner, while
 * the opening, binary frames and errors pass through here first.
 */
#include "framework/services/sockets/WebSocketsManager.h"
#include "engine/core/text/Text.h"
#include "engine/net/Url.h"
#include "engine/net/WebSocket.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ITimeManager.h"
#include "framework/services/sockets/NodeJSManager.h"

namespace Com::Velquor::Pelmont {

void WebSocketsManager::Connect(Ref<NodeJSManager> owner, int newPingMs) {
    const std::string url = owner->ServerURL();
    if (url.empty()) return GameEngine::LogError("[WebSocketsManager] ownerManager.ServerURL is empty");

    // Comes after the check of the address, so an empty one leaves the current connection alone.
    // It must precede the assignments below, as it clears ownerManager; `owner` is a copy, so
    // CheckPong can pass that very field.
    Terminate();
    pingMs = newPingMs;
    ownerManager = owner;
    socket = Create<WebSocket>(url + (url.ends_with('/') ? "" : "/") + owner->ConnectionRequest());
    socket->onOpened = {this, &WebSocketsManager::OnOpened};
    socket->onText = {owner.Get(), &NodeJSManager::OnWebSocketEngineReceiveMessage};
    socket->onBinary = {this, &WebSocketsManager::OnBinary};
    socket->onClosed = {owner.Get(), &NodeJSManager::OnWebSocketEngineClose};
    socket->onError = {this, &WebSocketsManager::OnError};
    socket->Open();
}

bool WebSocketsManager::Send(const std::string& text) { return socket && socket->SendText(text); }

bool WebSocketsManager::IsConnected() const { return socket && socket->IsOpen(); }

bool WebSocketsManager::IsConnecting() const { return socket && socket->CurrentState() == WebSocket::State::Connecting; }

void WebSocketsManager::Terminate() {
    for (auto* slot : {&pingServerTask, &pongFromServerTask})
        if (const auto task = std::exchange(*slot, nullptr)) GameEngine::TimeManager()->RemoveTask(task);
    ownerManager = nullptr;
    // A socket calls nothing once it is released, so the owner isn't told that the old one closes.
    if (const auto old = std::exchange(socket, nullptr)) old->Close();
}

void WebSocketsManager::OnOpened() {
    // Starts the pings before the owner is told of the connection, as the owner may disconnect at once.
    if (pingMs >= 1) {
        // Counts the opening as a pong, so the first check doesn't measure from an earlier
        // connection.
        lastPongFromServerTime = DateTime::UtcNow();
        SchedulePing();
        SchedulePongCheck();
    }
    if (ownerManager) ownerManager->OnWebSocketEngineOpen();
}

void WebSocketsManager::OnBinary(const std::string& bytes) {
    // The length is given because the text begins with a zero byte, where string_view would
    // otherwise end it.
    static constexpr std::string_view pong("\0\0\0\2", 4);
    if (bytes.size() < pong.size())
        GameEngine::LogError(Format("[WebSocketsManager] Can't read a binary frame of {0} bytes", bytes.size()));
    else if (bytes.ends_with(pong)) lastPongFromServerTime = DateTime::UtcNow();
}

void WebSocketsManager::OnError(const std::string& reason) {
    if (ownerManager) ownerManager->OnWebSocketEngineError(reason.empty() ? "N/A" : reason);
}

void WebSocketsManager::SchedulePing() { pingServerTask = GameEngine::TimeManager()->NewTask(pingMs, {this, &WebSocketsManager::Ping}); }

void WebSocketsManager::SchedulePongCheck() {
    pongFromServerTask = GameEngine::TimeManager()->NewTask(PongMs(), {this, &WebSocketsManager::CheckPong});
}

void WebSocketsManager::Ping() {
    // A failed send ends the chain of pings, but the pong check goes on and notices the silence.
    if (socket && socket->SendBinary("\1")) SchedulePing();
}

void WebSocketsManager::CheckPong() {
    const DateTime now = DateTime::UtcNow();
    lastPongFromServerTime = std::min(lastPongFromServerTime, now); // the device's clock may have been set back
    const std::int64_t silence = (now - lastPongFromServerTime).WholeMilliseconds();
    // With pings every 5000 ms the limit is 11000: a silence of 11000 only schedules the next
    // check, 11001 reconnects. As checks are also 11000 apart, a dead connection may last almost
    // twice that long.
    if (silence <= PongMs()) return SchedulePongCheck();
    if (!ownerManager) return Terminate();

    GameEngine::DebugMsg(Format("Pong overdue [{0}], reconnecting to  [{1}]", silence, Url::Mask(ownerManager->ServerURL())));
    Connect(ownerManager, pingMs);
}

}
