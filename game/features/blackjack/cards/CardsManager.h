#pragma once
#include "framework/core/services/IGameService.h"
#include "game/features/blackjack/cards/Card.h"

namespace Com::Velquor::Corvane {

// Decks of cards on the client, for a game that deals by itself. Blackjack does not: its cards come from the backend.
class CardsSet {
public:
    CardsSet(CardDeckTypeEnum deckType, int numberOfDecks);

    // Adds one more, face down and in order, below the others.
    void CreateDeck();
    bool IsOutOfCards() const { return undealtCards.IsEmpty(); }
    void Shuffle(int numOfTimes = 1);
    // Empty when none is left. With `None` the card stays as it lies.
    Ptr<Card> DealCard(CardStateEnum faceState = CardStateEnum::FaceDown);
    // Puts the dealt cards back on top, the last one first, and shuffles.
    void ResetDeck(int numberOfShuffles = 1, const List<Ptr<Card>>& exclude = {});
    void Destroy();

    CardDeckTypeEnum DeckType;
    int NumberOfDecks;
    List<CardSuitEnum> DeckSuits;
    List<CardRankEnum> DeckRanks;

private:
    List<Ptr<Card>> undealtCards, dealtCards; // the first is dealt next; the last was dealt last
};

// Keeps the pool of card views, and its sets of cards, for as long as a card game is loaded.
class CardsManager : public Object, public virtual IGameService {
public:
    Ptr<CardsSet> GetNewCardsSet(CardDeckTypeEnum deckType, int numberOfDecks);
    void Destroy() override;

protected:
    void OnCreated() override;

private:
    Ref<PlayingCardView> CardViewFactory();

    List<Ptr<CardsSet>> sets;
};

}
