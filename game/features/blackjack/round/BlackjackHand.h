#pragma once
#include "game/features/blackjack/cards/Card.h"

namespace Com::Velquor::Corvane {

class BaseBlackjackPlayer;

namespace BlackjackUtils {

inline constexpr int BestTotal = 21;

// An ace is 11 here.
int CardValue(CardRankEnum rank);
// Counts the cards that are face up. One ace counts 11 when that does not bust the hand, all others 1.
int CalculateBlackjackCardsTotal(const List<Ptr<Card>>& cards);

}

// One hand of a player or the dealer. The backend decides its outcome; these sums only serve the display and the buttons.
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
    // A ten and a king are no pair.
    bool CanSplit() const { return Cards.Count() == 2 && Cards[0]->Rank == Cards[1]->Rank; }

    void AddCard(Ptr<Card> card) { Cards.Add(std::move(card)); }
    // Gives its last card away.
    Ptr<Card> Split() { return Cards.TakeLast(); }
    // "10,7,A"
    std::string CardsAnalyticsStr() const;

    Ref<BaseBlackjackPlayer> Player;
    int HandIndex;
    List<Ptr<Card>> Cards;
    BlackjackHandStateEnum HandState = BlackjackHandStateEnum::None;
    std::int64_t CurrentBet = 0, Win = 0;
    bool CanOnlySplit = false; // or stand: a split ace
};

}
