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
#include "game/features/deeplinks/LinkRefusalToast.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/whatsnew/WhatsNewPopups.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/notifications/FindsNotificationView.h"
#include "game/slots/blocks/TimedCall.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {
namespace {

// Claims the pending links in the lobby, and shows how it goes. A claim runs to its end even when its window is swept away.
class LobbyDeepLinks : public Object, public virtual IDeepLinkRewards {
public:
    bool HasDeepLinksPending() const override { return Links()->HasDeepLinksPending(); }
    bool IsDeepLinksViewVisible() const override { return bool(View()); }
    // By a machine, or by what he has opened over the games.
    bool AreLinksHeldUp() const { return bool(nextLook); }
    void Destroy() override {}

    bool CheckForPendingDeepLinks(PlayerHomeView& lobby) {
        if (isGivingUp || !Links()->CheckPendingLinks({this, &LobbyDeepLinks::OnPendingDeepLinkResult})) return false;
        MakeWay(lobby);
        return lobby.OpenWindow("DeepLinks");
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

    static void MakeWay(PlayerHomeView& lobby) {
        const Ref<PlayerTopBarView> topBar = lobby.TopBarHost()->TopBarView();
        topBar->OnDeeplinkAboutToProcess();
        topBar->CloseSettings();
        GameEngine::Dispatch<DeepLinksManagerEvent>(DeepLinkEvents::OnDeepLinkAboutToProcess);
        if (const auto news = lobby.WhatsNew().WhatsNewPopup()) news->Destroy();
        lobby.Windows().DestroyFUE();
        lobby.GamesListView()->ToggleLauncher(false);
    }
    static void MakeWayForNextLink() {
        if (const auto view = View()) view->MakeWayForNextLink();
    }
    static void CloseDeepLinkView() {
        if (View()) Lobby()->CloseWindow("DeepLinks");
    }

    void OnCreated() override {
        for (const char* event : {DeepLinkEvents::OnVerifiedDeepLinksFound, DeepLinkEvents::OnPendingDeepLinksFound})
            GameEngine::AddEventListener(event, {this, &LobbyDeepLinks::OnDeepLinksFoundEvent});
        GameEngine::AddEventListener(DeepLinkEvents::OnInvitationalDeepLinkReceived,
                                     {this, [] { TellAtMachine("iconCrown", "LobbyBarInvitational"), MakeWayForNextLink(); }});
    }

    static bool IsAway() { return Lobby() && Lobby()->IsSuspended(); }

    // Nothing else would show there that his tap was heard.
    static void TellAtMachine(const char* icon, const char* name) {
        if (IsAway()) GameEngine::Dispatch<FindsEvent>(List<Find>{{.spriteId = icon, .place = GameEngine::GetLocalizedString(name)}});
    }

    void OnDeepLinksFoundEvent() {
        nextLook.Cancel();
        const Ref<PlayerHomeView> lobby = Lobby();
        if (!HasDeepLinksPending() || !lobby) return;
        MakeWayForNextLink();
        const Ref<BaseGamesListView> games = lobby->GamesListView();
        if (!lobby->IsSuspended() && games->IsLauncherViewVisible()) games->ToggleLauncher(false);
        // What he has opened over the games, such as the piggy bank that he has paid for, is his until he closes it. Whether the lobby
        // looks for links then, or as he returns from a machine, depends on its room, and on what else has come.
        const bool areGamesFree = games->IsActiveAndEnabled() && !lobby->Windows().IsAnyAtStake();
        if (lobby->IsSuspended() || (!areGamesFree && !IsUnaskedCalendar(*lobby)))
            return nextLook.Start(1000, {this, &LobbyDeepLinks::LookAgain});
        // A message doesn't make way, and a gift beneath it would go unseen as the content comes back.
        if (lobby->TopBarHost()->TopBarView()->IsCovered()) {
            MakeWay(*lobby);
            return nextLook.Start(300, {this, &LobbyDeepLinks::OnDeepLinksFoundEvent});
        }
        // Whoever comes back by a link after a long pause gets no new start, which would have brought his login bonus. A queue that is
        // under way may be at its limit. Then it ends, and the default one finds both.
        LobbyPopupQueue& queue = lobby->PopupQueue();
        for (const LobbyCheck check : {LobbyCheck::PendingDeepLinks, LobbyCheck::ClaimDailyLoginBonus}) queue.PutFirst(check);
        if (!queue.ContinueOrStartDefaultLobbyPopupChecks()) queue.ContinueOrStartDefaultLobbyPopupChecks();
    }

    // It has come by itself, and comes again, at the latest after a machine.
    static bool IsUnaskedCalendar(const PlayerHomeView& lobby) {
        return lobby.PopupQueue().IsHeld() && lobby.Windows().ViewOf("HolidayCalendar");
    }

    void LookAgain() {
        Links()->AnnouncePendingLinks({this, &LobbyDeepLinks::OnAnnounced});
        OnDeepLinksFoundEvent();
    }

    // He would leave his machine for a gift that isn't there.
    void OnAnnounced(const List<std::string>& ids, bool canPay, const List<int>& errorCodes) {
        if (canPay) return TellAtMachine("iconGift", "GiftButtonLabel");
        if (!IsAway() || CorvaneEngine::GameMode() == GameMode::Battle) return; // he hears it in the lobby
        Links()->DropPendingLinks(ids);
        GameEngine::Dispatch<LinkRefusalEvent>(DeepLinksView::RefusalKey(errorCodes));
    }

    void OnPendingDeepLinkResult(bool isSuccess, const List<int>& errorCodes) {
        if (!isSuccess) {
            isGivingUp = true;
            Guarded([] { CloseDeepLinkView(); });
            isGivingUp = false;
            return;
        }
        const auto result = Links()->AwardPendingLinks({this, &LobbyDeepLinks::OnAwardDeepLinkResult});
        const auto view = result == DeepLinksManager::AwardPendingLinksResult::Success ? nullptr : ShownView();
        if (!view) return; // beside a link that pays, the others are not worth a word
        if (!errorCodes.Contains(ServicesErrorCodes::DEEPLINK_ALREADY_CLAIMED)) return view->ShowRefusal(errorCodes);
        view->ShowBonusAlreadyCollected();
        CorvaneEngine::PlayerStats()->RequestFetchStateOnceInLobby(); // his other device may have collected them
    }

    void OnAwardDeepLinkResult(bool isSuccess, const List<Ptr<DeepLinkVO>>& links) {
        if (!isSuccess || links.IsEmpty()) return CloseDeepLinkView();
        if (const auto view = ShownView()) view->ShowAwardedLinks(links);
    }

    TimedCall nextLook;      // while something keeps links waiting
    bool isGivingUp = false; // a failed link is pending again, and the lobby asks when the window closes: it would go on for ever
};

// After a long pause, links that are held up bring the player more by a new start: it shows them at once, with his login bonus.
const ApplicationHooks<LobbyDeepLinks> reloadHook({.blocksReload = [](LobbyDeepLinks& links) {
    const bool isShowing = links.HasDeepLinksPending() && !links.AreLinksHeldUp();
    GameEngine::DebugMsg("CHECKED FOR PENDING DL [{0}]", isShowing);
    return isShowing;
}});

// The lobby shows it by itself.
const WaitingCoins waitingGift(3, {.icon = "iconGift", .name = "DeepLinksWaiting", .window = "", .find = [] {
                                       const auto* links = GameEngine::FindService<LobbyDeepLinks>();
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
    RegisterNew<LobbyDeepLinks, IDeepLinkRewards>();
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
