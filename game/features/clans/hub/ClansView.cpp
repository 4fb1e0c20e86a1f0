/*
 * Runs the clans' window: it picks a view, loads its template, has the registered `ClanHubTab`
 * fill it, and keeps the tabs and badges in step with `ClansManager`. Tab taps and clan changes
 * lead to `PopulateNewView`, either directly or through `Display`, which skips a view that is
 * already open. `PopulateNewView` sets `currentViewEnum` before it calls `MakeSubView`, which
 * takes the template and the hooks from that field. The `Pending` fields outlive the single views,
 * so the founding form and the logo designer exchange their data through them.
 */
#include "game/features/clans/hub/ClansView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/AssetsManifest.h"
#include "game/data/player/PlayerServices.h"
#include "game/features/clans/ClansEvent.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/ClansSettings.h"
#include "game/features/clans/hub/lists/ClansSearchBar.h"
#include "game/features/clans/hub/rank/ClanRankViews.h"
#include "game/features/clans/hub/rank/ClansRankPopupView.h"
#include "game/features/quests/QuestsContract.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/GravePopup.h"
#include "game/notifications/MessageBox.h"
#include "game/profile/popup/PlayerProfileViewV2.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClansView)

namespace {

// In seconds. The loader disappears after this time even if the clan's record hasn't come.
constexpr double LongestWaitForClan = 10;
constexpr const char* AwaitedClan = "clan";

// Relies on the order of the enum: the tabs must stay at its end, starting with `Info`.
bool IsTab(ClanViewEnum view) { return view >= ClanViewEnum::Info; }

std::string AssetIdOf(ClanViewEnum view) {
    const auto settings = GameSettings<ClansSettings>();
    switch (view) {
        using enum ClanViewEnum;
    case NoClan: return settings.ClansCreateJoinViewId();
    case ListClans: return settings.ClansListViewId();
    case CreateInfo: return settings.ClansCreateViewId();
    case CreateCongratulate: return settings.ClansCreateCongratsViewId();
    case CreateBanner: return settings.ClansDesignViewId();
    case Info: return settings.ClansMainViewId();
    case Chat: return settings.ClansChatViewId();
    case Event: return settings.ClansQuestViewId();
    // Leaves the switch for the return below. Without a `default`, compilers can warn when a new
    // view has no case here.
    case Tournament: break;
    }
    return settings.ClubTournamentViewId();
}

// The window gets this function and not a finished list, because the tabs are static objects of
// several files, whose order of construction isn't fixed. When the function is called later, they
// have all been registered.
List<std::string> HubAssets(const JsonValue&) {
    List<std::string> ids{"ClansView"};
    for (const ClanHubTab* tab : ClanHubTab::All()) ids.Add(AssetIdOf(tab->view));
    return ids;
}

// `goOn` must be called on both paths, or the opening of the window would stop here. The callback
// ignores which answer the player gave.
void ShowClanBetaPopup(Delegate<void()> goOn) {
    if (GameSettings<ClansSettings>().IsClansBetaOver()) return goOn();
    ShowMessageBox({.title = "ClansBetaPopupTitle",
                    .content = "ClansBetaPopupContent",
                    .confirmText = "Okay",
                    .resultCallback = {&ClansManager::Get(), [goOn] { goOn(); }}});
}

const LobbyWindow window("Clans", {.firstUse = {"$ClansFUEPopupAssetId", "$ClansFUEKey", FirstUse::AtAnyLevel},
                                   .fill = LobbyWindow::Populate<ClansView>,
                                   .assetIds = HubAssets,
                                   .afterFirstUse = ShowClanBetaPopup});

}

const ClanHubTab::Hooks* ClanHubTab::Of(ClanViewEnum view) {
    // The result points into the registered object, so callers may keep it but don't own it.
    const ClanHubTab* owner = Latest([view](const ClanHubTab* one) { return one->view == view; });
    return owner ? &owner->hooks : nullptr;
}

void ClansView::OnComponentReady() {
    Base::OnComponentReady();
    rankButton->SetOnClick({this, &ClansView::OpenRankPopup});
    backButton->SetOnClick({this, [this] { AudioUtils::PlayButtonSound(), Display(ClanViewEnum::NoClan); }});
}

// The first `Refresh` opens a view before the listeners are added, so the events below always find
// a view chosen.
void ClansView::Populate(Ref<PlayerHomeView> lobby) {
    homeView = std::move(lobby);
    for (const auto& [view, button] : Tabs()) {
        AddTab(button, {this, [this, view] { Display(view); }});
        // The pointer serves as a condition: null, for a tab without hooks, hides the button.
        button->ToggleVisibility(ClanHubTab::Of(view));
    }
    Refresh();

    for (const char* news : ClansChatEvents::News) GameEngine::AddEventListener(news, {this, &ClansView::OnChatMessage});
    GameEngine::AddEventListener(BasePlayerStateEvent::OnClanToUpdate, {this, &ClansView::OnClanToUpdate});
    GameEngine::AddEventListener(ClansChatEvents::OnClanUpdateRequestViaSocket, {this, &ClansView::AwaitClan});
    GameEngine::AddEventListener(ClansEvent::OnClanRequestAutoAccepted, {this, &ClansView::AwaitClan});
    GameEngine::AddEventListener(ClansEvent::OnCurrentPlayerKickedFromClan, {this, &ClansView::OnKicked});
    GameEngine::AddEventListener(QuestEvents::OnClanQuestDataReceived, {this, &ClansView::OnClanQuestDataReceived});
}

Dictionary<ClanViewEnum, Ref<WindowTab>> ClansView::Tabs() const {
    using enum ClanViewEnum;
    return {{Info, mainTabButton}, {Chat, chatTabButton}, {Event, eventsTabButton}, {Tournament, tournamentTabButton}};
}

// The first condition that holds wins. With no quest news, 2 pending members and 5 unread
// messages, `Info` opens and the chat only gets its badge. It calls `PopulateNewView` and not
// `Display`, because `currentViewEnum` starts as `NoClan`, and `Display` would then build nothing
// for a player without a clan.
void ClansView::Refresh() {
    using enum ClanViewEnum;
    const ClansManager& clans = ClansManager::Get();
    UpdateRankImage();
    PopulateNewView(!clans.IsInClan()                     ? NoClan
                    : clans.QuestNotificationsCount() > 0 ? Event
                    : clans.PendingMembersCount() > 0     ? Info
                    : clans.UnreadChatMessages() > 0      ? Chat
                    : IsTab(clans.LastViewedTab())        ? clans.LastViewedTab()
                                                          : Info);
}

void ClansView::Display(ClanViewEnum view) {
    if (view != currentViewEnum) PopulateNewView(view);
}

void ClansView::OnBannerDesignDone(std::string logo) {
    // Must be stored before `Display`, since the founding form reads the logo while it is being
    // filled.
    PendingBannerString = std::move(logo);
    Display(ClansManager::IsInClan() ? ClanViewEnum::Info : ClanViewEnum::CreateInfo);
}

// Opens a page of the clans' window. A tab that is already open is only refreshed, so that it keeps its scroll position and the text typed
// into it.
void ClansView::PopulateNewView(ClanViewEnum view) {
    using enum ClanViewEnum;
    // `NoClan` also serves as a request for "wherever the player belongs": a member lands on
    // `Info`. A view without hooks falls back to `Info` too, so `Info` itself must be registered,
    // as its hooks are used below without a check.
    if ((view == NoClan && ClansManager::IsInClan()) || !ClanHubTab::Of(view)) view = Info;
    // `exchange` stores the new view and returns the old one. From `Chat` to `Chat` the view is
    // kept, from `Info` to `Chat` it is rebuilt. The test of `subView` makes a tab whose template
    // failed to load try again.
    const bool isKept = std::exchange(currentViewEnum, view) == view && IsTab(view) && subView;
    const bool hasHeader = IsTab(view) || view == ListClans;
    tabsContainer->SetActive(IsTab(view));
    searchBar->ToggleVisibility(view == ListClans);
    pageWell->SetEnabled(hasHeader);
    // Without the header, the content's upper edge moves up by the height of the tabs. With a
    // `tabsHeight` of 120, the offset is 120 in the form and 0 in a tab.
    contentContainer->SetOffsetMax({0, hasHeader ? 0 : tabsHeight});
    rankButton->OwnerSceneObject().SetActive(ClansManager::IsInClan());
    backButton->OwnerSceneObject().SetActive(view == ListClans || view == CreateInfo);

    // Seeing any tab counts as knowing about the clan, so the lobby's button stops announcing it.
    if (IsTab(view)) GameEngine::LocalPlayerDataManager()->SetString(KnownClan, ClansManager::CurrentClanId());
    if (view == Event) ClansManager::ClearQuestNotificationsCount();
    if (!isKept) MakeSubView();
    // Runs for a kept tab as well as for a new one, and after `fill` in the second case. `subView`
    // is null if the template couldn't be loaded.
    if (const auto refresh = ClanHubTab::Of(view)->refresh; refresh && subView) refresh(subView);
    ClansManager::Get().SetLastViewedTab(view);
    RefreshTabs();
    if (ClansManager::Get().ShouldCelebrateLevelUp()) CelebrateLevelUp();
}

// Builds the view that `currentViewEnum` names and throws the former one away. An open profile is
// closed first, because its buttons belong to the view that is going.
void ClansView::MakeSubView() {
    CloseProfile();
    contentContainer->RemoveAllChildren();
    subView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseViewComponent>(AssetIdOf(currentViewEnum));
    if (!subView) return;
    subView->OwnerSceneObject().SetParentAndResetTransform(contentContainer);
    ClanHubTab::Of(currentViewEnum)->fill(subView, this);
    pageAnimator->SetTrigger("Turn");
    // the backend doesn't announce the points that other members earn, so fetch them
    if (IsTab(currentViewEnum)) ClansManager::Get().RequestMyClanInfo();
}

void ClansView::RefreshTabs() {
    ShowAsOpen(Tabs().Get(currentViewEnum));
    membersNotificationText->SetText(FormatCount(ClansManager::PendingMembersCount()));
    membersNotification->SetActive(ClansManager::PendingMembersCount() > 0);
    chatNotification->SetActive(ClansManager::Get().UnreadChatMessages() > 0);
}

void ClansView::UpdateRankImage() {
    // Without a level the old picture stays, but `PopulateNewView` hides the button for a player
    // without a clan.
    if (const Ptr<ClanLevelVO> level = ClansManager::CurrentClanLevelVo()) ImageExtension::LoadSprite(rankImage, level->RankSprite);
}

void ClansView::OpenRankPopup() {
    AudioUtils::PlayButtonSound();
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (const auto popup = assets->InstantiateComponentFromAvailableSources<ClansRankPopupView>("ClansRankPopup")) popup->Populate();
}

void ClansView::CelebrateLevelUp() {
    // Needs a current clan. The level is stored before the popup is loaded, so that a popup that
    // can't be shown isn't tried again at each change of view.
    ClansManager::SetCelebratedClanLevel(ClansManager::CurrentClanTO()->Level);
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (const Ptr<ClanLevelVO> level = ClansManager::CurrentClanLevelVo())
        if (const auto popup =
                assets->InstantiateComponentFromAvailableSources<ClanRankUpView>(GameSettings<ClansSettings>().ClansRankUpPopupView()))
            popup->Populate(*level);
}

void ClansView::OnChatMessage() {
    // Messages that arrive while the chat is open count as read at once, so neither badge nor
    // animation is needed.
    if (auto* chat = GameEngine::FindService<IClanChat>(); chat && currentViewEnum == ClanViewEnum::Chat)
        return chat->ClearUnreadMessages();
    RefreshTabs();
    // `RefreshTabs` has just set the badge. The animator is only touched if the badge can really
    // be seen, which also excludes a hidden window.
    if (chatNotification->IsActiveInHierarchy()) chatNotificationAnimator->SetBool("Pop", true);
}

void ClansView::AwaitClan() {
    // Only views up to `CreateInfo` wait, since the others either belong to a member or are past
    // the form. The second test keeps a repeated event from starting a second wait.
    if (currentViewEnum <= ClanViewEnum::CreateInfo && !awaitingClan) awaitingClan = Start(AwaitingClan());
}

// Covers the case in which no record comes. Otherwise `OnClanToUpdate` stops this routine before
// its last line, and must therefore remove the loader itself.
Routine ClansView::AwaitingClan() {
    ToggleLoader(true, AwaitedClan);
    co_await Seconds{LongestWaitForClan};
    ToggleLoader(false, AwaitedClan);
}

// Updates the window when the clan's record has changed, or when the player has joined a clan, left it or been removed from it.
void ClansView::OnClanToUpdate() {
    awaitingClan.Stop();
    ToggleLoader(false, AwaitedClan);
    UpdateRankImage();
    // A hidden window gets its new rank picture but keeps its view.
    if (!OwnerSceneObject().IsActiveInHierarchy()) return;
    // A player who has just joined and one who has just lost his clan both take the way through
    // `NoClan`, which `PopulateNewView` turns into `Info` for the first. For a member, the
    // congratulation and the logo designer are neither a start nor a tab, so an update doesn't
    // interrupt them.
    const bool starts = currentViewEnum <= ClanViewEnum::CreateInfo || !ClansManager::IsInClan();
    if (starts || IsTab(currentViewEnum)) PopulateNewView(starts ? ClanViewEnum::NoClan : currentViewEnum);
}

// Only explains what happened; `OnClanToUpdate` changes the view. The name comes from the event,
// because the player's current clan may already be gone.
void ClansView::OnKicked(const ClansEvent& event) {
    if (!event.ClanTo) return;
    ShowMessageBox(Format(GetLocalizedString("ClansKickedPopupContent"), event.ClanTo->ClanName),
                   {.title = "ClansKickedPopupTitle", .confirmText = "Okay"});
}

void ClansView::OnClanQuestDataReceived() {
    // Goes past `Display`, which would ignore the open tab. This refreshes the quests and also
    // clears their notifications, as the player is looking at them.
    if (currentViewEnum == ClanViewEnum::Event) PopulateNewView(currentViewEnum);
}

// Takes the id by value, because the routine goes on after its caller has returned and a reference
// could dangle.
Routine ClansView::LoadingProfile(std::string playerId) {
    auto profile = LoadPlayerProfileService(playerId, {.caller = "Failed to load profile view for clan member."});
    co_await profile;
    if (!profile) co_return;
    // Closed only after the wait: if two profiles were requested quickly, the later answer
    // replaces the earlier popup.
    CloseProfile();
    playerProfileView = PlayerProfileViewV2::Instantiate(profile.Reply());
    if (!playerProfileView || !playerProfileView->ClanActionsVisible()) co_return;

    using enum ConfirmationActionTypeEnum;
    const auto button = [&](const char* text, ConfirmationActionTypeEnum action, Color color) {
        // Copies the action and the id, since the button is tapped long after this routine has
        // ended.
        return PlayerProfileButton::Params{text, {this, [=, this] { ShowMemberActionConfirmationPopup(action, playerId); }}, color};
    };
    playerProfileView->SetupButtons({ClansManager::IsPlayerAnAdmin(playerId)
                                         ? button("ClansDemote", Demote, PlayerProfileButton::DemoteColor)
                                         : button("ClansPromote", Promote, PlayerProfileButton::PromoteColor),
                                     button("ClansKick", Kick, PlayerProfileButton::KickColor)});
}

// The name list follows the order of `ConfirmationActionTypeEnum`, so change both together.
// `Demote` has index 2 and gives "ClansMemeberDemotePopupTitle"; a refused kick gives
// "ClansMemeberKickPopupRefusedTitle".
void ClansView::ShowMemberActionConfirmationPopup(ConfirmationActionTypeEnum action, const std::string& playerId) {
    AudioUtils::PlayButtonSound();
    const std::string texts = Format("ClansMemeber{0}Popup", List{"Promote", "Kick", "Demote"}[int(action)]);
    const auto clan = ClansManager::CurrentClanTO();
    const int adminRank = clan ? clan->Admins.IndexOf(playerId) : -1; // the first admin is the clan's owner
    // With the admins A and B, in this order, neither can be kicked, B can be demoted and A can't.
    // So an admin has to be demoted before he is kicked. Without a clan the rank is -1 and nothing
    // is refused here.
    const bool isRefused =
        action == ConfirmationActionTypeEnum::Kick ? adminRank >= 0 : action == ConfirmationActionTypeEnum::Demote && adminRank == 0;
    if (isRefused) {
        ShowMessageBox({.title = texts + "RefusedTitle", .content = texts + "RefusedContent", .confirmText = "Okay"});
        return;
    }
    // Copies the id, because the answer comes after this method has returned. Any result but the
    // primary button leaves the member as he is.
    const auto onAnswer = [=, this](int result, const JsonValue&) {
        if (result == ModalPopupResultCode::PrimaryAction) ActOnMember(action, playerId);
    };
    ShowMessageBox({.title = texts + "Title",
                    .content = texts + "Content",
                    .confirmText = "Yes",
                    .cancelText = "No",
                    .resultCallback = {this, onAnswer}},
                   action == ConfirmationActionTypeEnum::Promote ? AssetsManifest::ModalPopupAssetIdOrPath() : GravePopup);
}

void ClansView::ActOnMember(ConfirmationActionTypeEnum action, const std::string& playerId) {
    const ClansManager::OnReply done{this, &ClansView::OnPlayerActionComplete};
    switch (action) {
    case ConfirmationActionTypeEnum::Promote: return ClansManager::Get().RequestPromotePlayerInClan(playerId, done);
    case ConfirmationActionTypeEnum::Kick: return ClansManager::Get().RequestKickPlayerFromClan(playerId, done);
    case ConfirmationActionTypeEnum::Demote: return ClansManager::Get().RequestDemotePlayerInClan(playerId, done);
    }
}

void ClansView::OnPlayerActionComplete() {
    // The open tab is kept below, so `MakeSubView` won't close the profile. Its buttons would
    // still offer the action that is done.
    CloseProfile();
    PopulateNewView(currentViewEnum);
}

void ClansView::CloseProfile() {
    // Empties the field before destroying the popup, so a second call finds nothing to destroy.
    if (const Ref<PlayerProfileViewV2> profile = std::exchange(playerProfileView, {})) profile->Destroy();
}

}
