#pragma once
#include "engine/core/Delegate.h"
#include "framework/services/sockets/IMessagingManager.h"

namespace Com::Velquor::Pelmont {

class ISocketsManager;

// Keeps the connection to one messaging server, and checks it every five seconds. Each message has the number of an event, and is passed to
// the receivers that are registered for this event.
class NodeJSManager : public Object, public virtual IMessagingManager {
public:
    static constexpr float RetryIntervalSecond = 5;
    using TextSource = Delegate<std::string()>;

    // If `pingMs` is below 1, no pings are sent.
    NodeJSManager(TextSource url, TextSource queryString, Ptr<IMessagingGameEventDispatcher> gameEventDispatcher, int pingMs = -1);

    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Auxiliary; }
    std::string ServiceReport() const override;
    void Destroy() override;

    std::string ServerURL() const override { return urlDelegate(); }
    std::string ConnectionRequest() const { return queryStringDelegate(); }
    int PingMs() const { return pingMs; }
    bool IsConnected() const override;
    bool IsConnecting() const override;
    void Connect(bool keepAlive = true) override;
    void Disconnect() override;
    void RegisterReceiver(MessageEvent event, Ref<NodeMessagesReceiver> receiver) override;
    void UnRegisterReceiver(MessageEvent event, Ref<NodeMessagesReceiver> receiver) override;

    // The ISocketsManager calls these four functions.
    void OnWebSocketEngineOpen();
    void OnWebSocketEngineClose(const std::string& reason);
    void OnWebSocketEngineReceiveMessage(const std::string& text) { GenericOnMessageRecieved(text); }
    void OnWebSocketEngineError(const std::string& error);

protected:
    void OnCreated() override;
    bool SendText(const std::string& json) override;
    virtual Ptr<BaseNodeJSIncomingMessageSTO> GenericOnMessageRecieved(const std::string& text);

private:
    void CheckConnection(float seconds);
    void DropTransport();
    // Makes a line for the log from `pattern`: {0} becomes the class's name, {1} the server's address, and {2} the `detail`.
    std::string Line(std::string_view pattern, std::string_view detail = {}) const;

    TextSource urlDelegate, queryStringDelegate;
    Ptr<IMessagingGameEventDispatcher> gameEventDispatcher;
    int pingMs;
    Ptr<ISocketsManager> socketHandler;
    Dictionary<int, List<Ref<NodeMessagesReceiver>>> messageReceiversDic;
    bool isDestroyed = false, keepAlive = true;
    float timeSinceLastUpdate = 0;
    int numberOfFailedRetries = 0;
};

}
