#include "game/features/inbox/InboxView.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/inbox/InboxListView.h"
#include "game/features/scratchers/WonCards.h"
#include "game/features/social/SocialContract.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

COMPONENT(InboxView)

namespace {

using Tab = InboxMessageCategoryEnum;

List<std::string> InboxAssets(const JsonValue&) {
    List<std::string> ids{"InboxView"};
    for (const InboxTab* tab : InboxTab::All())
        if (tab->hooks.assetId && tab->hooks.isShown()) ids.Add(tab->hooks.assetId);
    return ids;
}

const LobbyWindow window("Inbox",
                         {.traits = LobbyWindow::HoldsHolidayText, .fill = LobbyWindow::Populate<InboxView>, .assetIds = InboxAssets});

Ref<InboxManager> Inbox() { return GameEngine::GetService<InboxManager>(); }
bool HasMessages(Tab tab) { return Inbox()->CountForMessageCategory(tab) > 0; }

bool IsTabShown(Tab tab) {
    if (const InboxTab::Hooks* owner = InboxTab::Of(tab)) return owner->isShown();
    if (tab != Tab::Clan) return tab != Tab::Gift;
    const auto* clans = GameEngine::FindService<IClans>();
    return clans && clans->IsClanEnabled() && (!clans->ClanId().empty() || HasMessages(Tab::Clan));
}

bool HasCoins(const Ptr<InboxMessageTO>& message) { return WaitingCoins::In(message->Rewards).has_value(); }

// Returns the tab on which the window opens: the one that the player had open last, or the first one with something to collect. If he comes
// because he has run out of coins, it is the first tab with coins.
Tab FirstTab() {
    if (WaitingCoins::isPlayerComing)
        for (const Tab tab : {Tab::User, Tab::Clan, Tab::Reward})
            if (Inbox()->MessagesOf(tab).Any(HasCoins)) return tab;
    const Tab last = Inbox()->CurrentInboxType();
    for (const Tab tab : {last, Tab::User, Tab::Clan, Tab::Reward})
        if (Inbox()->MessagesOf(tab).Any(InboxMessageTO::IsToCollect)) return tab;
    if (const InboxTab::Hooks* owner = InboxTab::Of(last); owner && owner->isShown() && owner->canOpenFirst()) return last;
    if (last == Tab::Reward) return last;
    return HasMessages(Tab::Clan) && (last == Tab::Clan || !HasMessages(Tab::User)) ? Tab::Clan : Tab::User;
}

}

const InboxTab::Hooks* InboxTab::Of(InboxMessageCategoryEnum tab) {
    const InboxTab* owner = Latest([tab](const InboxTab* one) { return one->tab == tab; });
    return owner ? &owner->hooks : nullptr;
}

void InboxView::Populate(Ref<PlayerHomeView> lobby) {
    homeView = std::move(lobby);
    for (const auto& [tab, button] : Tabs()) AddTab(button, {this, [this, tab] { OnTabChosen(tab); }});
    Inbox()->SetCurrentInboxType(FirstTab());
    RefreshInboxView();
    GameEngine::AddEventListener(InboxEvents::OnInboxServiceSuccess, {this, &InboxView::OnInboxServiceSuccess});
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &InboxView::OnStateUpdate});
    // Fetches the player's data, which may bring new gifts from friends.
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
}

Dictionary<InboxMessageCategoryEnum, Ref<WindowTab>> InboxView::Tabs() const {
    return {{Tab::User, messagesTab}, {Tab::Clan, clansTab}, {Tab::Gift, giftsTab}, {Tab::Reward, questsTab}};
}

void InboxView::RefreshInboxView() {
    RefreshTabs();
    EndAllLoaderReasons();
    contentContainer->RemoveAllChildren();
    list = listViewTemplate->Instantiate<InboxListView>(contentContainer);
    list->Populate(this);
    shownInbox = ToJson(*Inbox()->CurrentInboxTO());
}

void InboxView::RefreshTabs() {
    for (const auto& [tab, button] : Tabs()) {
        button->ToggleVisibility(IsTabShown(tab) || tab == Inbox()->CurrentInboxType());
        button->SetCount(Inbox()->CountForMessageCategory(tab));
    }
    ShowAsOpen(Tabs()[Inbox()->CurrentInboxType()]);
}

void InboxView::OnMessageAction(std::int64_t messageId) { Inbox()->InvokeInboxService(messageId); }

void InboxView::OnTabChosen(InboxMessageCategoryEnum tab) {
    // Fetches the player's data when he leaves the gifts tab: he may have sent a gift there, and a friend may already have sent one back.
    if (Inbox()->CurrentInboxType() == Tab::Gift && tab != Tab::Gift) CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
    Inbox()->SetCurrentInboxType(tab);
    RefreshInboxView();
    scrollView->SetVerticalNormalizedPosition(1);
    pageAnimator->SetTrigger("Turn");
}

// Shows the list anew if the player's messages have changed. While the list is loading, or if it shows no messages but another feature's
// rows (`InboxTab`), only updates the tabs.
void InboxView::OnStateUpdate() {
    if (IsLoading() || InboxTab::Of(Inbox()->CurrentInboxType())) RefreshTabs();
    else if (ToJson(*Inbox()->CurrentInboxTO()) != shownInbox) RefreshInboxView();
}

void InboxView::OnInboxServiceSuccess(const InboxManagerEvent& event) {
    const int place = event.CurrentMessage ? list->PlaceOf(event.CurrentMessage->Id) : -1;
    RefreshInboxView();
    if (place >= 0) list->CloseGapAt(place);
    // Stops showing the rewards of the message before. Each such show ends by opening the player's scratch cards, so two would open them
    // twice.
    showing.Stop();
    showing = Start(ShowRewards(event.payout));
}

Routine InboxView::SigningIn(std::int64_t messageId) {
    auto* social = GameEngine::FindService<ISocialSignIn>();
    if (!social) co_return;
    Answer<> ended;
    ToggleLoader(true);
    // The manager collects the message, not this window: after a sign-in, the lobby shows a welcome, which closes the window.
    social->SignIn({Inbox().Get(), [messageId, onEnded = Delegate<void()>(ended)](bool isSuccess) {
                        if (isSuccess) Inbox()->InvokeInboxService(messageId);
                        onEnded();
                    }});
    co_await ended;
    ToggleLoader(false);
}

Routine InboxView::ShowRewards(Payout payout) {
    // A new scratch card covers the screen, so show it only when the coins have landed.
    Answer<> landed;
    payout.Fly(landed);
    co_await landed;
    do co_await NextFrame();
    while (GameEngine::GetService<DooberManager>()->SecondsToLastLanding() > 0); // also waits for the coins of an earlier scratch card
    ShowCardsAndReturnTo("Inbox");
}

}
