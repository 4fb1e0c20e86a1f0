#include "game/lobby/popups/LobbyPopupQueue.h"

#include "engine/platform/Preferences.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/gateway/BaseGateway.h"
#include "game/data/player/PlayerShare.h"
#include "game/features/rateus/RateUsContract.h"
#include "game/features/store/StoreContract.h"
#include "game/lobby/popups/LobbyPopupsRecords.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"

namespace Com::Velquor::Corvane {

namespace {

using Category = PopupCheckCategoryEnum;

constexpr int DefaultMaxPopups = 3;
constexpr int OnEntry = LobbyPopupQueue::FirstLoad | LobbyPopupQueue::Return, Always = OnEntry | LobbyPopupQueue::Default;

struct Rank {
    LobbyCheck check;
    Category category;
    int occasions;
};

// A lower category runs earlier; within one, this order holds.
constexpr Rank Ranks[] = {{LobbyCheck::TCAgreement, Category::TermsOfService, Always},
                          {LobbyCheck::InvalidSystemArchitecture, Category::System, Always},
                          {LobbyCheck::UnseenCoins, Category::System, LobbyPopupQueue::FirstLoad},
                          {LobbyCheck::PendingStorePurchase, Category::System, Always},
                          {LobbyCheck::ServiceMessage, Category::System, Always},
                          {LobbyCheck::ClaimDailyLoginBonus, Category::DailyRewards, Always},
                          {LobbyCheck::PendingDeepLinks, Category::DailyRewards, Always},
                          {LobbyCheck::HolidayCalendarRewards, Category::SeasonalRetention, OnEntry},
                          {LobbyCheck::PendingBlackjackGame, Category::Resume, Always},
                          {LobbyCheck::LastBattle, Category::Resume, Always},
                          {LobbyCheck::UnfinishedGame, Category::Resume, Always},
                          {LobbyCheck::FPBPopupStatus, Category::Sales, Always},
                          {LobbyCheck::ChainSales, Category::Sales, Always},
                          {LobbyCheck::SpecialOffers, Category::Sales, OnEntry},
                          {LobbyCheck::WhatsNew, Category::Promotion, OnEntry},
                          {LobbyCheck::AutoOpenInvitational, Category::Retention, Always},
                          {LobbyCheck::EmailSubscription, Category::Retention, LobbyPopupQueue::FirstLoad},
                          {LobbyCheck::RateUs, Category::Retention, LobbyPopupQueue::Return},
                          {LobbyCheck::FacebookIncentive, Category::Retention, OnEntry},
                          {LobbyCheck::PendingScratcher, Category::Low, Always},
                          {LobbyCheck::FBFollowPopupDefault, Category::Low, Always}};
static_assert(std::ranges::is_sorted(Ranks, {}, &Rank::category));

// Nothing that the player needs, has asked for or owns already.
constexpr LobbyCheck CanWait[] = {LobbyCheck::HolidayCalendarRewards,
                                  LobbyCheck::FPBPopupStatus,
                                  LobbyCheck::ChainSales,
                                  LobbyCheck::SpecialOffers,
                                  LobbyCheck::WhatsNew,
                                  LobbyCheck::EmailSubscription,
                                  LobbyCheck::RateUs,
                                  LobbyCheck::FacebookIncentive,
                                  LobbyCheck::FBFollowPopupDefault,
                                  LobbyCheck::FBFollowPopupAfterIncentive,
                                  LobbyCheck::PushNotificationStatus};

using LobbyPopupsState = StandingShare<LobbyPopupsShare>;
STATE_CONTROLLER(LobbyPopupsState)

LobbyPopupsShare Limits() {
    const bool showsAll = Preferences::GetBool(LobbyPopupQueue::ShowAllKey).value_or(false);
    return showsAll ? LobbyPopupsShare() : GameEngine::GetStateController<LobbyPopupsState>()->Records();
}
bool CanItWait(LobbyCheck check) { return std::ranges::find(CanWait, check) != std::end(CanWait); }
// Of those, all but a gift and what never comes after a machine.
bool AsksForSomething(LobbyCheck check) {
    return CanItWait(check) && check != LobbyCheck::HolidayCalendarRewards && check != LobbyCheck::EmailSubscription;
}
bool Sells(LobbyCheck check) {
    return std::ranges::any_of(Ranks, [&](const Rank& rank) { return rank.check == check && rank.category == Category::Sales; });
}

// On the device: the minutes at machines since something was last asked of the player, and whether that has sold.
constexpr const char *MinutesKey = "Lobby.MinutesSinceRequest", *HasSoldKey = "Lobby.HasSold";
// Whoever comes back sooner has only had a look, and is on his way to another machine.
constexpr double ShortestStay = 1;

List<const LobbyPopupCheck*>& AllChecks() {
    static List<const LobbyPopupCheck*> all;
    return all;
}

}

LobbyPopupCheck::LobbyPopupCheck(LobbyCheck reason, Test test) : reason(reason), test(test) { AllChecks().Add(this); }
LobbyPopupCheck::~LobbyPopupCheck() { AllChecks().Remove(this); }

// Once the gateway has given up, its popup covers all else until he restarts: nobody would see what comes now.
bool LobbyPopupCheck::Run(LobbyCheck reason, PlayerHomeView& lobby) {
    if (const auto gateway = Cast<BaseGateway>(GameEngine::Gateway()); gateway && gateway->IsSuspended()) return false;
    try {
        return AllChecks().Any([&](const LobbyPopupCheck* check) { return check->reason == reason && check->test(lobby); });
    } catch (const std::exception& exception) {
        GameEngine::LogError("Exception In Lobby Popup Checks {0}\n{1}", exception.what(), MiscUtils::GetStackTrace());
        return false;
    }
}

bool LobbyPopupQueue::IsForNewcomer() { return Limits().MostPopupsPerVisit == 0; }
bool LobbyPopupQueue::IsForPlay() { return IsForNewcomer() || Limits().IsForPlay; }

List<LobbyCheck> LobbyPopupQueue::ChecksFor(Occasion occasion) {
    List<LobbyCheck> checks;
    for (const Rank& rank : Ranks)
        if (rank.occasions & occasion) checks.Add(rank.check);
    return checks;
}

bool LobbyPopupQueue::StartLobbyPopupChecks(List<LobbyCheck> checks, int interruptsAllowed) {
    showing.reset(); // whatever he left open as he went to a machine
    shownOnVisit = requestsOnVisit = 0;
    const auto device = GameEngine::LocalPlayerDataManager();
    minutesAway = leftAt ? std::max(0.0, (DateTime::UtcNow() - *std::exchange(leftAt, {})).TotalMinutes()) : 0;
    minutesPlayed = device->GetFloat(MinutesKey) + minutesAway;
    device->SetFloat(MinutesKey, float(minutesPlayed));
    hasSold = device->GetBool(HasSoldKey);
    if (IsTurnToAsk()) device->SetBool(HasSoldKey, false); // whether or not anything else has waited for this turn
    return Begin(std::move(checks), interruptsAllowed);
}

void LobbyPopupQueue::OnCreated() {
    GameEngine::AddEventListener(StoreEvents::OnPurchaseSuccess, {this, [this] { CountElsewhere(true); }});
    GameEngine::AddEventListener(RateUsEvents::OnDisplayed, {this, [this] { CountElsewhere(false); }});
}

// He may be at a machine, and would be offered more for his money, or asked the next thing, as he comes back.
void LobbyPopupQueue::CountElsewhere(bool sells) {
    CountRequest(sells, 1);
    if (leftAt) leftAt = DateTime::UtcNow();
}

void LobbyPopupQueue::Leave() {
    Drop();
    leftAt = DateTime::UtcNow();
}

bool LobbyPopupQueue::IsTurnToAsk() const {
    const LobbyPopupsShare limits = Limits();
    return !limits.IsForPlay && requestsOnVisit == 0 && minutesAway >= ShortestStay && minutesPlayed >= limits.MinutesOfPlayPerRequest;
}

bool LobbyPopupQueue::MayRun(LobbyCheck check) const {
    const LobbyPopupsShare limits = Limits();
    if (limits.MinutesOfPlayPerRequest > 0 && AsksForSomething(check) && (!IsTurnToAsk() || (hasSold && Sells(check)))) return false;
    return shownOnVisit < limits.MostPopupsPerVisit || !CanItWait(check);
}

void LobbyPopupQueue::CountOnVisit(LobbyCheck check, int change) {
    shownOnVisit += change;
    if (AsksForSomething(check)) CountRequest(Sells(check), change);
}

void LobbyPopupQueue::CountRequest(bool sells, int change) {
    requestsOnVisit += change;
    const auto device = GameEngine::LocalPlayerDataManager();
    device->SetFloat(MinutesKey, requestsOnVisit > 0 ? 0 : float(minutesPlayed));
    device->SetBool(HasSoldKey, requestsOnVisit > 0 && sells);
}

bool LobbyPopupQueue::ShowUnasked(LobbyCheck check) {
    const bool isShown = MayRun(check) && LobbyPopupCheck::Run(check, lobby);
    if (isShown) CountOnVisit(check, 1);
    return isShown;
}

bool LobbyPopupQueue::IsAskingForWhatCanWait() const { return checking && CanItWait(*checking); }

bool LobbyPopupQueue::TakeTurnToSell() {
    const bool isFree = !showing && !lobby.Windows().IsAnyOpening() && !lobby.Windows().IsAnyOpen();
    if (!isFree || !MayRun(LobbyCheck::SpecialOffers)) return false;
    CountOnVisit(LobbyCheck::SpecialOffers, 1);
    return true;
}

bool LobbyPopupQueue::Begin(List<LobbyCheck> checks, int interruptsAllowed) {
    pendingLobbyPopupChecks = std::move(checks);
    pendingMaxLobbyPopupInterrupts = interruptsAllowed;
    pendingCurrentLobbyPopupInterrupts = 0;
    return ContinueOrStartDefaultLobbyPopupChecks();
}

bool LobbyPopupQueue::ContinueOrStartDefaultLobbyPopupChecks() {
    // A popup that ends inside its own check has shown nothing; the loop below goes on in its place.
    if (checking) return hasEndedInsideCheck = true;
    if (!pendingLobbyPopupChecks) return Begin(ChecksFor(Default), DefaultMaxPopups);

    const auto shownBefore = std::exchange(showing, {});
    // It leaves the queue when it is closed. Else the store was opened over it, and it comes back as the same popup.
    if (shownBefore == LobbyCheck::HolidayCalendarRewards && pendingLobbyPopupChecks->Contains(*shownBefore)) {
        CountOnVisit(*shownBefore, -1);
        --pendingCurrentLobbyPopupInterrupts;
    }
    while (pendingLobbyPopupChecks && !pendingLobbyPopupChecks->IsEmpty() && !lobby.IsSuspended() &&
           pendingCurrentLobbyPopupInterrupts < pendingMaxLobbyPopupInterrupts) {
        const LobbyCheck check = pendingLobbyPopupChecks->First();
        if (CanItWait(check) && MayRun(check) && lobby.LetPlayerLookAround(Limits().SecondsToLookAround)) return true;
        checking = check;
        hasEndedInsideCheck = false;
        const bool isShown = MayRun(check) && LobbyPopupCheck::Run(check, lobby);
        checking.reset();
        if (isShown && !hasEndedInsideCheck) {
            // Unfinished purchases count as one, so that the limit holds none of them back.
            if (check != LobbyCheck::PendingStorePurchase || check != shownBefore) ++pendingCurrentLobbyPopupInterrupts;
            CountOnVisit(check, 1);
            showing = check;
            return true;
        }
        Remove(check);
    }
    Drop();
    return false;
}

void LobbyPopupQueue::Remove(LobbyCheck check) {
    if (pendingLobbyPopupChecks) pendingLobbyPopupChecks->Remove(check);
}

void LobbyPopupQueue::GiveUpCurrent() {
    if (!showing) return;
    CountOnVisit(*showing, -1);
    Remove(*std::exchange(showing, {}));
    --pendingCurrentLobbyPopupInterrupts;
}

void LobbyPopupQueue::PutFirst(LobbyCheck check) {
    if (!pendingLobbyPopupChecks) pendingLobbyPopupChecks.emplace();
    pendingLobbyPopupChecks->Insert(0, check);
}

}
