/*
 * Sends the player's clan requests as coroutines, stores what the replies say in `ClansState`, and
 * tells the rest of the game through a `ClansEvent`. Requests that change a clan or a membership
 * run through `Acting`, and those of admins through `ActAsAdmin` on top of it, while fetching and
 * sharing have coroutines of their own. After creating, leaving or an admin's action, the state is
 * updated before the event goes out, so that listeners find the new data there. A refusal by the
 * backend is still a reply, and listeners must look at its action code. If the call itself fails,
 * there is no event.
 */
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClanServices.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/ClansSettings.h"
#include "game/features/clans/ClansState.h"
#include "game/features/quests/QuestsState.h"
#include "game/settings/SettingsConfigController.h"

// The requests that `ClansManager` sends to the backend, and what it does with the replies.
namespace Com::Velquor::Corvane {

namespace {

ClansState& State() { return *GameEngine::GetStateController<ClansState>(); }

// Gives an empty value for a null clan, so code that dereferences the result must first make sure
// that there is a clan.
std::optional<ClanSummary> SummaryOf(const Ptr<ClanTO>& clan) {
    if (!clan) return std::nullopt;
    return ClanSummary{clan->ClanId, clan->ClanName, clan->Level, clan->XP, clan->AutoAccept, clan->Admins, clan->MembersCount()};
}

// Takes the player's clan and membership from a reply. If the reply has none, or another player's, they stay as they are.
void OnNewClanToData(const ClanActionResult& result) {
    // The check of the id matters when an admin acts on somebody else: storing that member's
    // record would replace the admin's own membership.
    if (result.ClanTO && result.ClanTO->IsValidTo() && result.PlayerClanInfoTO &&
        result.PlayerClanInfoTO->PlayerId == CorvaneEngine::PlayerId())
        State().UpdateClanData(result.ClanTO, result.PlayerClanInfoTO);
}

// Listeners hear of the event before the caller who made the request does, and both get the same
// object.
void Announce(const Ptr<ClansEvent>& event, const ClansManager::OnReply& onReply) {
    GameEngine::DispatchEvent(event);
    onReply(event);
}

}

// Takes both functions by value, because they must live in the coroutine until the reply comes,
// long after the requesting method has returned. If the call fails, `take` doesn't run, so neither
// the state nor the caller hears of it.
Routine ClansManager::Acting(std::function<ActionCall()> send,
                             std::function<void(const ClanServiceResponse&, const ClanActionResult&)> take) {
    ActionCall action = send();
    co_await action;
    if (action) take(*action.Reply(), *action->ClanActionResult);
}

// Founding, joining and leaving a clan

void ClansManager::RequestCreateNewClan(const std::string& name, const std::string& logo, bool autoAccept, OnReply onReply) {
    // The lambdas copy the name and the logo, as the references may be gone when the reply comes.
    Start(Acting([=] { return CreateClanService(name, logo, autoAccept); },
                 [=, this](const ClanServiceResponse& reply, const ClanActionResult& result) {
                     OnCreateClanSuccess(reply, result);
                     Announce(Create<ClansEvent>(ClansEvent::OnNewClanCreated, result), onReply);
                 }));
}

void ClansManager::OnCreateClanSuccess(const ClanServiceResponse& reply, const ClanActionResult& result) {
    // Done before the action code is checked, so that a refusal which carries the player's actual
    // clan also corrects the state.
    OnNewClanToData(result);
    if (result.ActionCode != ServicesErrorCodes::NO_ERROR) return;
    const std::int64_t cost = GameSettings<ClansSettings>().CreateClanCost();
    // The cost is stored as a negative amount, which takes it from the balance: a cost of 500 is
    // stored as -500. A refused request has returned above and costs nothing.
    GameEngine::GetService<IStorageManager>()->Store(
        Create<BaseStorageItem>(GameSettings<ClansSettings>().CreateClanCostCurrencyId(), -cost));
    FollowChatServer(reply.ChatServerUrl);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && result.ClanTO)
        analytics->RecordCreateClan(*SummaryOf(result.ClanTO), cost);
}

void ClansManager::RequestJoinClan(const std::string& clanId, OnReply onReply) {
    ListenForAcceptance(); // before the request, as the player may be accepted before the reply comes
    Start(Acting([=] { return RequestJoinClanService(clanId); },
                 [=, this](const ClanServiceResponse&, const ClanActionResult& result) {
                     OnRequestJoinClanSuccess(clanId, result, onReply);
                     // Recorded for any reply that contains the clan, whether the player was
                     // accepted, is waiting or was refused.
                     if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && result.ClanTO)
                         analytics->RecordClanApplication(result.ClanTO->ClanId, result.ClanTO->ClanName);
                 }));
}

// Handles the reply to a request to join a clan. If the clan has accepted the player at once, also fetches its record, which the reply
// lacks.
void ClansManager::OnRequestJoinClanSuccess(const std::string& clanId, const ClanActionResult& result, const OnReply& onReply) {
    const Ptr<PlayerClanInfoTO>& member = result.PlayerClanInfoTO;
    // A clan id in the membership means that he is in a clan now. The event then goes out before
    // the clan's record has been fetched, so its listeners can't count on finding the clan in the
    // state.
    if (member && !member->ClanId.empty()) {
        Announce(Create<ClansEvent>(ClansEvent::OnClanRequestAutoAccepted, result), onReply);
        return CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
    }
    // A request that is now pending counts as a success, and the action code is looked at only if
    // it isn't. Just the membership is stored then, as the player has no clan yet.
    const bool isPending = member && member->PendingClans.Contains(clanId);
    if (isPending) State().UpdateClanMemberTO(member);
    else if (result.ActionCode == ServicesErrorCodes::CLANS_JOIN_REQUEST_CLAN_AT_LIMIT) recentlyFailedToJoin.Add(clanId);
    else if (result.ActionCode == ServicesErrorCodes::CLANS_JOIN_REQUEST_TIMEOUT) SetUserOnJoinCooldown(true);
    else if (result.ActionCode == ServicesErrorCodes::CLANS_CLAN_REACHED_MAX_SIZE) foundFull.Add(clanId);
    else if (result.ActionCode == ServicesErrorCodes::CLANS_CLAN_NOT_FOUND) RequestClanPage(1); // removes the clan from the list
    Announce(Create<ClansEvent>(ClansEvent::OnRequestJoinClanSuccess, result), onReply);
    // Comes last, when the state already has the pending request.
    if (isPending) ConnectToChatServerAsApplicable();
}

// Lets the player leave his clan. If the backend refuses, he stays in it, unless the reply says that he is in no clan.
void ClansManager::RequestLeaveCurrentClan(OnReply onReply) {
    Start(Acting([] { return LeaveCurrentClanService(); },
                 [=, this](const ClanServiceResponse&, const ClanActionResult& result) {
                     // A reply without a membership proves nothing, so it needs one with an empty
                     // clan id. That covers a player who had already been removed when he asked to
                     // leave: the backend may refuse, but he is out all the same.
                     const bool isOut = result.PlayerClanInfoTO && result.PlayerClanInfoTO->ClanId.empty();
                     if (result.ActionCode == ServicesErrorCodes::NO_ERROR || isOut) {
                         DisconnectFromChatServerAsApplicable();
                         // Must come before the state is cleared, as the summary is made from the
                         // current clan.
                         if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
                             analytics->RecordClanLeave(SummaryOf(CurrentClanTO()));
                         State().UpdateClanData(nullptr, nullptr);
                     } else {
                         // He is still a member, so the reply's data, if it has any, refreshes his
                         // clan.
                         OnNewClanToData(result);
                     }
                     // The event has only the action code and no clan. If he was out already, that
                     // is still the code of the refusal.
                     Announce(Create<ClansEvent>(ClansEvent::OnLeaveClanSuccess, ClanActionResult{.ActionCode = result.ActionCode}),
                              onReply);
                 }));
}

// What only an admin may do

void ClansManager::ActAsAdmin(std::function<ActionCall()> send, const char* eventType, OnReply onReply,
                              std::function<void(CorvaneAnalyticsManager&, const std::optional<ClanSummary>&)> record) {
    // `eventType` is kept as a bare pointer until the reply comes, so pass a constant such as
    // those of `ClansEvent`. `record` may be empty, in which case nothing is recorded, as with a
    // new description.
    Start(Acting(std::move(send), [=](const ClanServiceResponse&, const ClanActionResult& result) {
        OnNewClanToData(result);
        Announce(Create<ClansEvent>(eventType, result), onReply);
        if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && record)
            record(*analytics, SummaryOf(result.ClanTO));
    }));
}

void ClansManager::AcceptJoinRequest(const std::string& joineeId, OnReply onReply) {
    // The clan's id is read when the call is sent, not when the reply comes.
    ActAsAdmin([=] { return AcceptJoinClanRequestService(CurrentClanId(), joineeId); }, ClansEvent::OnAcceptJoinRequestSuccess, onReply,
               [=](auto& analytics, const auto& clan) { analytics.RecordClanAcceptJoin(clan, joineeId); });
}

void ClansManager::RejectJoinRequest(const std::string& joineeId, OnReply onReply) {
    ActAsAdmin([=] { return RejectJoinClanRequestService(CurrentClanId(), joineeId); }, ClansEvent::OnRejectJoinRequestSuccess, onReply,
               [=](auto& analytics, const auto& clan) { analytics.RecordClanRejectJoin(clan, joineeId); });
}

void ClansManager::RequestKickPlayerFromClan(const std::string& joineeId, OnReply onReply) {
    ActAsAdmin([=] { return KickPlayerFromClanService(CurrentClanId(), joineeId); }, ClansEvent::OnOtherPlayerKickedFromClan, onReply,
               [=](auto& analytics, const auto& clan) { analytics.RecordClanKickPlayer(clan, joineeId); });
}

void ClansManager::RequestPromotePlayerInClan(const std::string& playerId, OnReply onReply) {
    // Unlike accepting, rejecting or kicking, promoting and demoting send only the player's id and
    // not the clan's.
    ActAsAdmin([=] { return PromotePlayerInClanService(playerId); }, ClansEvent::OnOtherPlayerPromoted, onReply,
               [=](auto& analytics, const auto& clan) { analytics.RecordClanPromotePlayer(clan, playerId); });
}

void ClansManager::RequestDemotePlayerInClan(const std::string& playerId, OnReply onReply) {
    ActAsAdmin([=] { return DemotePlayerInClanService(playerId); }, ClansEvent::OnOtherPlayerDemoted, onReply,
               [=](auto& analytics, const auto& clan) { analytics.RecordClanDemotePlayer(clan, playerId); });
}

void ClansManager::RequestUpdateClanAutoAccept(bool autoAccept, OnReply onReply) {
    ActAsAdmin([=] { return RequestSetClanAutoAcceptService(CurrentClanId(), autoAccept); }, ClansEvent::OnClanAutoAcceptUpdated, onReply,
               [=](auto& analytics, const auto& clan) { analytics.RecordClanSetAutoAccept(clan, autoAccept); });
}

void ClansManager::RequestUpdateClanDescription(const std::string& description, OnReply onReply) {
    ActAsAdmin([=] { return RequestUpdateClanDescriptionService(CurrentClanId(), description); }, ClansEvent::OnClanDescriptionUpdated,
               onReply, {});
}

// Requests that only fetch something

void ClansManager::RequestClanPage(int page, OnReply onReply) { Start(Listing(page, "", onReply)); }
// A search goes as page 0, which `Listing` treats like a fresh list. With an empty query it
// becomes a request for the plain list, and is announced as such.
void ClansManager::SearchClans(const std::string& query, OnReply onReply) { Start(Listing(0, query, onReply)); }
void ClansManager::RequestClanMembers(const std::string& clanId, OnReply onReply) { Start(FetchingMembers(clanId, onReply)); }
void ClansManager::RequestMyClanInfo(Delegate<void(bool)> onDone) { Start(FetchingMyClan(onDone)); }

// Fetches a list of clans. If the player has asked to join some, also fetches his own record, as no message tells him that a clan has
// refused.
Routine ClansManager::Listing(int page, std::string query, OnReply onReply) {
    // Pages 0 and 1, a search and the start of the list, also refresh his record, but page 2 and
    // later don't, so scrolling on causes no extra requests. This fetch runs on its own, and the
    // list doesn't wait for it.
    if (const auto member = CurrentMemberTO(); page <= 1 && member && !member->PendingClans.IsEmpty()) RequestMyClanInfo();
    auto list = query.empty() ? RequestClansPageService(page, {.hasSpinner = page == 1}) : RequestSearchClansService(query);
    co_await list;
    if (!list) co_return;
    // A fresh list starts the record of full clans anew, while further pages keep it.
    if (page <= 1) foundFull.Clear();
    const auto event = Create<ClansEvent>(query.empty() ? ClansEvent::OnNewClanListPage : ClansEvent::OnClanSearchResults);
    // Leaves out null entries, so that listeners needn't check for them.
    event->PageClanTos = list->ClansInfoArr.Where([](const auto& clan) { return bool(clan); });
    event->Page = page;
    event->SearchQuery = query;
    Announce(event, onReply);
}

Routine ClansManager::FetchingMembers(std::string clanId, OnReply onReply) {
    auto members = RequestClanMembersService(clanId);
    co_await members;
    if (!members) co_return;
    const auto event = Create<ClansEvent>(ClansEvent::OnClanMembersFetched);
    event->ClansMembersArr = members->ClansMembersArr.Where([](const auto& member) { return bool(member); });
    Announce(event, onReply);
}

// Fetches the record of the player's clan. If the reply has none, he was removed from the clan. The reply is ignored if he has changed his
// clan since the request.
Routine ClansManager::FetchingMyClan(Delegate<void(bool)> onDone) {
    // Remembered to recognise an outdated reply. If he asks while in clan A and leaves it before
    // the reply comes, storing the reply would put him back into A.
    const std::string askedFrom = ClanId();
    auto info = RequestMyClanInfoService({.hasSpinner = false});
    co_await info;
    if (info && ClanId() == askedFrom) {
        GameEngine::GetStateController<QuestsState>()->UpdateActiveClanQuestTO(info->ClanQuestTO);
        // A missing clan means a removal only if he was in one. For a player without a clan it is
        // normal, and his membership is stored, with the requests that are still pending.
        if (IsInClan() && !info->ClanTO) OnPlayerKickedFromClan();
        else State().UpdateClanData(info->ClanTO, info->ClanMemeberTO);
    }
    // Called in every case, unlike `onReply` in the other fetches, so a caller can wait for it. It
    // gets false if the call failed, and otherwise whether he is in a clan after the update.
    onDone(info && IsInClan());
}

// Sharing a purchase with the clan

float ClansManager::PurchaseShareConversionRate() const {
    const Ptr<ClanLevelVO> level = CurrentClanLevelVo();
    // Without a clan level the rate is 0, so nothing is shared.
    return level ? level->PurchaseShareConversionRate : 0;
}

void ClansManager::RedeemClanPurchaseShare(const std::string& transactionId, Delegate<void(Shared)> onShared) {
    Start(Sharing(transactionId, onShared));
}

Routine ClansManager::Sharing(std::string transactionId, Delegate<void(Shared)> onShared) {
    auto share = RedeemClanPurchaseShareService(transactionId, {.caller = "StoreManager", .failure = "OnClanPurchaseShareFailure"});
    co_await share;
    // On failure the state stays as it is and `onShared` isn't called.
    if (!share) co_return;
    // Stored first, so that `onShared` finds the clan as it is after the sharing.
    State().UpdateClanData(share->ClanTO, share->ClanMemberTO);
    onShared(Shared{share->ClanXp, share->AmountShared});
}

void ClansManager::RecordRevenueShare(const std::string& productId, float price, std::int64_t coins, float percent,
                                      std::int64_t amountShared) {
    // `IsInClan` also guards the summary, which would be empty without a clan. The last argument
    // tells whether anything was shared: false for an amount of 0.
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && IsInClan())
        analytics->RecordCreateRevShare(*SummaryOf(CurrentClanTO()), productId, price, coins, percent, amountShared, amountShared > 0);
}

}
