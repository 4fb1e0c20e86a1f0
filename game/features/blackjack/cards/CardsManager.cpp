#include "game/features/blackjack/cards/CardsManager.h"

#include "framework/core/GameEngine.h"
#include "framework/core/extensions/ListExtensions.h"
#include "framework/core/pooling/IObjectPoolManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/features/blackjack/cards/CardsUtils.h"
#include "game/features/blackjack/cards/PlayingCardView.h"

namespace Com::Velquor::Corvane {

constexpr int CardViewsAtFirst = 20, MostIdleCardViews = 50;

CardsSet::CardsSet(CardDeckTypeEnum deckType, int numberOfDecks) : DeckType(deckType), NumberOfDecks(numberOfDecks) {
    for (int deck = 0; deck < numberOfDecks; ++deck) CreateDeck();
}

void CardsSet::CreateDeck() {
    DeckSuits = CardsEnumsUtils::GetDeckSuits(DeckType);
    DeckRanks = CardsEnumsUtils::GetDeckRanks(DeckType);
    for (const CardSuitEnum suit : DeckSuits)
        for (const CardRankEnum rank : DeckRanks) undealtCards.Add(Create<Card>(suit, rank));
}

void CardsSet::Shuffle(int numOfTimes) {
    for (int pass = 0; pass < numOfTimes; ++pass) ListExtensions::Shuffle(undealtCards);
}

Ptr<Card> CardsSet::DealCard(CardStateEnum faceState) {
    if (IsOutOfCards()) return nullptr;
    const Ptr<Card> card = undealtCards.TakeAt(0);
    if (faceState == CardStateEnum::FaceUp) card->FaceUp();
    if (faceState == CardStateEnum::FaceDown) card->FaceDown();
    return dealtCards.Add(card);
}

void CardsSet::ResetDeck(int numberOfShuffles, const List<Ptr<Card>>& exclude) {
    for (const Ptr<Card>& card : std::exchange(dealtCards, {})) {
        if (exclude.Contains(card)) dealtCards.Add(card);
        else undealtCards.Insert(0, card);
    }
    Shuffle(numberOfShuffles);
}

void CardsSet::Destroy() {
    for (const Ptr<Card>& card : std::exchange(undealtCards, {})) card->Destroy();
    for (const Ptr<Card>& card : std::exchange(dealtCards, {})) card->Destroy();
}

void CardsManager::OnCreated() {
    GameEngine::ObjectPoolManager()->CreatePool<PlayingCardView>({this, &CardsManager::CardViewFactory}, CardViewsAtFirst,
                                                                 MostIdleCardViews);
}

Ref<PlayingCardView> CardsManager::CardViewFactory() {
    return GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<PlayingCardView>(CardsUtils::PlayerCardViewAssetId);
}

Ptr<CardsSet> CardsManager::GetNewCardsSet(CardDeckTypeEnum deckType, int numberOfDecks) {
    return sets.Add(Create<CardsSet>(deckType, numberOfDecks));
}

void CardsManager::Destroy() {
    for (const Ptr<CardsSet>& set : std::exchange(sets, {})) set->Destroy();
    if (auto* pools = GameEngine::FindService<IObjectPoolManager>()) pools->DestroyPool<PlayingCardView>();
}

}
