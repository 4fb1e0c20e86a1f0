#pragma once
#include "game/features/blackjack/cards/Card.h"

namespace Com::Velquor::Corvane {

class BaseBlackjackPlayer;

namespace BlackjackUtils {

inline constexpr int BestTotal = 21;

// The points of a card, with 11 for an ace.
int CardValue(CardRankEnum rank);
// The total of the cards that are face up. One ace counts 11 if the hand then stays at 21 or below, all others count 1.
int CalculateBlackjackCardsTotal(const List<Ptr<Card>>& cards);

}

// One hand of the player or of the dealer. The backend decides who wins; the totals here only serve the display and the buttons.
class BlackjackHand {
public:
    explicit BlackjackHand(Ref<BaseBlackjackPlayer> player, int handIndex = 0) : Player(std::move(player)), HandIndex(handIndex) {}

    int HandTotal() const { return BlackjackUtils::CalculateBlackjackCardsTotal(Cards); }
    bool IsBusted() const { return HandTotal() > BlackjackUtils::BestTotal; }
    // Whether the hand has 21, with any number of cards.
    bool IsNatural() const { return HandTotal() == BlackjackUtils::BestTotal; }
    bool IsBlackJack() const { return Cards.Count() == 2 && IsNatural(); }
    bool IsInAction() const { return HandState == BlackjackHandStateEnum::InAction; }

    bool CanHit() const { return !CanOnlySplit; }
    bool CanDouble() const { return !CanOnlySplit && Cards.Count() == 2; }
    // Whether the hand can be split: it must have two cards of the same rank. A ten and a king can't be split.
    bool CanSplit() const { return Cards.Count() == 2 && Cards[0]->Rank == Cards[1]->Rank; }

    void AddCard(Ptr<Card> card) { Cards.Add(std::move(card)); }
    // Returns the last card, with which the second hand begins.
    Ptr<Card> Split() { return Cards.TakeLast(); }
    // The cards as a text for analytics, such as "10,7,A".
    std::string CardsAnalyticsStr() const;

    Ref<BaseBlackjackPlayer> Player;
    int HandIndex;
    List<Ptr<Card>> Cards;
    BlackjackHandStateEnum HandState = BlackjackHandStateEnum::None;
    std::int64_t CurrentBet = 0, Win = 0;
    bool CanOnlySplit = false; // a split ace: the player can split it again or stand, but take no card
};

}
