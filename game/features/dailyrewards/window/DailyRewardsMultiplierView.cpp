#include "game/features/dailyrewards/window/DailyRewardsMultiplierView.h"

#include "engine/ui/controls/PointerRelay.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/dailyrewards/DailyRewardsManager.h"
#include "game/features/dailyrewards/window/DailyRewardsView.h"
#include "game/features/store/StoreManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyRewardsMultiplierView)

void DailyRewardsMultiplierView::Populate(Ref<DailyRewardsView> owner, int place, const StoreProductVO& product) {
    index = place;
    multiplier = product.Amount;
    multiplierText->SetText(Format("{0}X", multiplier));
    priceText->SetText(Store().PriceText(product));
    vipText->SetText(FormatCount(product.VIPPoints));
    buyButton->SetOnClick({this, [this, owner] { AudioUtils::PlayButtonSound(), owner->OnMultiplierButtonClick(index); }});
    TellWhyOff(buyButton, {this, [] { GameEngine::Dispatch<DailyRewardsMultiplierEvent>(DailyRewardsMultiplierEvent::OnTooltipRequest); }});
    tooltip->Populate({});
    GameEngine::AddEventListener(DailyRewardsMultiplierEvent::OnUpdatePurchasedMultipliers,
                                 {this, &DailyRewardsMultiplierView::OnUpdatePurchasedMultipliers});
    GameEngine::AddEventListener(DailyRewardsMultiplierEvent::OnPurchasedMultiplierExpired,
                                 {this, &DailyRewardsMultiplierView::OnPurchasedMultiplierExpired});
}

void DailyRewardsMultiplierView::ShowTooltip() {
    tooltip->ToggleTooltip(true, Format(GetLocalizedString("DailyRewardsMultiplierTooltip"), multiplier));
}

void DailyRewardsMultiplierView::ShowPrice(bool isShown) {
    priceContainer->SetActive(isShown);
    vipContainer->SetActive(isShown);
}

void DailyRewardsMultiplierView::OnUpdatePurchasedMultipliers(const DailyRewardsMultiplierEvent& event) {
    const auto rewards = GameEngine::GetService<DailyRewardsManager>();
    const bool isForSale = !rewards->IsPurchasedMultiplierRunning(), isReached = multiplier <= rewards->Multiplier();
    ShowPrice(isForSale);
    buyButton->SetInteractable(isForSale || isReached);
    if (event.Index != index || !isReached) return;

    // If this multiplier was already lit, no animation will play that calls `OnEnableAnimationComplete`, so call it here.
    const bool wasLit = animator->GetBool("IsEnabled");
    animator->SetBool("IsEnabled", true);
    animator->SetBool("IsCurrent", multiplier == rewards->Multiplier());
    AudioUtils::PlayAudioClip("MultiplierFill");
    if (wasLit) OnEnableAnimationComplete();
}

void DailyRewardsMultiplierView::OnEnableAnimationComplete() {
    AudioUtils::PlayAudioClip(Format("MultiplierDing{0}", index + 1));
    GameEngine::Dispatch<DailyRewardsMultiplierEvent>(DailyRewardsMultiplierEvent::OnUpdatePurchasedMultipliers, index + 1);
}

void DailyRewardsMultiplierView::OnPurchasedMultiplierExpired() {
    ShowPrice(true);
    buyButton->SetInteractable(true);
    animator->SetBool("IsEnabled", false);
    animator->SetBool("IsCurrent", false);
}

}
