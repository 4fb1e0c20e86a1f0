#pragma once
#include "engine/core/Delegate.h"
#include "framework/services/sockets/IMessagingManager.h"

namespace Com::Velquor::Pelmont {

class INodeJsMessageListener {
public:
    virtual ~INodeJsMessageListener() = default;
    virtual void InvokeAllListeners(const std::string& text) = 0;
    virtual void InvokeAllListeners(const Ptr<INodeJSIncomingMessageSTO>& message) = 0;
};

// All callbacks for one kind of socket message. The kind is a number, and the message's JSON becomes a T.
template <class T> class NodeJsMessageListener : public INodeJsMessageListener {
public:
    using Callback = Delegate<void(Ptr<T>)>;

    void AddListener(Callback callback) { listenersList.Add(std::move(callback)); }
    void RemoveListener(const Callback& callback) { listenersList.Remove(callback); }
    void Destroy() { listenersList.Clear(); }
    void InvokeAllListeners(const std::string& text) override { listenersList(FromJson<T>(text)); }
    void InvokeAllListeners(const Ptr<INodeJSIncomingMessageSTO>& message) override {
        if (const Ptr<T> typed = Cast<T>(message)) listenersList(typed);
    }

private:
    Listeners<Ptr<T>> listenersList;
};

// The base of the managers to which a messaging server sends messages. Each message is handled in the frame after it has come.
class NodeMessagesReceiver : public Object {
public:
    virtual Ref<IMessagingManager> TargetMessagingManager() const = 0;
    virtual void Destroy();

    // Calls `callback` for each message about this event, with the message's data as a `T`. All callbacks of one event must take the same
    // `T`.
    template <class T> void ListenToMessage(MessageEvent event, typename NodeJsMessageListener<T>::Callback callback) {
        Ptr<INodeJsMessageListener>& listener = listenersDic.Ensure(event.number);
        if (!listener) listener = Create<NodeJsMessageListener<T>>();
        Cast<NodeJsMessageListener<T>>(listener)->AddListener(std::move(callback));
        Register(event);
    }

    void OnMessageReceived(int event, const std::string& text);

private:
    struct Received {
        int event = 0;
        std::string text;
    };

    void Register(MessageEvent event);
    void HandleReceived(float seconds);

    List<Received> received;
    Dictionary<int, Ptr<INodeJsMessageListener>> listenersDic;
};

}
