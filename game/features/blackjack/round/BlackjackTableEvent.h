#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/features/blackjack/round/BlackjackPlayer.h"

namespace Com::Velquor::Corvane {

// Sent by the controller to the views. The events of one reply are all sent at once, before its first card is shown.
class BlackjackTableEvent : public BaseGameEvent {
public:
    static constexpr const char* OnGameStart = "BlackjackTableEvent.OnGameStart";
    static constexpr const char* OnPlayerEnteredNewDeal = "BlackjackTableEvent.OnPlayerEnteredNewDeal";
    static constexpr const char* OnRoundCleared = "BlackjackTableEvent.OnRoundCleared";
    static constexpr const char* OnCardDealt = "BlackjackTableEvent.OnCardDealt";
    static constexpr const char* OnRoundStarted = "BlackjackTableEvent.OnRoundStarted";
    static constexpr const char* OnHandTurn = "BlackjackTableEvent.OnHandTurn";
    static constexpr const char* OnHandSplit = "BlackjackTableEvent.OnHandSplit";
    static constexpr const char* OnHandDouble = "BlackjackTableEvent.OnHandDouble";
    static constexpr const char* OnDealerSecondCardFlipped = "BlackjackTableEvent.OnDealerSecondCardFlipped";
    static constexpr const char* OnRoundResolved = "BlackjackTableEvent.OnRoundResolved";

    explicit BlackjackTableEvent(std::string_view eventType, Ptr<BlackjackPlayer> player = {}, Ptr<BlackjackHand> hand = {},
                                 Ptr<Corvane::Card> card = {})
        : BaseGameEvent(eventType), Player(std::move(player)), Hand(std::move(hand)), Card(std::move(card)) {}
    BlackjackTableEvent(std::string_view eventType, bool isFreshDeck) : BaseGameEvent(eventType), IsFreshDeck(isFreshDeck) {}

    Ptr<BlackjackPlayer> Player; // null for the dealer, and for events of the whole table
    Ptr<BlackjackHand> Hand;
    Ptr<Corvane::Card> Card;
    bool IsFreshDeck = false;
};

// The player's requests to the controller.
class BlackjackPlayerEvent : public BaseGameEvent {
public:
    static constexpr const char* OnPlayerDealRequest = "BlackjackPlayerEvent.OnPlayerDealRequest";
    static constexpr const char* OnHitRequest = "BlackjackPlayerEvent.OnHitRequest";
    static constexpr const char* OnStandRequest = "BlackjackPlayerEvent.OnStandRequest";
    static constexpr const char* OnSplitRequest = "BlackjackPlayerEvent.OnSplitRequest";
    static constexpr const char* OnDoubleRequest = "BlackjackPlayerEvent.OnDoubleRequest";
    // `BlackjackTableView` listens to these two events, but nothing sends them yet, as the player sits alone at the table.
    static constexpr const char* OnNewPlayerJoined = "BlackjackTableEvent.OnNewPlayerJoined";
    static constexpr const char* OnPlayerLeftTable = "BlackjackTableEvent.OnPlayerLeftTable";

    BlackjackPlayerEvent(std::string_view eventType, Ptr<BlackjackPlayer> player, std::int64_t amount = 0, int multiplierIndex = 0)
        : BaseGameEvent(eventType), Player(std::move(player)), Amount(amount), PlayerBetMultiplierIndex(multiplierIndex) {}

    Ptr<BlackjackPlayer> Player;
    std::int64_t Amount;
    int PlayerBetMultiplierIndex;
};

}
