#include "game/features/offers/popups/SingleOfferViews.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/CallAt.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/offers/DynamicProductSelector.h"
#include "game/features/offers/OfferSchedule.h"
#include "game/features/offers/raffle/RaffleManager.h"
#include "game/features/offers/raffle/RaffleView.h"
#include "game/features/piggybank/PiggyBankState.h"
#include "game/features/raids/RaidsContract.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreState.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(NewSingleOfferView)
COMPONENT(OldSingleOfferView)
COMPONENT(LowRaidsEnergyPopupView)
COMPONENT(PiggyBankOfferView)

void NewSingleOfferView::Populate(const Ptr<StoreOfferTO>& offer, Action action) {
    Base::Populate(offer, std::move(action));
    const Ptr<StoreOfferVO> row = OfferSchedule::RowOf(*offer);
    if (!row)
        return GameEngine::LogError("Unable to find store offer VO for [{0}] -- Cannot display single offer view without VO",
                                    offer->OfferId);
    ProductVO = offer->StoreOfferType() == StoreOfferType::Dynamic ? ChooseDynamicProduct(*row) : ProductOf(offer->Product1Id);
    if (!ProductVO) return;

    amountText->SetText(FormatCount(ProductVO->Amount));
    if (descText)
        descText->SetText(Format(GetLocalizedString("SpecialOfferNewPlayerPercentExtra"), FormatCount(ProductVO->PercentageExtra)));
    if (originalAmountText) originalAmountText->SetText(FormatCount(std::int64_t(ProductVO->Amount) - ProductVO->AmountExtra));
    ShowPrice(*ProductVO);
    RecordDisplay();
    // Closes the offer of a holiday event when the event ends. After that, the purchase would bring only its coins, and none of the event's
    // items.
    const auto end = row->IsEventOffer ? Delegate<void()>{this, [this] { Answer(false); }} : Delegate<void()>();
    if (timer) timer->Populate(OfferSchedule::EndOf(*row), end);
    if (raffleView) {
        const bool hasRaffle = RaffleManager::IsRaffleEnabledForOffer(*row);
        raffleView->ToggleVisibility(hasRaffle);
        if (hasRaffle) raffleView->Populate(row);
    }
    if (rewards) rewards->SetupActiveEventRewards(*ProductVO, StoreManager::IsFirstPurchaseValid());
}

// Chooses the product anew each time that the offer opens. Only the offer that is shown for a holiday event keeps its choice for some time,
// so that the player sees the same product again.
Ptr<StoreProductVO> NewSingleOfferView::ChooseDynamicProduct(const StoreOfferVO& row) const {
    const auto* holiday = GameEngine::FindService<IHoliday>();
    auto* memory = holiday && holiday->ActiveEvent() ? GameEngine::FindService<IHolidayOffers>() : nullptr;
    if (const Ptr<StoreProductVO> cached = memory ? ProductOf(memory->CachedStoreProductId(row.Id)) : nullptr) return cached;

    const auto history = DynamicProductSelector::ProductsOf(GameEngine::GetStateController<StoreState>()->Records().RecentTransactions);
    const int accessCounter = GameEngine::LocalPlayerDataManager()->IncInt(DYNAMIC_PRODUCT_ACCESS_COUNTER_KEY);
    const Ptr<StoreProductVO> chosen = DynamicProductSelector::Select(history, row, accessCounter);
    if (memory && chosen) memory->CacheStoreProduct(row.Id, chosen->Id);
    return chosen;
}

void OldSingleOfferView::Populate(const Ptr<StoreOfferTO>& offer, Action action) {
    Base::Populate(offer, std::move(action));
    if (ProductVO) vipText->SetText(FormatCount(ProductVO->VIPPoints));
}

void LowRaidsEnergyPopupView::Populate(const Ptr<StoreOfferTO>& offer, Action action) {
    Base::Populate(offer, std::move(action));
    if (const std::int64_t* energy = ProductVO ? ProductVO->CachedRewardItems().Find(GameSettings().RaidEnergyCurrencyId()) : nullptr)
        energyTextField->SetText(FormatCount(*energy));
    GameEngine::AddEventListener(RaidsEvents::OnRaidsEventEnded, {this, &LowRaidsEnergyPopupView::OnRaidsEventEnded});
}

void PiggyBankOfferView::Populate(const Ptr<StoreOfferTO>& offer, Action action) {
    Base::Populate(offer, std::move(action));
    if (!(ProductVO = ProductOf(offer->Product1Id))) return;
    savedText->SetText(FormatCount(GameEngine::GetStateController<PiggyBankState>()->PiggyBankAmount));
    ShowPrice(*ProductVO);
    rewards->SetupActiveEventRewards(*ProductVO, StoreManager::IsFirstPurchaseValid());
    // Closes the popup when the offer ends, as the player can't break his piggy bank at this price any more.
    if (offer->EndTime != 0) CallAt(DateTime::UnixEpoch().AddSeconds(offer->EndTime), {this, [this] { Answer(false); }});
}

}
