#pragma once
#include "engine/core/values/Random.h"
#include "game/features/blackjack/BlackjackRecords.h"

// The rules of the house's blackjack, which know no player and no money but the stakes. Six decks, shuffled when a quarter is left. The
// dealer peeks, and stands on every 17. Any two cards may be doubled and a pair of one rank split, up to four hands; a split ace gets one
// card. Any 21 of two cards is a blackjack and pays 6 to 5, also after a split, as the client shows it. With 3 to 2 the house would lose,
// as the bets earn levels too.
namespace Com::Velquor::Server::Blackjack {

using Action = Corvane::BlackjackAction;
using HandState = Corvane::BlackjackHandStateEnum;

// A card is its place in a new deck, so that a shoe is a short document.
constexpr int CardOf(Corvane::CardRankEnum rank, Corvane::CardSuitEnum suit) { return (int(suit) - 1) * 13 + int(rank) - 2; }
constexpr Corvane::CardRankEnum RankOf(int card) { return Corvane::CardRankEnum(card % 13 + 2); }
constexpr Corvane::CardSuitEnum SuitOf(int card) { return Corvane::CardSuitEnum(card / 13 + 1); }
// An ace is 1 here.
constexpr int PointsOf(int card) { return RankOf(card) == Corvane::CardRankEnum::Ace ? 1 : std::min(int(RankOf(card)), 10); }

struct Hand {
    int Total() const { return HardTotal() + (IsSoft() ? 10 : 0); }
    // An ace counts 11.
    bool IsSoft() const;
    bool IsBlackjack() const { return cards.Count() == 2 && Total() == 21; }
    bool IsPair() const { return cards.Count() == 2 && RankOf(cards[0]) == RankOf(cards[1]); }

    List<int> cards;
    std::int64_t bet = 0, win = 0;
    HandState state = HandState::WaitingTurn;
    bool isSplitAce = false;

private:
    int HardTotal() const;

    FIELDS(Hand, void, cards, bet, win, state, isSplitAce)
};

// One player against the dealer. A hand that leaves no choice stands by itself, and after the last the dealer plays and pays.
struct Table {
    // True when it took a fresh shoe.
    bool Deal(std::int64_t bet, Random& random);
    bool IsInPlay() const { return hands.HasIndex(active); }
    bool Allows(Action action) const;
    // What the action adds to the stakes.
    std::int64_t CostOf(Action action) const { return action == Action::Split || action == Action::Double ? hands[active].bet : 0; }
    // The action must be allowed.
    void Play(Action action);
    // With the stakes of the hands that have not lost; nothing while the round is in play.
    std::int64_t Won() const;
    // What a tournament counts: a push pays the stake back, but wins nothing.
    std::int64_t Score() const;
    void Forfeit() { hands.Clear(); }

    List<Hand> hands;
    int active = 0;
    Hand dealer;
    List<int> shoe;    // dealt from its end
    List<int> stacked; // dealt from its start, before the shoe

private:
    int Draw() { return stacked.IsEmpty() ? shoe.TakeLast() : stacked.TakeAt(0); }
    bool CanSplit(const Hand& hand) const;
    void Advance();
    void Settle();

    FIELDS(Table, void, hands, active, dealer, shoe, stacked)
};

}
