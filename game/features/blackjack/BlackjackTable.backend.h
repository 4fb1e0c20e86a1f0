#pragma once
#include "engine/core/values/Random.h"
#include "game/features/blackjack/BlackjackRecords.h"

// The rules of blackjack. The six decks are shuffled when less than a quarter is left. The dealer checks for a blackjack at the start, and
// stands on every 17. The player can double any two cards, and split two cards of the same rank, up to four hands; a split ace gets only
// one card. A blackjack pays 6 to 5, and also counts after a split. If it paid 3 to 2, the player would win in the long run, as his bets
// bring level rewards too.
namespace Com::Velquor::Server::Blackjack {

using Action = Corvane::BlackjackAction;
using HandState = Corvane::BlackjackHandStateEnum;

// A card is stored as its index in an unshuffled deck, which keeps the saved `shoe` short.
constexpr int CardOf(Corvane::CardRankEnum rank, Corvane::CardSuitEnum suit) { return (int(suit) - 1) * 13 + int(rank) - 2; }
constexpr Corvane::CardRankEnum RankOf(int card) { return Corvane::CardRankEnum(card % 13 + 2); }
constexpr Corvane::CardSuitEnum SuitOf(int card) { return Corvane::CardSuitEnum(card / 13 + 1); }
constexpr int PointsOf(int card) { return RankOf(card) == Corvane::CardRankEnum::Ace ? 1 : std::min(int(RankOf(card)), 10); }

struct Hand {
    int Total() const { return HardTotal() + (IsSoft() ? 10 : 0); }
    // Whether an ace counts 11.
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

// One player against the dealer. If the player can do nothing with a hand but stand, his turn with it ends at once. After the last hand,
// the dealer plays and the wins are settled.
struct Table {
    // Begins a round. Returns whether the cards were shuffled for it.
    bool Deal(std::int64_t bet, Random& random);
    bool IsInPlay() const { return hands.HasIndex(active); }
    bool Allows(Action action) const;
    // The additional stake that the action costs.
    std::int64_t CostOf(Action action) const { return action == Action::Split || action == Action::Double ? hands[active].bet : 0; }
    // Carries out the player's action. Call it only if `Allows(action)` is true.
    void Play(Action action);
    // What the player is paid, including the stakes of hands that haven't lost; 0 while the round is running.
    std::int64_t Won() const;
    // The points for a tournament: what the won hands are paid. A tie counts nothing.
    std::int64_t Score() const;
    void Forfeit() { hands.Clear(); }

    List<Hand> hands;
    int active = 0;
    Hand dealer;
    List<int> shoe;    // dealt from its end
    List<int> stacked; // cards that a developer has chosen, dealt before those of `shoe`, the first one first

private:
    int Draw() { return stacked.IsEmpty() ? shoe.TakeLast() : stacked.TakeAt(0); }
    bool CanSplit(const Hand& hand) const;
    void Advance();
    void Settle();

    FIELDS(Table, void, hands, active, dealer, shoe, stacked)
};

}
