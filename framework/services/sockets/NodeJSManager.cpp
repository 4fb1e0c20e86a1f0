/*
 * Keeps a web socket to a messaging server open and hands its messages to the receivers registered
 * for their event number. Connect makes a fresh transport and hooks CheckConnection to the game's
 * updates, which reconnects at intervals while `keepAlive` is set. The transport reports back
 * through the OnWebSocketEngine functions, which log the news and pass it to the dispatcher.
 * Registered receivers outlast a reconnect, and Destroy clears them.
 */
#include "framework/services/sockets/NodeJSManager.h"
#include "engine/core/TypeName.h"
#include "engine/core/text/Text.h"
#include "engine/net/Url.h"
#include "framework/core/GameEngine.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "framework/services/sockets/WebSocketsManager.h"

namespace Com::Velquor::Pelmont {

NodeJSManager::NodeJSManager(TextSource url, TextSource queryString, Ptr<IMessagingGameEventDispatcher> gameEventDispatcher, int pingMs)
    : urlDelegate(std::move(url)), queryStringDelegate(std::move(queryString)), gameEventDispatcher(std::move(gameEventDispatcher)),
      pingMs(pingMs) {}

void NodeJSManager::OnCreated() { GameEngine::LogEntry(Line("Initializing MessagingManager [{0}] on [{1}]")); }

std::string NodeJSManager::Line(std::string_view pattern, std::string_view detail) const {
    // Patterns use {0} for the class, {1} for the masked URL and {2} for `detail`. For a derived
    // object, typeid gives the derived class.
    return Format(pattern, TypeName(typeid(*this)), Url::Mask(ServerURL()), detail);
}

std::string NodeJSManager::ServiceReport() const {
    return Line("--------------------- {0} Service Report Start ---------------------\nServer: {1}\n{2}\n"
                "--------------------- {0} Service Report End ---------------------",
                Format("Retry Interval MS: {0}\nKeep Alive: {1}\nIs Connected: {2}\nIs Connecting: {3}\ntimeSinceLastUpdate (seconds): {4}",
                       RetryIntervalSecond * 1000, keepAlive, IsConnected(), IsConnecting(), timeSinceLastUpdate));
}

bool NodeJSManager::IsConnected() const { return socketHandler && socketHandler->IsConnected(); }

bool NodeJSManager::IsConnecting() const { return socketHandler && socketHandler->IsConnecting(); }

void NodeJSManager::Connect(bool shouldKeepAlive) {
    // Returns before CheckConnection is hooked up, so an empty URL on the first call starts no
    // retries.
    if (ServerURL().empty()) return GameEngine::LogError(Line("Invalid/Empty web sockets URL [{0}]"));
    if (IsConnecting()) return GameEngine::DebugMsg("Already connecting");

    GameEngine::LogEntry(Line("[{0}] Connecting to web sockets URL [{1}]"));
    // Only a connection in progress is left alone above; an open one is dropped here and replaced.
    DropTransport();
    socketHandler = Create<WebSocketsManager>();
    socketHandler->Connect(this, pingMs);
    timeSinceLastUpdate = 0;
    keepAlive = shouldKeepAlive;
    GameEngine::AddOnUpdateListener({this, &NodeJSManager::CheckConnection});
}

void NodeJSManager::CheckConnection(float seconds) {
    timeSinceLastUpdate += seconds;
    if (timeSinceLastUpdate < RetryIntervalSecond) return;
    // The timer also runs while connected, so a connection lost halfway through an interval is
    // retried after the remaining half.
    timeSinceLastUpdate = 0;
    if (!keepAlive || IsConnected() || IsConnecting()) return;

    GameEngine::LogEntry(Line("[{0}] Trying to re-connect to messaging server [{1}]."));
    ++numberOfFailedRetries;
    Connect(keepAlive);
}

void NodeJSManager::Disconnect() {
    // Cleared first, so that CheckConnection, which stays hooked up, doesn't open the connection
    // again.
    keepAlive = false;
    DropTransport();
    gameEventDispatcher->OnDisconnected(*this);
}

void NodeJSManager::DropTransport() {
    // The member is emptied before Terminate, so IsConnected is already false if the transport
    // calls back, while the local pointer keeps it alive.
    if (const auto transport = std::exchange(socketHandler, nullptr)) transport->Terminate();
}

void NodeJSManager::Destroy() {
    GameEngine::RemoveOnUpdateListener({this, &NodeJSManager::CheckConnection});
    // From now on RegisterReceiver does nothing, so a late caller can't fill the cleared
    // dictionary again.
    isDestroyed = true;
    keepAlive = false;
    messageReceiversDic.Clear();
    DropTransport();
}

void NodeJSManager::RegisterReceiver(MessageEvent event, Ref<NodeMessagesReceiver> receiver) {
    if (isDestroyed) return;
    auto& receivers = messageReceiversDic.Ensure(event.number);
    // A receiver that registers twice for an event still gets each message once.
    if (!receivers.Contains(receiver)) receivers.Add(receiver);
}

void NodeJSManager::UnRegisterReceiver(MessageEvent event, Ref<NodeMessagesReceiver> receiver) {
    if (auto* receivers = messageReceiversDic.Find(event.number)) receivers->Remove(receiver);
}

bool NodeJSManager::SendText(const std::string& json) { return socketHandler && socketHandler->Send(json); }

void NodeJSManager::OnWebSocketEngineOpen() {
    GameEngine::LogEntry(Line("[{0}] NodeJS server connection opened successfully [{1}]."));
    numberOfFailedRetries = 0;
    gameEventDispatcher->OnConnected(*this);
}

void NodeJSManager::OnWebSocketEngineClose(const std::string& reason) {
    GameEngine::LogEntry(Line("[{0}] NodeJS server connection closed. [{1}] [{2}]", reason));
    gameEventDispatcher->OnDisconnected(*this);
}

void NodeJSManager::OnWebSocketEngineError(const std::string& error) {
    const std::string line = Line("[{0}] NodeJS server connection error. [{1}][{2}]", error);
    GameEngine::LogError(line);
    if (numberOfFailedRetries > 3) GameEngine::LogError(line);
    gameEventDispatcher->OnCommunicationError(*this);
    // An error on a connection that stays open is only reported as such; otherwise the dispatcher
    // also hears of a disconnection.
    if (!IsConnected()) gameEventDispatcher->OnDisconnected(*this);
}

Ptr<BaseNodeJSIncomingMessageSTO> NodeJSManager::GenericOnMessageRecieved(const std::string& text) {
    if (const std::string_view json = Text::TrimView(text); json.empty() || json == "null") return nullptr;
    try {
        // Reads just the common keys, to find the event. Receivers get the whole text, so that
        // they can read their own keys.
        const auto message = FromJson<BaseNodeJSIncomingMessageSTO>(text);
        if (const auto* receivers = messageReceiversDic.Find(message->Event))
            for (const auto& receiver : *receivers)
                if (receiver) receiver->OnMessageReceived(message->Event, text);
        return message;
    } catch (const std::exception& failure) {
        // An exception from a receiver ends here too: the receivers after it don't get the
        // message, and null is returned.
        GameEngine::LogError(failure);
        return nullptr;
    }
}

}
