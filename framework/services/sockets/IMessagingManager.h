#pragma once
#include "engine/core/Json.h"
#include "framework/core/services/IGameService.h"
#include "framework/services/sockets/MessageRecords.h"

namespace Com::Velquor::Pelmont {

class NodeMessagesReceiver;

// A connection to one messaging server, shared by the features that it pushes to.
class IMessagingManager : public virtual IGameService {
public:
    virtual std::string ServerURL() const = 0;
    virtual bool IsConnected() const = 0;
    virtual bool IsConnecting() const = 0;
    virtual void Connect(bool keepAlive = true) = 0;
    virtual void RegisterReceiver(MessageEvent event, Ref<NodeMessagesReceiver> receiver) = 0;
    virtual void UnRegisterReceiver(MessageEvent event, Ref<NodeMessagesReceiver> receiver) = 0;
    virtual void Disconnect() = 0;

    // Sends a message. If the connection is not open, returns false, and the message is lost.
    template <std::derived_from<BaseNodeJSMessageData> T> bool Send(MessageEvent event, const T& data) {
        return IsConnected() && SendText(ToJson(NodeJSOutgoingMessageSTO<T>{event.number, data}));
    }

protected:
    virtual bool SendText(const std::string& json) = 0;
};

// Tells a feature when its connection opens, closes or fails. `OnConnected` may come without an `OnDisconnected` before it, if a dead
// connection was replaced: the server has then forgotten earlier requests, and messages may never have arrived.
class IMessagingGameEventDispatcher {
public:
    virtual ~IMessagingGameEventDispatcher() = default;
    virtual void OnDisconnected(IMessagingManager& manager) = 0;
    virtual void OnConnected(IMessagingManager& manager) = 0;
    virtual void OnCommunicationError(IMessagingManager& manager) = 0;
};

}
