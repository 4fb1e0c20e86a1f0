#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enlisted.h"
#include "engine/core/Enum.h"
#include "engine/core/values/DateTime.h"
#include "game/Corvane.h"

#include <optional>
#include <set>

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The things that may open a popup in the lobby. Their order is in the table `Rows` in LobbyPopupQueue.cpp.
ENUM(LobbyCheck, TCAgreement, InvalidSystemArchitecture, UnseenCoins, PendingStorePurchase, ServiceMessage, ClaimDailyLoginBonus,
     PendingDeepLinks, PendingBlackjackGame, LastBattle, UnfinishedGame, AutoOpenInvitational, WonTournament, PendingScratcher,
     HolidayCalendarRewards, FPBPopupStatus, ChainSales, SpecialOffers, StoreAfterDailyRewards, WhatsNew, EmailSubscription, RateUs,
     FacebookIncentive, FBFollowPopupDefault, PushNotificationStatus)

// Lets the lobby show a feature's popup. It is a static object in the feature's own file. `test` shows the popup if it is due, and returns
// whether it did. When the popup closes, the queue of popups goes on. Several checks may have the same `reason`.
class LobbyPopupCheck : public Enlisted<LobbyPopupCheck> {
public:
    using Test = bool (*)(PlayerHomeView& lobby);

    LobbyPopupCheck(LobbyCheck reason, Test test) : reason(reason), test(test) {}

    // Runs the checks with that reason until one shows its popup. Returns whether one did. If a check throws, logs an error and returns
    // false.
    static bool Run(LobbyCheck reason, PlayerHomeView& lobby);

private:
    LobbyCheck reason;
    Test test;
};

// Decides which popup the lobby shows next: the first row of the table `Rows` that is due. It is asked again whenever something has closed,
// and when something new has come and the player is free. Gifts, questions and sales only come as he enters the lobby, after a moment with
// his games. Questions and sales also need some minutes of play before, and a sale never follows another. What he opens himself doesn't
// pass through it.
class LobbyPopupQueue : public Object {
public:
    // A preference for scripted sessions and tests. If it is set, no popup is held back, and the lobby is complete from the start.
    static constexpr const char* ShowAllKey = "Lobby.ShowAll";

    // Whether the player is new, and sees nothing but the games.
    static bool IsForNewcomer();
    // Whether the player is in his first hour, in which nothing is sold to him or asked of him.
    static bool IsForPlay();

    explicit LobbyPopupQueue(PlayerHomeView& lobby) : lobby(lobby) {}

    // Call these when the player enters and leaves the lobby.
    void StartLobbyPopupChecks();
    void Leave();

    // Shows the next popup that is due. Returns whether one is open now.
    bool ContinueOrStartDefaultLobbyPopupChecks();
    // Shows the popup for `check` if it is due, and no other. For example, a player who looks for a new battle first gets the result of his
    // last one.
    bool Show(LobbyCheck check);

    // Call this if the popup that is due can't be shown. It isn't tried again on this visit, unless MakeDue is called for it.
    void SkipCurrent();
    // Call this if the store has closed the present popup before the player was done with it, so that it is shown again later.
    void PutOffCurrent();
    void MakeDue(LobbyCheck check) { notDue.erase(check); }

    // Whether the queue is just opening a popup that could also wait for another visit.
    bool IsAskingForWhatCanWait() const;

protected:
    void OnCreated() override;

private:
    bool HasTurn(LobbyCheck check) const;
    bool IsTurnToAsk() const;
    void OnAsked(bool sells);

    PlayerHomeView& lobby;
    std::optional<LobbyCheck> current; // the check whose popup is open, or that is just running
    bool isAsking = false;
    std::set<LobbyCheck> notDue; // checks that aren't run again on this visit
    std::optional<DateTime> leftAt;
    double minutesAway = 0; // how many minutes the player was at the last machine
};

}
