#include "engine/platform/Device.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/casino/socket/CompetitiveSocketManager.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/deeplinks/DeepLinksManager.h"
#include "game/features/deeplinks/DeepLinksView.h"
#include "game/features/deeplinks/DeeplinkListener.h"
#include "game/features/deeplinks/LinkToast.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {
namespace {

// Claims the rewards of links that the player has opened, and shows them in a window in the lobby. He gets them even if he closes the
// window early.
class LobbyDeepLinks : public Object, public virtual IGameService {
public:
    void Destroy() override {}

    bool CheckForPendingDeepLinks(PlayerHomeView& lobby) {
        return Links()->CheckPendingLinks({this, &LobbyDeepLinks::OnPendingDeepLinkResult}) && lobby.OpenWindow("DeepLinks");
    }

private:
    static Ref<DeepLinksManager> Links() { return GameEngine::GetService<DeepLinksManager>(); }
    static Ref<PlayerHomeView> Lobby() { return PlayerHomeController::CurrentHomeView(); }
    static Ref<DeepLinksView> View() { return Lobby() ? Cast<DeepLinksView>(Lobby()->Windows().ViewOf("DeepLinks")) : nullptr; }

    // Returns the window that shows the rewards, and opens it if it is closed. Null if the player has left the lobby.
    static Ref<DeepLinksView> ShownView() {
        if (Lobby() && !View() && !Lobby()->IsSuspended()) Lobby()->OpenWindow("DeepLinks");
        return View();
    }

    static void CloseDeepLinkView() {
        if (View()) Lobby()->CloseWindow("DeepLinks");
    }

    void OnCreated() override {
        for (const char* event : {DeepLinkEvents::OnVerifiedDeepLinksFound, DeepLinkEvents::OnPendingDeepLinksFound})
            GameEngine::AddEventListener(event, {this, &LobbyDeepLinks::OnDeepLinksFoundEvent});
        GameEngine::AddEventListener(DeepLinkEvents::OnInvitationalDeepLinkReceived,
                                     {this, [] { Announce(LobbyCheck::AutoOpenInvitational); }});
    }

    void OnDeepLinksFoundEvent() {
        if (Links()->IsAnyWaiting()) Announce(LobbyCheck::PendingDeepLinks);
    }

    // Makes the lobby handle the link as soon as possible. If it can't do so now, as the player is at a machine or in a window, tells him
    // that the link waits.
    static void Announce(LobbyCheck link) {
        if (!Lobby()) return;
        if (!Lobby()->IsFree()) GameEngine::Dispatch<LinkWaitsEvent>(link == LobbyCheck::AutoOpenInvitational);
        Lobby()->MakeDue(link);
    }

    void OnPendingDeepLinkResult(bool isSuccess, const List<int>& errorCodes) {
        if (!isSuccess) {
            // skips the link's popup, which the lobby would otherwise open again and again, as the link is still pending
            if (View()) Lobby()->PopupQueue().SkipCurrent();
            return CloseDeepLinkView();
        }
        const auto result = Links()->AwardPendingLinks({this, &LobbyDeepLinks::OnAwardDeepLinkResult});
        const auto view = result == DeepLinksManager::AwardPendingLinksResult::Success ? nullptr : ShownView();
        if (!view) return; // the player isn't told of a refused link if another one brings him a reward
        if (!errorCodes.Contains(ServicesErrorCodes::DEEPLINK_ALREADY_CLAIMED)) return view->ShowRefusal(errorCodes);
        view->ShowBonusAlreadyCollected();
        CorvaneEngine::PlayerStats()->OnCoinsDiffer(); // fetches the balance, as his other device may have claimed the coins
    }

    void OnAwardDeepLinkResult(bool isSuccess, const List<Ptr<DeepLinkVO>>& links) {
        if (!isSuccess || links.IsEmpty()) return CloseDeepLinkView();
        if (const auto view = ShownView()) view->ShowAwardedLinks(links);
    }
};

// Keeps the game from restarting after a long pause if the lobby is about to show a link's reward. If the player is at a machine or in a
// window, the game may restart, as he then sees the reward sooner.
const ApplicationHooks<DeepLinksManager> reloadHook({.blocksReload = [](DeepLinksManager& links) {
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    const bool mustWait = !lobby || lobby->IsSuspended() || lobby->Windows().IsAnyOpen();
    return links.HasDeepLinksPending() && !(links.IsAnyWaiting() && mustWait);
}});

// Offers the reward of a link to a player who has run out of coins. `window` is empty, as the lobby shows the reward by itself.
const WaitingCoins waitingGift(3, {.icon = "iconGift", .name = "DeepLinksWaiting", .window = "", .find = [] {
                                       const auto* links = GameEngine::FindService<DeepLinksManager>();
                                       return links && links->HasDeepLinksPending() ? std::optional<std::int64_t>(0) : std::nullopt;
                                   }});

// For tests: opens the links that the development backend sends, as if they came from another app.
class StandInLinkSender : public NodeMessagesReceiver, public virtual IGameService {
public:
    Ref<IMessagingManager> TargetMessagingManager() const override { return GameEngine::GetService<CompetitiveSocketManager>(); }
    void Destroy() override {}

private:
    void OnCreated() override {
        ListenToMessage<StandInLinkSTO>(StandInLinkSTO::Number, {this, [](Ptr<StandInLinkSTO> sent) { Device::OpenLink(sent->Link); }});
    }
};

const StartUpStep startUp(StartUp::DeepLinks, [] {
    RegisterNew<DeepLinksManager>();
    RegisterNew<LobbyDeepLinks>();
    RegisterNew<StandInLinkSender>();
});

const LobbyWindow window("DeepLinks",
                         {.assetId = "DeepLinksView", .traits = LobbyWindow::AtOnce, .fill = LobbyWindow::Populate<DeepLinksView>});

const LobbyPopupCheck rewardCheck(LobbyCheck::PendingDeepLinks, [](PlayerHomeView& lobby) {
    auto* links = GameEngine::FindService<LobbyDeepLinks>();
    return links && links->CheckForPendingDeepLinks(lobby);
});

const LobbyPopupCheck invitationalCheck(LobbyCheck::AutoOpenInvitational, [](PlayerHomeView& lobby) {
    return DeeplinkListener::TakeInvitation() && lobby.OpenWindow("Invitational");
});

}
}
