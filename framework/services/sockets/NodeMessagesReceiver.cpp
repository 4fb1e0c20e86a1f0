/*
 * Puts incoming messages in a queue and hands them out from an update listener, through one
 * listener object for each event number. Destruction takes back both the update listener and the
 * registrations with the manager.
 */
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

void NodeMessagesReceiver::Register(MessageEvent event) {
    if (const auto manager = TargetMessagingManager()) manager->RegisterReceiver(event, this);
    else GameEngine::LogWarning("NodeMessagesReceiver is missing a TargetMessagingManager");
}

void NodeMessagesReceiver::OnMessageReceived(int event, const std::string& text) {
    received.Add({event, text});
    GameEngine::AddOnUpdateListener({this, &NodeMessagesReceiver::HandleReceived});
}

void NodeMessagesReceiver::HandleReceived(float) {
    // Asks for the count in each round, so a message that a callback adds is still handled in this
    // pass.
    for (int i = 0; i < received.Count(); ++i) {
        const Received message = std::move(received[i]);
        try {
            // The copied Ptr keeps the listener object alive even if a callback leads to Destroy,
            // which clears the dictionary.
            if (const auto* found = listenersDic.Find(message.event)) Ptr(*found)->InvokeAllListeners(message.text);
        } catch (const std::exception& failure) {
            GameEngine::LogError(failure);
        }
    }
    received.Clear();
    GameEngine::RemoveOnUpdateListener({this, &NodeMessagesReceiver::HandleReceived});
}

void NodeMessagesReceiver::Destroy() {
    GameEngine::RemoveOnUpdateListener({this, &NodeMessagesReceiver::HandleReceived});
    if (const auto manager = TargetMessagingManager())
        for (const auto& entry : listenersDic) manager->UnRegisterReceiver(entry.key, this);
    listenersDic.Clear();
    received.Clear();
}

}
