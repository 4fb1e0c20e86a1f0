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

// What may be due in the lobby. The table in LobbyPopupQueue.cpp has the order.
ENUM(LobbyCheck, TCAgreement, InvalidSystemArchitecture, UnseenCoins, PendingStorePurchase, ServiceMessage, ClaimDailyLoginBonus,
     PendingDeepLinks, PendingBlackjackGame, LastBattle, UnfinishedGame, AutoOpenInvitational, WonTournament, PendingScratcher,
     HolidayCalendarRewards, FPBPopupStatus, ChainSales, SpecialOffers, StoreAfterDailyRewards, WhatsNew, EmailSubscription, RateUs,
     FacebookIncentive, FBFollowPopupDefault, PushNotificationStatus)

// Shows what is due for one row of the table, as a static object in its feature's file. True means that something is showing, whose end
// continues the queue. A row may have several; one that has none is never due.
class LobbyPopupCheck : public Enlisted<LobbyPopupCheck> {
public:
    using Test = bool (*)(PlayerHomeView& lobby);

    LobbyPopupCheck(LobbyCheck reason, Test test) : reason(reason), test(test) {}

    // A check that throws is logged and has shown nothing.
    static bool Run(LobbyCheck reason, PlayerHomeView& lobby);

private:
    LobbyCheck reason;
    Test test;
};

// Decides what comes next in the lobby, by one rule: the first row of the table that is due shows. The rule is asked whenever something
// has closed, and once the player is free after something has come. What he can do without comes only as he enters, after a look at his
// games. What sells or asks something of him also waits for its turn, after so many minutes of play. Two turns in a row never sell.
class LobbyPopupQueue : public Object {
public:
    // A preference of scripted runs and tests: no popup waits, and the lobby is complete from the start.
    static constexpr const char* ShowAllKey = "Lobby.ShowAll";

    // Whether the player is to see nothing but his games yet.
    static bool IsForNewcomer();
    // Whether his games come first, as in his first hour.
    static bool IsForPlay();

    explicit LobbyPopupQueue(PlayerHomeView& lobby) : lobby(lobby) {}

    // A visit lasts from one machine to the next.
    void StartLobbyPopupChecks();
    void Leave();

    // The rule. Answers whether something is showing now.
    bool ContinueOrStartDefaultLobbyPopupChecks();
    // Shows only this row, if it is due. This serves what follows from the player's own doing.
    bool Show(LobbyCheck check);

    // What is showing, or about to, can't be shown after all: its row is out until the next visit, or until something new has come for it.
    void SkipCurrent();
    // The store has closed what was showing before he was done, so it shows again later.
    void PutOffCurrent();
    void MakeDue(LobbyCheck check) { out.erase(check); }

    // Whether the queue is just looking for something that the player can do without.
    bool IsAskingForWhatCanWait() const;

protected:
    void OnCreated() override;

private:
    bool HasTurn(LobbyCheck check) const;
    bool IsTurnToAsk() const;
    void OnAsked(bool sells);

    PlayerHomeView& lobby;
    std::optional<LobbyCheck> current; // what is showing, or is being asked
    bool isAsking = false;
    std::set<LobbyCheck> out; // what doesn't come again on this visit
    std::optional<DateTime> leftAt;
    double minutesAway = 0; // at the last machine
};

}
