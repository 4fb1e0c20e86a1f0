#include "game/lobby/popups/LobbyPopupQueue.h"

#include "engine/platform/Preferences.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/gateway/BaseGateway.h"
#include "game/data/player/FeatureState.h"
#include "game/features/rateus/RateUsContract.h"
#include "game/features/store/StoreContract.h"
#include "game/lobby/popups/LobbyPopupsRecords.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"

namespace Com::Velquor::Corvane {

namespace {

// Popups that are `Needed` come as soon as they are due. For the others, the lobby waits for a good moment.
enum Kind { Needed, Gift, Question, Sale };

struct Row {
    LobbyCheck check;
    Kind kind;
};

constexpr Row Rows[] = {
    {LobbyCheck::TCAgreement, Needed},               // the terms of use
    {LobbyCheck::InvalidSystemArchitecture, Needed}, // this device will no longer be supported
    {LobbyCheck::UnseenCoins, Needed},               // coins that came while he was away
    {LobbyCheck::PendingStorePurchase, Needed},      // a purchase whose goods he hasn't received yet
    {LobbyCheck::ServiceMessage, Needed},            // a message from the makers of the game
    {LobbyCheck::ClaimDailyLoginBonus, Needed},      // a reward for coming back today
    {LobbyCheck::PendingDeepLinks, Needed},          // the screen to which a link from outside leads
    {LobbyCheck::PendingBlackjackGame, Needed},      // an open hand of blackjack
    {LobbyCheck::LastBattle, Needed},                // an open battle, or its result
    {LobbyCheck::UnfinishedGame, Needed},            // free spins or the like that he has left unfinished
    {LobbyCheck::AutoOpenInvitational, Needed},      // an invitational tournament to which a link invites him
    {LobbyCheck::WonTournament, Needed},             // a tournament's prize
    {LobbyCheck::PendingScratcher, Needed},          // an open scratch card
    {LobbyCheck::HolidayCalendarRewards, Gift},      // today's gift in the holiday calendar
    {LobbyCheck::FPBPopupStatus, Sale},              // the first purchase bonus
    {LobbyCheck::ChainSales, Sale},                  // offers of which each opens the next
    {LobbyCheck::SpecialOffers, Sale},               // the offers of the day
    {LobbyCheck::StoreAfterDailyRewards, Sale},      // the store, once he has closed the daily rewards
    {LobbyCheck::WhatsNew, Question},                // what is new in the game
    {LobbyCheck::EmailSubscription, Gift},           // coins for his e-mail address
    {LobbyCheck::RateUs, Question},                  // whether he likes the game
    {LobbyCheck::FacebookIncentive, Question},       // coins for linking his account
    {LobbyCheck::FBFollowPopupDefault, Question},    // whether he follows the fan page
    {LobbyCheck::PushNotificationStatus, Question},  // whether he wants notifications
};

Kind KindOf(LobbyCheck check) { return std::ranges::find(Rows, check, &Row::check)->kind; }

using LobbyPopupsState = FeatureStateOf<LobbyPopupsSlice>;
STATE_CONTROLLER(LobbyPopupsState)

LobbyPopupsSlice Limits() {
    const bool showsAll = Preferences::GetBool(LobbyPopupQueue::ShowAllKey).value_or(false);
    return showsAll ? LobbyPopupsSlice() : GameEngine::GetStateController<LobbyPopupsState>()->Records();
}

// Stored on the device: how many minutes the player must still play before the lobby may offer or ask him something again, and whether the
// last such popup was an offer.
constexpr const char *MinutesKey = "Lobby.MinutesToRequest", *HasSoldKey = "Lobby.HasSold";
// How many minutes a player must have been at a machine. After a shorter visit he is probably still choosing one, so the lobby doesn't sell
// or ask anything.
constexpr double ShortestStay = 1;

}

// Runs the features' checks for `reason`, and returns whether one of them opens a popup. None does after a call to the backend has failed
// for good: then an error popup covers everything until the game restarts.
bool LobbyPopupCheck::Run(LobbyCheck reason, PlayerHomeView& lobby) {
    if (const auto gateway = Cast<BaseGateway>(GameEngine::Gateway()); gateway && gateway->IsSuspended()) return false;
    try {
        return All().Any([&](const LobbyPopupCheck* check) { return check->reason == reason && check->test(lobby); });
    } catch (const std::exception& exception) {
        GameEngine::LogError("Exception In Lobby Popup Checks {0}\n{1}", exception.what(), MiscUtils::GetStackTrace());
        lobby.PopupQueue().SkipCurrent();
        return false;
    }
}

bool LobbyPopupQueue::IsForNewcomer() { return Limits().IsNewcomer; }
bool LobbyPopupQueue::IsForPlay() { return IsForNewcomer() || Limits().IsForPlay; }

void LobbyPopupQueue::OnCreated() {
    GameEngine::AddEventListener(StoreEvents::OnPurchaseSuccess, {this, [this] { OnAsked(true); }});
    GameEngine::AddEventListener(RateUsEvents::OnDisplayed, {this, [this] { OnAsked(false); }});
}

void LobbyPopupQueue::StartLobbyPopupChecks() {
    notDue = {LobbyCheck::StoreAfterDailyRewards}; // MakeDue is called for it when the player has closed the daily rewards
    minutesAway = leftAt ? std::max(0.0, (DateTime::UtcNow() - *std::exchange(leftAt, {})).TotalMinutes()) : 0;
    const auto device = GameEngine::LocalPlayerDataManager();
    const double minutes = device->HasEntry(MinutesKey) ? device->GetFloat(MinutesKey) : Limits().MinutesOfPlayPerRequest;
    device->SetFloat(MinutesKey, float(minutes - minutesAway));
}

void LobbyPopupQueue::Leave() {
    // After a sale, the lobby sells nothing until it has asked the player something. If it was time for a question in this visit, but there
    // was none, the next visit may begin with a sale. Otherwise the lobby would never sell again once it has no questions left.
    if (IsTurnToAsk()) GameEngine::LocalPlayerDataManager()->SetBool(HasSoldKey, false);
    leftAt = DateTime::UtcNow();
}

bool LobbyPopupQueue::ContinueOrStartDefaultLobbyPopupChecks() {
    if (isAsking) { // called by a check that can't show its popup: the loop below, which runs the checks, tries the next
        SkipCurrent();
        return true;
    }
    current.reset();
    for (const auto& [check, kind] : Rows) {
        if (lobby.IsSuspended()) return false;
        if (notDue.contains(check) || !HasTurn(check)) continue;
        if (kind != Needed && lobby.HasToggleMainContentAction()) return false; // a window that the player has chosen comes first
        if (kind != Needed && lobby.ShowGamesFirst(Limits().SecondsToLookAround)) return true;
        if (Show(check)) return true;
    }
    // Nothing more is due. From now on the player is left in peace: until his next visit to the lobby, only popups that are `Needed` come.
    for (const auto& [check, kind] : Rows)
        if (kind != Needed) notDue.insert(check);
    return false;
}

bool LobbyPopupQueue::Show(LobbyCheck check) {
    current = check;
    isAsking = true;
    const bool isShown = LobbyPopupCheck::Run(check, lobby);
    isAsking = false;
    if (!isShown) current.reset();
    if (!current) return false;
    const Kind kind = KindOf(check);
    if (kind != Needed) notDue.insert(check);
    if (kind == Question || kind == Sale) OnAsked(kind == Sale);
    return true;
}

void LobbyPopupQueue::SkipCurrent() {
    if (current) notDue.insert(*std::exchange(current, {}));
}

void LobbyPopupQueue::PutOffCurrent() {
    if (current) notDue.erase(*current);
}

bool LobbyPopupQueue::IsAskingForWhatCanWait() const { return isAsking && current && KindOf(*current) != Needed; }

bool LobbyPopupQueue::HasTurn(LobbyCheck check) const {
    const Kind kind = KindOf(check);
    if (kind == Needed) return true;
    if (kind == Gift) return !IsForNewcomer();
    return IsTurnToAsk() && !(kind == Sale && GameEngine::LocalPlayerDataManager()->GetBool(HasSoldKey));
}

// Whether the lobby may sell or ask something now. The player must have just been at a machine, and must have played for some minutes since
// the lobby last did so. In his first hour it never may.
bool LobbyPopupQueue::IsTurnToAsk() const {
    if (Limits().MinutesOfPlayPerRequest <= 0) return true;
    return !IsForPlay() && minutesAway >= ShortestStay && GameEngine::LocalPlayerDataManager()->GetFloat(MinutesKey) <= 0;
}

// Notes that the player was asked or offered something: popups that do so wait until he has played for some more minutes. Also called if he
// buys something, or is asked to rate the game.
void LobbyPopupQueue::OnAsked(bool sells) {
    const double minutes = Limits().MinutesOfPlayPerRequest;
    const auto device = GameEngine::LocalPlayerDataManager();
    device->SetFloat(MinutesKey, float(minutes));
    device->SetBool(HasSoldKey, sells && minutes > 0);
    if (leftAt) leftAt = DateTime::UtcNow();
}

}
