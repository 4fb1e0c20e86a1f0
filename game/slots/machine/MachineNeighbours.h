#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

#include <optional>

// What a machine's screen asks of the features around it. Each is a service that exists only while its feature does.
namespace Com::Velquor::Corvane {

// The piggy bank that bets fill.
class IPiggyBankWindow : public virtual IGameService {
public:
    static constexpr const char* OnPiggyBankPurchaseComplete = "PiggyBankEvent.OnPiggyBankPurchaseComplete";

    virtual bool IsFull() const = 0;
    virtual void Open(bool isLowOnCoins) = 0;
};

// Asks a player who has just won big to rate the game.
class IBigWinRateUs : public virtual IGameService {
public:
    // False when this is not the time to ask.
    virtual bool Ask(Delegate<void()> onAnswered) = 0;
};

// The player's standing in the tournaments.
class ITournamentStanding : public virtual IGameService {
public:
    static constexpr const char* OnInvitationalEnded = "InvitationalNotificationView.Ended";
    static constexpr const char* OnInvitationalOutOfChips = "InvitationalNotificationView.NoCoins";

    struct Invitational {
        std::int64_t lowestBet;
        bool hasEnded;
    };

    virtual std::optional<Invitational> RunningInvitational() const = 0;
    virtual void AnnounceRank(std::int64_t rank, const std::string& tier) = 0;
};

}
