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

// Claims the pending links in the lobby, and shows how it goes. A claim runs to its end even when its window is swept away.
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

    // Empty when the player has left the lobby.
    static Ref<DeepLinksView> ShownView() {
        if (!View() && !Lobby()->IsSuspended()) Lobby()->OpenWindow("DeepLinks");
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

    // Nothing else would show at a machine, or over a window, that his tap was heard.
    static void Announce(LobbyCheck link) {
        if (!Lobby()) return;
        if (!Lobby()->IsFree()) GameEngine::Dispatch<LinkWaitsEvent>(link == LobbyCheck::AutoOpenInvitational);
        Lobby()->OnNews(link);
    }

    void OnPendingDeepLinkResult(bool isSuccess, const List<int>& errorCodes) {
        if (!isSuccess) {
            if (View()) Lobby()->PopupQueue().GiveUpCurrent(); // it is pending again, and would be asked for without end
            return CloseDeepLinkView();
        }
        const auto result = Links()->AwardPendingLinks({this, &LobbyDeepLinks::OnAwardDeepLinkResult});
        const auto view = result == DeepLinksManager::AwardPendingLinksResult::Success ? nullptr : ShownView();
        if (!view) return; // beside a link that pays, the others are not worth a word
        if (!errorCodes.Contains(ServicesErrorCodes::DEEPLINK_ALREADY_CLAIMED)) return view->ShowRefusal(errorCodes);
        view->ShowBonusAlreadyCollected();
        CorvaneEngine::PlayerStats()->OnCoinsDiffer(); // his other device may have collected them
    }

    void OnAwardDeepLinkResult(bool isSuccess, const List<Ptr<DeepLinkVO>>& links) {
        if (!isSuccess || links.IsEmpty()) return CloseDeepLinkView();
        if (const auto view = ShownView()) view->ShowAwardedLinks(links);
    }
};

// The lobby shows them now. If they must wait, a new start brings the player more: it shows them at once, with his login bonus.
const ApplicationHooks<DeepLinksManager> reloadHook({.blocksReload = [](DeepLinksManager& links) {
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    const bool mustWait = !lobby || lobby->IsSuspended() || lobby->Windows().IsAnyOpen();
    return links.HasDeepLinksPending() && !(links.IsAnyWaiting() && mustWait);
}});

// The lobby shows it by itself.
const WaitingCoins waitingGift(3, {.icon = "iconGift", .name = "DeepLinksWaiting", .window = "", .find = [] {
                                       const auto* links = GameEngine::FindService<DeepLinksManager>();
                                       return links && links->HasDeepLinksPending() ? std::optional<std::int64_t>(0) : std::nullopt;
                                   }});

// Stands in for the other apps of a phone, whose links the development backend plays.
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
