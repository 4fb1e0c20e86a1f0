#pragma once
#include "engine/core/Object.h"
#include "game/features/blackjack/BlackjackRecords.h"

namespace Com::Velquor::Corvane {

class PlayingCardView;

class Card : public Object {
public:
    Card(CardSuitEnum suit, CardRankEnum rank) : Suit(suit), Rank(rank) {}
    explicit Card(const BlackjackCardSTO& record) : Suit(record.SuitEnum()), Rank(record.RankEnum()), CardState(record.StateEnum()) {}

    bool IsFaceUp() const { return CardState == CardStateEnum::FaceUp; }
    Ref<PlayingCardView> GetCardView();
    void UpdateCardRankAndSuit(CardSuitEnum suit, CardRankEnum rank);
    // Notes that the card is face up. Its view turns later, in `BlackjackHandView::FlipSecondCard`.
    void FaceUp() { CardState = CardStateEnum::FaceUp; }
    void FaceDown();
    // Returns the view to the pool.
    void Destroy();

    CardSuitEnum Suit;
    CardRankEnum Rank;
    CardStateEnum CardState = CardStateEnum::FaceDown;
    bool IsSecondDealerCard = false; // the dealer's hidden card, which isn't turned when it lands

private:
    // The view that shows this card. Null if there is none, or if it has gone back to the pool, where another card may have taken it.
    Ref<PlayingCardView> LinkedView() const;

    Ref<PlayingCardView> view;
};

}
