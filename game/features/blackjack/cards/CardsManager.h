#pragma once
#include "framework/core/services/IGameService.h"
#include "game/features/blackjack/cards/Card.h"

namespace Com::Velquor::Corvane {

// Owns the pool of card views. It exists while a card game is loaded.
class CardsManager : public Object, public virtual IGameService {
public:
    void Destroy() override;

protected:
    void OnCreated() override;

private:
    Ref<PlayingCardView> CardViewFactory();
};

}
