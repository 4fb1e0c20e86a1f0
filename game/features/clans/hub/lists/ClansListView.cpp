#include "game/features/clans/hub/lists/ClansListView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/hub/lists/ClanProfilePopupView.h"
#include "game/features/clans/hub/lists/InfiniteScroll.h"
#include "game/features/clans/logo/ClanLogoView.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClansListTileView)
COMPONENT(ClansListView)

namespace {

constexpr int ITEMS_IN_PAGE = ClanPageServiceResponse::ITEMS_IN_PAGE;

const ClanHubTab clanList(ClanViewEnum::ListClans, {.fill = PopulateInHub<ClansListView>});

}

void ClansListTileView::OnComponentReady() {
    tileButton->SetOnClick({this, &ClansListTileView::OnTileClick});
    actionButton->SetOnClick({this, [this] { AudioUtils::PlayButtonSound(), ownerClanList->RequestJoin(clanInfoTo->ClanId); }});
}

void ClansListTileView::Populate(Ref<ClansListView> list, Ptr<ClanBasicInfoTO> clan) {
    ownerClanList = std::move(list);
    clanInfoTo = std::move(clan);
    clanName->SetText(clanInfoTo->ClanName);
    memberCount->SetText(FormatCount(clanInfoTo->MemberCount));
    clanRankView->Populate(clanInfoTo->Level);
    clanLogoView->Populate(ClanLogo::Deserialize(clanInfoTo->Logo));
    RefreshClanButtonState();
}

void ClansListTileView::RefreshClanButtonState() {
    const ClansManager& clans = ClansManager::Get();
    const ClanBasicInfoTO& clan = *clanInfoTo;
    const bool canApply = clans.CanApplyToClan(clan), isOnCooldown = clans.IsUserOnJoinCooldown();
    actionButton->SetInteractable(canApply && (clan.AutoAccept || !isOnCooldown));
    actionButtonText->SetText(GetLocalizedString(canApply && clan.AutoAccept               ? "ClansJoin"
                                                 : clans.IsClanAtMaxSize(clan)             ? "ClansFull"
                                                 : clans.RecentlyFailedToJoin(clan)        ? "ClansInboxFull"
                                                 : isOnCooldown                            ? "ClansRequestLimit"
                                                 : clans.IsJoinRequestPending(clan.ClanId) ? "ClansRequestSent"
                                                                                           : "ClansSendRequest"));
}

void ClansListTileView::OnTileClick() {
    AudioUtils::PlayButtonSound();
    if (const auto popup = ClanProfilePopupView::Instantiate()) popup->Populate(*clanInfoTo, ownerClanList);
}

void ClansListView::Populate(Ref<ClansView> clansView) {
    hub = std::move(clansView);
    GameEngine::AddEventListener(ClansEvent::OnNewClanListPage, {this, &ClansListView::OnClansArrived});
    GameEngine::AddEventListener(ClansEvent::OnClanSearchResults, {this, &ClansListView::OnClansArrived});
    ClansManager::Get().RequestClanPage(1);
    const auto fill = [this](int index, Ref<SceneObject> view) { view->Get<ClansListTileView>()->Populate(this, cache[index]); };
    infiniteScroll->Populate({this, fill}, {this, &ClansListView::OnPositionChanged}, 0);
}

// Adds a page of clans to the list. Ignores it if a search or a new first page has replaced the list since the page was requested.
void ClansListView::OnClansArrived(const Ptr<ClansEvent>& event) {
    const bool startsAnew = event->Page <= 1;
    if (!startsAnew && event->Page != nextPage) return;
    nextPage = event->SearchQuery.empty() && event->PageClanTos.Count() == ITEMS_IN_PAGE ? event->Page + 1 : 0;
    if (startsAnew) cache.Clear();
    cache.AddRange(event->PageClanTos);
    if (startsAnew) infiniteScroll->InitData(cache.Count());
    else infiniteScroll->AppendData(event->PageClanTos.Count());
    emptyNote->SetActive(cache.IsEmpty());
}

void ClansListView::OnPositionChanged(int position) {
    if (nextPage != 0 && !fetching && cache.Count() - ITEMS_IN_PAGE < position) fetching = Start(FetchingPage(nextPage));
}

Routine ClansListView::FetchingPage(int page) {
    Answer<> answered;
    ClansManager::Get().RequestClanPage(page, answered);
    co_await answered;
}

void ClansListView::RefreshTiles() {
    for (const Ref<SceneObject>& view : infiniteScroll->Views()) view->Get<ClansListTileView>()->RefreshClanButtonState();
}

void ClansListView::RequestJoin(const std::string& clanId) {
    visibleAfterJoinFailed->SetActive(false);
    ClansManager::Get().RequestJoinClan(clanId, {this, &ClansListView::OnJoinAnswered});
}

void ClansListView::OnJoinAnswered(Ptr<ClansEvent> reply) {
    RefreshTiles();
    if (reply->ActionCode == ServicesErrorCodes::CLANS_JOIN_REQUEST_CLAN_AT_LIMIT) visibleAfterJoinFailed->SetActive(true);
    if (reply->ActionCode != ServicesErrorCodes::CLANS_JOIN_REQUEST_TIMEOUT) return;
    visibleAfterRequestTimeout->SetActive(true);
    ShowMessageBox({.title = "ClansRequestLimitTitle", .content = "ClansRequestLimitBody", .confirmText = "Okay"});
}

}
