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

    // False when the connection is not open; nothing is kept for later.
    template <std::derived_from<BaseNodeJSMessageData> T> bool Send(MessageEvent event, const T& data) {
        return IsConnected() && SendText(ToJson(NodeJSOutgoingMessageSTO<T>{event.number, data}));
    }

protected:
    virtual bool SendText(const std::string& json) = 0;
};

// Tells a feature how its connection fares. A new one may come without a word of the last one's end, when it replaces a dead line: what was
// asked there is forgotten, and what was sent may never have arrived.
class IMessagingGameEventDispatcher {
public:
    virtual ~IMessagingGameEventDispatcher() = default;
    virtual void OnDisconnected(IMessagingManager& manager) = 0;
    virtual void OnConnected(IMessagingManager& manager) = 0;
    virtual void OnCommunicationError(IMessagingManager& manager) = 0;
};

}
