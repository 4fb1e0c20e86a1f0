#include "game/casino/socket/CompetitiveSocketManager.h"

#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

class CompetitiveMessagingManagerEventDispatcher final : public Object, public IMessagingGameEventDispatcher {
public:
    using Event = CompetitiveMessagingManagerEvent;

    void OnDisconnected(IMessagingManager& socket) override { GameEngine::Dispatch<Event>(Event::OnDisconnected, &socket); }
    void OnConnected(IMessagingManager& socket) override { GameEngine::Dispatch<Event>(Event::OnConnected, &socket); }
    void OnCommunicationError(IMessagingManager& socket) override { GameEngine::Dispatch<Event>(Event::OnError, &socket); }
};

const StartUpStep createGameSocket(StartUp::GameSocket, [] {
    const auto dispatcher = Create<CompetitiveMessagingManagerEventDispatcher>();
    const NodeJSManager::TextSource url(dispatcher.Get(), [] { return CorvaneEngine::ActiveSocketsServerUrl(); });
    const NodeJSManager::TextSource query(dispatcher.Get(), [] { return CorvaneEngine::NodeManagerQueryString(); });
    GameEngine::RegisterService<CompetitiveSocketManager>(
        Create<CompetitiveSocketManager>(url, query, dispatcher, GameSettings().BatleSocketsDefaultPingMs()));
});

const StartUpStep connectGameSocket(StartUp::ConnectGameSocket, [] { GameEngine::GetService<CompetitiveSocketManager>()->Connect(true); });

const ApplicationHooks<CompetitiveSocketManager> gameSocketHooks({
    .pause = [](CompetitiveSocketManager& socket) { socket.Disconnect(); },
    .reconnect = [](CompetitiveSocketManager& socket) { socket.Connect(true); },
    .quit = [](CompetitiveSocketManager&) { GameEngine::GameServicesManager()->UnregisterService<CompetitiveSocketManager>(true); },
    .shutDown = [](CompetitiveSocketManager& socket) { socket.Destroy(); },
});

}

}
