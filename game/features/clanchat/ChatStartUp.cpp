#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/data/player/FeatureState.h"
#include "game/features/clanchat/ClanChatManager.h"
#include "game/features/clanchat/ClanChatSettings.h"
#include "game/features/clanchat/NodeJsChatManager.h"
#include "game/features/clans/ClansManager.h"
#include "game/settings/SettingsConfigController.h"

// Registers the chat's services at the start-up. `ClansManager` connects the chat, also when the game comes back from the background.
namespace Com::Velquor::Corvane {

// Posts news about the player in his clan's chat room. The backend sends the news with the reply to a spin, and they wait until the player
// has seen its result himself.
class ChatNotificationsRelay : public FeatureState {
public:
    ChatNotificationsRelay() : FeatureState(Place{100}) {}

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override {
        const auto news = reply.Slices.As<ChatBatchSlice>()->ChatNotifications.Where([](const auto& one) { return bool(one); });
        if (!news.IsEmpty()) Start(PassOn(news));
    }
    Routine PassOn(List<Ptr<ChatNotificationTO>> news) {
        while (CasinoGamesManager::IsSpinOnShow()) co_await NextFrame{};
        if (auto* chat = GameEngine::FindService<IChatManager>()) chat->SendChatNotificationsToRoom(news);
    }
};

STATE_CONTROLLER(ChatNotificationsRelay)

namespace {

const StartUpStep startChat(StartUp::ChatSocket, [] {
    if (!ClansManager::ClanEnabledForUser()) return;
    const auto owner = GameEngine::GetStateController<ChatNotificationsRelay>();
    const NodeJSManager::TextSource url(owner.Get(), [] { return CorvaneEngine::ActiveChatServerUrl(); });
    const NodeJSManager::TextSource query(owner.Get(), [] { return CorvaneEngine::ChatManagerQueryString(); });
    GameEngine::RegisterService<IChatManager>(
        Create<NodeJsChatManager>(url, query, GameSettings<ClanChatSettings>().ChatSocketsDefaultPingMs()));
    RegisterNew<ClanChatManager, IClanChat, IChatStatus>();
});

const ApplicationHooks<IChatManager> chatSocketHooks({
    .quit = [](IChatManager&) { GameEngine::GameServicesManager()->UnregisterService<IChatManager>(true); },
    .shutDown = [](IChatManager& socket) { socket.Destroy(); },
});

}

}
