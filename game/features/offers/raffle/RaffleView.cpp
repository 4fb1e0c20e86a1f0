#include "game/features/offers/raffle/RaffleView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/offers/raffle/RaffleManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(RaffleView)
COMPONENT(RaffleInfoView)

void RaffleView::Populate(Ptr<StoreOfferVO> shown) {
    offer = std::move(shown);
    shownAmount = -1;
    infoButton->SetOnClick({this, &RaffleView::OnInfoButtonClick});
    OnUpdate();
}

void RaffleView::OnUpdate() {
    if (!offer || shownAmount == offer->RafflePrizeAmount) return;
    const std::int64_t amount = std::min(RaffleManager::DisplayRaffleAmount(*offer), offer->RafflePrizeAmount);
    if (std::exchange(shownAmount, amount) != amount) raffleTicker->SetText(FormatCount(amount));
}

void RaffleView::OnInfoButtonClick() {
    AudioUtils::PlayButtonSound();
    GameEngine::AddEventListener(RaffleEvent::OnGetOwnedTicketsUpdated, {this, &RaffleView::OnTicketsUpdated});
    GameEngine::GetService<RaffleManager>()->GetOwnedRaffleTickets(*offer);
}

void RaffleView::OnTicketsUpdated() {
    GameEngine::RemoveEventListener(RaffleEvent::OnGetOwnedTicketsUpdated, {this, &RaffleView::OnTicketsUpdated});
    GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<RaffleInfoView>("RaffleInfoView")->Populate(*offer);
}

void RaffleInfoView::Populate(const StoreOfferVO& offer) {
    totalTicketsAmount->SetText(FormatCount(GameEngine::GetService<RaffleManager>()->TicketsForRaffle(offer)));
    drawDateText->SetText(RaffleManager::GetEndDateForRaffle(offer).ToShortDateString());
}

}
