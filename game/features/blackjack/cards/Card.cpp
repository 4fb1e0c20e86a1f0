#include "game/features/blackjack/cards/Card.h"

#include "framework/core/GameEngine.h"
#include "framework/core/pooling/IObjectPoolManager.h"
#include "game/features/blackjack/cards/PlayingCardView.h"

namespace Com::Velquor::Corvane {

Ref<PlayingCardView> Card::LinkedView() const { return view && view->OwnerCard().Get() == this ? view : nullptr; }

Ref<PlayingCardView> Card::GetCardView() {
    if (!LinkedView()) {
        view = GameEngine::ObjectPoolManager()->GetInstanceFromPool<PlayingCardView>();
        view->Populate(this);
    }
    return view;
}

void Card::UpdateCardRankAndSuit(CardSuitEnum suit, CardRankEnum rank) {
    Suit = suit;
    Rank = rank;
    if (LinkedView()) view->UpdateCardRankAndSuit();
}

void Card::FaceDown() {
    CardState = CardStateEnum::FaceDown;
    if (LinkedView()) view->UpdateCardFace();
}

void Card::Destroy() {
    if (LinkedView()) GameEngine::ObjectPoolManager()->ReturnInstanceToPool(view);
    view = nullptr;
}

}
