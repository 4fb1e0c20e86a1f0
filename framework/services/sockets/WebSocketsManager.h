#pragma once
#include "engine/core/Object.h"
#include "engine/core/values/DateTime.h"
#include <string>

namespace Com::Velquor {
class WebSocket;
}

namespace Com::Velquor::Pelmont {

class ITimedTask;
class NodeJSManager;

// The network connection through which a NodeJSManager exchanges messages with its server.
class ISocketsManager {
public:
    virtual ~ISocketsManager() = default;
    virtual void Connect(Ref<NodeJSManager> owner, int pingMs = -1) = 0;
    virtual bool Send(const std::string& text) = 0;
    virtual bool IsConnected() const = 0;
    virtual bool IsConnecting() const = 0;
    virtual void Terminate() = 0;
};

// A web socket that pings its server. If no pongs come, it replaces the connection by a new one. Its owner is then told that a connection
// has opened, but not that the old one has closed, as a socket calls nothing once it is released.
class WebSocketsManager : public Object, public virtual ISocketsManager {
public:
    void Connect(Ref<NodeJSManager> owner, int pingMs = -1) override;
    bool Send(const std::string& text) override;
    bool IsConnected() const override;
    bool IsConnecting() const override;
    void Terminate() override;

private:
    void OnOpened();
    void OnBinary(const std::string& bytes);
    void OnError(const std::string& reason);
    void SchedulePing();
    void SchedulePongCheck();
    void Ping();
    void CheckPong();
    int PongMs() const { return 2 * pingMs + 1000; } // one lost pong is forgiven

    Ref<NodeJSManager> ownerManager;
    Ptr<WebSocket> socket;
    int pingMs = -1;
    Ptr<ITimedTask> pingServerTask, pongFromServerTask;
    DateTime lastPongFromServerTime;
};

}
