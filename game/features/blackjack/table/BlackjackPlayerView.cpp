#include "game/features/blackjack/table/BlackjackPlayerView.h"

#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/blackjack/round/BlackjackSinglePlayerController.h"
#include "game/features/blackjack/table/BlackjackHandView.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BlackjackPlayerView)
COMPONENT(TablePlayerContainerView)

void BlackjackPlayerView::SetBetIcon(const Ref<Image>& icon) {
    ImageExtension::LoadSprite(icon, GameEngine::GetVO<EconomyItemVO>(BlackjackSinglePlayerController::CurrencyId())->SpriteId);
}

void BlackjackPlayerView::Populate(Ptr<BlackjackPlayer> seated, int seatIndex) {
    player = std::move(seated);
    locationIndex = seatIndex;
    playerNameText->SetText(CorvaneEngine::Callsign());
    SetBetIcon(betCurrencyIcon);
    playerProfileImage->Populate(CorvaneEngine::PlayerStats()->ProfileImageUrl());
    ClearTotalBet();
    GameEngine::AddEventListener(BlackjackTableEvent::OnRoundStarted, {this, &BlackjackPlayerView::RefreshTotalBet});
    GameEngine::AddEventListener(BlackjackTableEvent::OnRoundCleared, {this, &BlackjackPlayerView::ClearTotalBet});
}

void BlackjackPlayerView::SetTotalBetText(std::int64_t amount) {
    totalBet->SetActive(amount > 0);
    totalBetText->SetText(amount < 1 ? "" : FormatCount(amount));
}

void TablePlayerContainerView::SpawnPlayerInfo(const BlackjackPlayerView& playerView) {
    playerView.OwnerSceneObject().SetParentAndResetTransform(playerInfoParent);
    playerView.OwnerSceneObject().SetOffsets({}, {});
}

void TablePlayerContainerView::SpawnHand(const BlackjackHandView& handView) {
    const bool hasRoom = primaryHandsParent->GetAllInChildren<BlackjackHandView>().Count() < maxHandsPerParent;
    handView.OwnerSceneObject().SetParentAndResetTransform(hasRoom ? primaryHandsParent : secondaryHandsParent);
    handView.OwnerSceneObject().SetAsFirstSibling();
}

void TablePlayerContainerView::RemoveAllHands() {
    primaryHandsParent->RemoveAllChildren();
    secondaryHandsParent->RemoveAllChildren();
}

}
