#include "game/lobby/bottombar/HomeBottomBarView.h"

#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/assets/views/ThemeHelper.h"
#include "game/CorvaneEngine.h"
#include "game/features/chainsales/ChainSalesContract.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/dailyrewards/DailyRewardsContract.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/inbox/InboxContract.h"
#include "game/features/piggybank/PiggyBankContract.h"
#include "game/features/quests/QuestsContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/bottombar/LobbyBarWidgets.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(HomeBottomBarView)

namespace {

using Shelf = IInbox::Shelf;

// The first that applies is shown.
constexpr struct {
    Shelf shelf;
    bool isFull;
    const char* key;
} InboxWarnings[] = {{Shelf::ClanRewards, true, "InboxClanRewardLimitReached"},
                     {Shelf::Gifts, true, "InboxGiftLimitReached"},
                     {Shelf::QuestRewards, true, "InboxQuestRewardLimitReached"},
                     {Shelf::ClanRewards, false, "InboxClanRewardLimitWarning"},
                     {Shelf::Gifts, false, "InboxGiftLimitWarning"},
                     {Shelf::QuestRewards, false, "InboxQuestRewardLimitWarning"},
                     {Shelf::BingoRewards, true, "InboxBingoRewardLimitReached"},
                     {Shelf::BingoRewards, false, "InboxBingoRewardLimitWarning"}};

void SetShown(SceneTarget part, bool isShown) {
    if (part) part->SetActive(isShown);
}

void Guard(const Ref<Button>& button, bool isOpen, Delegate<void()> action) {
    button->OwnerSceneObject().Get<FeatureLock>()->Guard(isOpen, std::move(action));
}

void ShowCount(const Ref<SceneObject>& badge, const Ref<Label>& label, int count) {
    badge->SetActive(count > 0);
    label->SetText(FormatCount(count));
}

const IHoliday::Event* ActiveHoliday() {
    const auto* holidays = GameEngine::FindService<IHoliday>();
    return holidays ? holidays->ActiveEvent() : nullptr;
}

const IClans* EnabledClans() {
    const auto* clans = GameEngine::FindService<IClans>();
    return clans && clans->IsClanEnabled() ? clans : nullptr;
}

std::string ActiveSeasonId() {
    const auto* collections = GameEngine::FindService<ICollections>();
    return collections ? collections->FirstActiveSeasonId() : "";
}

}

void HomeBottomBarView::Populate(Ref<PlayerHomeView> owner) {
    ownerView = std::move(owner);
    PlayerHomeView* home = ownerView.Get();
    ThemeHelper::InstantiateThemeAsset(backgroundContainer, "LobbyBottomBarBackground");
    lobbyDailyRewards = ThemeHelper::InstantiateThemeAsset<LobbyDailyRewards>(dailyRewardsContainer, "LobbyBottomBarDailyRewards");
    tournamentTimer = ThemeHelper::InstantiateThemeAsset<LobbyTournamentTimer>(tournamentTimerContainer, "LobbyBottomBarTournamentTimer");

    Guard(profileButton, true, {home, [home] { home->OpenPlayerProfile(); }});
    Guard(lobbyDailyRewards->button, home->CanOpen("DailyRewards"), {home, &PlayerHomeView::OpenDailyRewards});
    Guard(inboxButton, home->CanOpen("Inbox"), {home, &PlayerHomeView::OpenInboxView});
    Guard(leaderboardButton, home->CanOpen("Leaderboard"), {home, &PlayerHomeView::OpenLeaderboard});
    Guard(piggyBankButton, home->CanOpen("PiggyBank"), {home, [home] { home->OpenPiggyBankView(true); }});
    invitationalButton->OnClick().Add({home, &PlayerHomeView::OpenInvitationalView});
    holidayEventButton->OnClick().Add({home, &PlayerHomeView::OpenHolidayEventView});
    collectionsButton->OnClick().Add({home, [home] { home->OpenCardCollectionsView(ActiveSeasonId()); }});
    chainSalesButton->OnClick().Add({home, [home] { home->OpenWindow("ChainSale"); }});

    PopulateClans();
    PopulateInbox();
    CloseDailyRewards();
    tournamentTimerContainer->SetActive(GameSettings().AllowTournament());
    tournamentTimer->Populate(ownerView, TournamentDataSource::Regular);
    if (GameSettings().AllowTournament()) tournamentTimer->StartTimer();
    invitationalTournamentTimer->ToggleVisibility(GameSettings().IsInvitationalEnabled());
    if (GameSettings().IsInvitationalEnabled()) invitationalTournamentTimer->Populate();
    RefreshInvitationalButton();
    PopulateHolidayEvent();
    UpdateCollectionsEvent();
    RefreshBadges();
    GuestOf<HomeBottomBarView>::JoinAll(*this);
}

void HomeBottomBarView::Suspend() {
    guests.Suspend();
    tournamentTimer->StopTimer();
    UnregisterListeners();
}

void HomeBottomBarView::Resume() {
    RefreshBadges();
    UpdateHolidayEvent();
    UpdateCollectionsEvent();
    guests.Resume();
    if (GameSettings().AllowTournament()) tournamentTimer->StartTimer();
    CloseDailyRewards();
    RegisterListeners();
}

void HomeBottomBarView::OnComponentDestroyed() {
    UnregisterListeners();
    GameEngine::RemoveOnUpdateListener({this, &HomeBottomBarView::UpdateHolidayEventTimerText});
}

Dictionary<std::string, GameEventListener> HomeBottomBarView::Reactions() {
    const GameEventListener clans{this, &HomeBottomBarView::UpdateClansNotification};
    return {{BasePlayerStateEvent::OnStateUpdate, {this, &HomeBottomBarView::RefreshBadges}},
            {InboxEvents::OnInboxServiceSuccess, {this, &HomeBottomBarView::UpdateInboxNotification}},
            {PiggyBankEvents::OnPiggyBankPurchaseComplete, {this, &HomeBottomBarView::UpdatePiggyBankNotification}},
            {BasePlayerStateEvent::OnClanToUpdate, clans},
            {ClansChatEvents::OnNewChatMessage, clans},
            {ClansChatEvents::OnIncomingChatEmote, clans},
            {ClansChatEvents::OnIncomingChatNotification, clans},
            {QuestEvents::OnClanQuestUpdate, clans},
            {HolidayEvents::OnHolidayEventCurrencyUpdated, {this, &HomeBottomBarView::ShowHolidayFloatingText}},
            {CollectionsEvents::CollectionEnded, {this, &HomeBottomBarView::UpdateCollectionsEvent}}};
}

void HomeBottomBarView::RegisterListeners() {
    for (const auto& [event, reaction] : Reactions()) GameEngine::AddEventListener(event, reaction);
}

void HomeBottomBarView::UnregisterListeners() {
    for (const auto& [event, reaction] : Reactions()) GameEngine::RemoveEventListener(event, reaction);
    GameEngine::RemoveOnUpdateListener({this, &HomeBottomBarView::UpdateDailyRewards});
}

void HomeBottomBarView::RefreshBadges() {
    if (!ownerView) return;
    UpdateInboxNotification();
    UpdateClansNotification();
    UpdatePiggyBankNotification();
    UpdateChainSalesNotification();
}

void HomeBottomBarView::PopulateClans() {
    const bool isEnabled = EnabledClans();
    Guard(clansButton, ownerView->CanOpen("Clans"), {this, &HomeBottomBarView::OnClansClick});
    clansButton->SetInteractable(isEnabled);
    SetShown(clansButton, GameSettings().AllowClans());
    SetShown(clansComingSoonText, !isEnabled);
}

void HomeBottomBarView::OnClansClick() {
    if (!EnabledClans()) return;
    if (!GameSettings().IsClansBetaOver()) return ownerView->OpenClansView();
    ShowMessageBox({.title = "ClansBetaOverPopupTitle", .content = "ClansBetaOverPopupContent", .confirmText = "Okay"});
}

void HomeBottomBarView::UpdateClansNotification() {
    const IClans* clans = EnabledClans();
    if (!clans) return;
    ShowCount(clansNotificationContainer, clansNotificationText, clans->ClansNotificationCount());
    const bool hasChat = !clansNotificationContainer->IsActive() && clans->UnreadChatMessages() > 0;
    SetShown(clansChatNotificationContainer, hasChat);
    if (hasChat && SceneObjectExtensions::IsVisible(clansChatNotificationAnimator)) clansChatNotificationAnimator->SetBool("Pop", true);
    UpdateClanTooltip();
}

void HomeBottomBarView::UpdateClanTooltip() {
    if (!clansToolTip || clansToolTip->IsVisible()) return;
    const auto clans = GameEngine::GetService<IClans>();
    const auto storage = GameEngine::LocalPlayerDataManager();
    if (clans->ClanId().empty()) {
        if (storage->HasEntry(ClanAcceptTooltipSeen)) storage->DeleteEntry(ClanAcceptTooltipSeen);
        return;
    }
    if (!IsVisible() || storage->GetString(ClanAcceptTooltipSeen) == clans->ClanId() || clans->IsPlayerAdmin()) return;
    clansToolTip->ToggleTooltip(true, Format(GetLocalizedString("ClanJoinAcceptedInboxBody"), clans->ClanName()));
    storage->SetString(ClanAcceptTooltipSeen, clans->ClanId());
}

void HomeBottomBarView::PopulateInbox() {
    inboxLimitTooltip->Populate({});
    const auto* inbox = GameEngine::FindService<IInbox>();
    if (!inbox) return;
    for (const auto& [shelf, isFull, key] : InboxWarnings)
        if (isFull ? inbox->IsAtCapacity(shelf) : inbox->IsNearCapacity(shelf)) {
            inboxLimitTooltip->Populate(GetLocalizedString(key));
            return inboxLimitTooltip->Show(); // also while popups still hide the bar
        }
}

void HomeBottomBarView::UpdateInboxNotification() {
    const auto* inbox = GameEngine::FindService<IInbox>();
    ShowCount(inboxNotificationContainer, inboxNotificationText, inbox ? inbox->MessageCount() : 0);
}

void HomeBottomBarView::UpdatePiggyBankNotification() {
    const auto* bank = GameEngine::FindService<IPiggyBank>();
    piggyBankNotification->SetActive(bank && bank->IsPiggyBankFull());
}

void HomeBottomBarView::UpdateChainSalesNotification() {
    const auto* sale = GameEngine::FindService<IChainSales>();
    const bool isActive = sale && sale->EndTime();
    SetShown(chainSalesButton, isActive);
    if (isActive) chainSalesTimer->Populate(this);
    else chainSalesTimer->StopTimer();
}

void HomeBottomBarView::CloseDailyRewards() {
    if (GameEngine::HasService<IDailyRewards>()) GameEngine::AddOnUpdateListener({this, &HomeBottomBarView::UpdateDailyRewards});
}

void HomeBottomBarView::UpdateDailyRewards() {
    const auto rewards = GameEngine::GetService<IDailyRewards>();
    const bool isReady = rewards->IsAnyReadyToCollect();
    lobbyDailyRewards->readyTransform->SetActive(isReady);
    lobbyDailyRewards->timerTransform->SetActive(!isReady);
    if (isReady) GameEngine::RemoveOnUpdateListener({this, &HomeBottomBarView::UpdateDailyRewards});
    else lobbyDailyRewards->timerText->SetText(TimeSpanExtensions::ToFriendlyShortString(rewards->TimeUntilNextReward(), false, true));
}

void HomeBottomBarView::RefreshInvitationalButton() {
    SetShown(invitationalButton, GameSettings().EnableInvitationalLink() && GameSettings().InvitationalBottomBarButtonEnabled());
}

void HomeBottomBarView::UpdateCollectionsEvent() {
    SetShown(collectionsButton, GameSettings().CollectionsBottomBarButtonEnabled() && !ActiveSeasonId().empty());
}

void HomeBottomBarView::PopulateHolidayEvent() {
    const auto* event = GameSettings().HolidayEventBottomBarButtonEnabled() ? ActiveHoliday() : nullptr;
    SetShown(holidayEventButton, event);
    if (!event) return;
    if (!event->BottomBarIcon.empty()) ImageExtension::LoadSprite(holidayEventIcon, event->BottomBarIcon);
    holidayEventName->SetText(GetLocalizedString(event->Name));
    GameEngine::GetService<IHoliday>()->RefreshAll();
    GameEngine::AddOnUpdateListener({this, &HomeBottomBarView::UpdateHolidayEventTimerText});
}

void HomeBottomBarView::UpdateHolidayEvent() {
    if (!ActiveHoliday()) return;
    holidayEventButton->SetInteractable(false);
    GameEngine::GetService<IHoliday>()->RequestOwnedLootBoxesAndKeys({this, [this] { holidayEventButton->SetInteractable(true); }});
}

void HomeBottomBarView::UpdateHolidayEventTimerText() {
    const auto* event = ActiveHoliday();
    if (const TimeSpan left = event ? event->End - ServerTime::UtcNow() : TimeSpan(); left > TimeSpan())
        return holidayEventTimer->SetText(TimeSpanExtensions::ToFriendlyString(left, true, false));
    SetShown(holidayEventButton, false);
    RefreshInvitationalButton();
    GameEngine::RemoveOnUpdateListener({this, &HomeBottomBarView::UpdateHolidayEventTimerText});
}

void HomeBottomBarView::ResumeHolidayFloatingText() {
    isHolidayFloatingTextPaused = false;
    ShowHolidayFloatingText();
}

void HomeBottomBarView::ShowHolidayFloatingText() {
    auto* holidays = GameEngine::FindService<IHoliday>();
    const Ptr<IStorageItem> points = holidays && !isHolidayFloatingTextPaused ? holidays->TakeFloatingText() : nullptr;
    if (!points || !SceneObjectExtensions::IsVisible(holidayEventAnimator)) return;
    holidayStorageItemView->Populate(points, {}, {.amountTextKey = "PlusNumber"});
    holidayEventAnimator->SetBool("AppearUp", true);
}

}
