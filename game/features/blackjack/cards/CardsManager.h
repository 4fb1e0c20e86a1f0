#pragma once
#include "framework/core/services/IGameService.h"
#include "game/features/blackjack/cards/Card.h"

namespace Com::Velquor::Corvane {

// Decks of cards for a game that deals on the client. Blackjack doesn't use them: its cards come from the backend.
class CardsSet {
public:
    CardsSet(CardDeckTypeEnum deckType, int numberOfDecks);

    // Adds a deck below the cards that are there, face down and sorted.
    void CreateDeck();
    bool IsOutOfCards() const { return undealtCards.IsEmpty(); }
    void Shuffle(int numOfTimes = 1);
    // The next card; null if none is left. With `None`, the card isn't turned.
    Ptr<Card> DealCard(CardStateEnum faceState = CardStateEnum::FaceDown);
    // Puts the dealt cards back, except those in `exclude`, and shuffles.
    void ResetDeck(int numberOfShuffles = 1, const List<Ptr<Card>>& exclude = {});
    void Destroy();

    CardDeckTypeEnum DeckType;
    int NumberOfDecks;
    List<CardSuitEnum> DeckSuits;
    List<CardRankEnum> DeckRanks;

private:
    List<Ptr<Card>> undealtCards, dealtCards; // the first of `undealtCards` is dealt next
};

// Owns the pool of card views and the sets of cards. It exists while a card game is loaded.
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
