#pragma once
#include "engine/core/Object.h"
#include "game/features/blackjack/BlackjackRecords.h"

namespace Com::Velquor::Corvane {

class PlayingCardView;

// A playing card. It gets a view from the pool when one is first asked for.
class Card : public Object {
public:
    Card(CardSuitEnum suit, CardRankEnum rank) : Suit(suit), Rank(rank) {}
    explicit Card(const BlackjackCardSTO& record) : Suit(record.SuitEnum()), Rank(record.RankEnum()), CardState(record.StateEnum()) {}

    bool IsFaceUp() const { return CardState == CardStateEnum::FaceUp; }
    Ref<PlayingCardView> GetCardView();
    void UpdateCardRankAndSuit(CardSuitEnum suit, CardRankEnum rank);
    // Leaves the view as it is: the hand's view turns it when its moment has come.
    void FaceUp() { CardState = CardStateEnum::FaceUp; }
    void FaceDown();
    // Gives the view back.
    void Destroy();

    CardSuitEnum Suit;
    CardRankEnum Rank;
    CardStateEnum CardState = CardStateEnum::FaceDown;
    bool IsSecondDealerCard = false; // the hole card, which does not turn by itself when it lands

private:
    // Empty also once the view has gone back to the pool, where it may serve another card.
    Ref<PlayingCardView> LinkedView() const;

    Ref<PlayingCardView> view;
};

}
