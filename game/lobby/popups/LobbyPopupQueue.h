#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enum.h"
#include "engine/core/values/DateTime.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The reasons to interrupt the player in the lobby. LobbyPopupQueue.cpp has their order.
ENUM(LobbyCheck, TCAgreement, InvalidSystemArchitecture, UnseenCoins, PendingStorePurchase, ServiceMessage, ClaimDailyLoginBonus,
     PendingDeepLinks, HolidayCalendarRewards, PendingBlackjackGame, LastBattle, UnfinishedGame, FPBPopupStatus, ChainSales, SpecialOffers,
     WhatsNew, AutoOpenInvitational, EmailSubscription, RateUs, FacebookIncentive, PendingScratcher, FBFollowPopupDefault,
     FBFollowPopupAfterIncentive, PushNotificationStatus)

ENUM(PopupCheckCategoryEnum, None, TermsOfService, System, DailyRewards, SeasonalRetention, Resume, Sales, Promotion, Retention, Low)

// Looks for one reason, as a static object in its feature's file. True means that something is showing whose end will continue the
// queue. A reason may have several; one that has none never interrupts.
class LobbyPopupCheck {
public:
    using Test = bool (*)(PlayerHomeView& lobby);

    LobbyPopupCheck(LobbyCheck reason, Test test);
    LobbyPopupCheck(const LobbyPopupCheck&) = delete;
    ~LobbyPopupCheck();

    // A check that throws is logged and has shown nothing.
    static bool Run(LobbyCheck reason, PlayerHomeView& lobby);

private:
    LobbyCheck reason;
    Test test;
};

// Shows the lobby's popups one at a time, the most important first. A check that has shown something stays at the head and is asked
// again, so it can show its next item. The backend says how many may come on one visit, from one machine to the next: what the player
// can do without then waits for another. What sells or asks something of him has a turn after so many minutes of play, as he returns
// from a machine. Never do two turns in a row sell: the second is for what else waits, or passes. A purchase counts as a turn that sold,
// and a request for a rating as one that asked, wherever they come.
class LobbyPopupQueue : public Object {
public:
    // The default checks run when a window closes and no queue is under way.
    enum Occasion { Default = 1, FirstLoad = 2, Return = 4 };

    // A preference of scripted runs and tests: no popup waits, and the lobby is complete from the start.
    static constexpr const char* ShowAllKey = "Lobby.ShowAll";

    static List<LobbyCheck> ChecksFor(Occasion occasion);
    // Whether the player is to see nothing but his games yet.
    static bool IsForNewcomer();
    // Whether his games come first, as in his first hour.
    static bool IsForPlay();

    explicit LobbyPopupQueue(PlayerHomeView& lobby) : lobby(lobby) {}

    // Begins a visit. Both answer whether a popup is showing now.
    bool StartLobbyPopupChecks(List<LobbyCheck> checks, int interruptsAllowed);
    bool ContinueOrStartDefaultLobbyPopupChecks();

    // Ends it: the player goes to a machine.
    void Leave();

    // Whether it waits for the end of what it has shown.
    bool IsHeld() const { return bool(showing); }
    // Whether it is just looking for something that the player can do without.
    bool IsAskingForWhatCanWait() const;
    // For what comes by itself without being in the queue: whether it has shown something, and whether a window that sells may open now.
    bool ShowUnasked(LobbyCheck check);
    bool TakeTurnToSell();

    void Drop() { pendingLobbyPopupChecks.reset(); }
    void Remove(LobbyCheck check);
    // For a popup that could not be shown after all: its check is not asked again, and it does not count.
    void GiveUpCurrent();
    // Without a queue, a new one goes on counting where the last one stopped.
    void PutFirst(LobbyCheck check);

protected:
    void OnCreated() override;

private:
    bool Begin(List<LobbyCheck> checks, int interruptsAllowed);
    bool MayRun(LobbyCheck check) const;
    bool IsTurnToAsk() const;
    void CountOnVisit(LobbyCheck check, int change);
    void CountRequest(bool sells, int change);
    void CountElsewhere(bool sells);

    PlayerHomeView& lobby;
    std::optional<List<LobbyCheck>> pendingLobbyPopupChecks;
    std::optional<LobbyCheck> showing, checking;
    int pendingCurrentLobbyPopupInterrupts = 0, pendingMaxLobbyPopupInterrupts = 0;
    std::optional<DateTime> leftAt;
    double minutesAway = 0, minutesPlayed = 0; // at the last machine, and in all since the last request
    int shownOnVisit = 0, requestsOnVisit = 0;
    bool hasSold = false, hasEndedInsideCheck = false;
};

}
