#include "game/features/blackjack/cards/CardsManager.h"

#include "framework/core/GameEngine.h"
#include "framework/core/pooling/IObjectPoolManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/features/blackjack/cards/CardsUtils.h"
#include "game/features/blackjack/cards/PlayingCardView.h"

namespace Com::Velquor::Corvane {

constexpr int CardViewsAtFirst = 20, MostIdleCardViews = 50;

void CardsManager::OnCreated() {
    GameEngine::ObjectPoolManager()->CreatePool<PlayingCardView>({this, &CardsManager::CardViewFactory}, CardViewsAtFirst,
                                                                 MostIdleCardViews);
}

Ref<PlayingCardView> CardsManager::CardViewFactory() {
    return GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<PlayingCardView>(CardsUtils::PlayerCardViewAssetId);
}

void CardsManager::Destroy() {
    if (auto* pools = GameEngine::FindService<IObjectPoolManager>()) pools->DestroyPool<PlayingCardView>();
}

}
