// How many coins a purchase in the store brings. Sales and the VIP bonus add to them, and so does buying the same product several times in
// a row.
#include "game/CorvaneEngine.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/piggybank/PiggyBankState.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreSettings.h"
#include "game/features/store/StoreState.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr BackendService<BaseServiceResponse, std::string> ResetOfferUpsellService{"StoreService", "resetOfferUpsellParams"};

const StoreSlice& StoreRecords() {
    static const auto& none = *new StoreSlice;
    return GameEngine::HasStateController<StoreState>() ? GameEngine::GetStateController<StoreState>()->Records() : none;
}

List<Ptr<StoreSaleProductTO>> RunningSales() {
    return StoreManager::StoreSale().Where([](const auto& entry) { return entry->IsActive(); });
}

}

List<Ptr<StoreSaleProductTO>> StoreManager::StoreSale() {
    return StoreRecords().StoreSale.Where([](const Ptr<StoreSaleProductTO>& entry) { return bool(entry); });
}

std::string StoreManager::TermsShownFor(const IStoreProductVO& row) const {
    const auto& product = dynamic_cast<const StoreProductVO&>(row);
    ShownTerms terms{SaleMultiplierOf(product, StoreSale()), VIPBonus(), StoreRecords().LastPurchase};
    if (product.RewardSystemEnum() == StoreRewardSystemEnum::PiggyBank)
        terms.BankCoins = GameEngine::GetStateController<PiggyBankState>()->PiggyBankAmount;
    if (product.RewardSystemEnum() == StoreRewardSystemEnum::ClanPiggyBank) {
        const Ref<IClanPiggyBank> bank = GameEngine::GetService<IClanPiggyBank>();
        terms.BankCoins = bank->PiggyBankAmount();
        terms.ChestCoins = bank->PiggyBankExtraAmount();
    }
    return ToJson(terms);
}

bool StoreManager::HasStoreSale(const StoreProductVO& product) {
    return StoreSale().Any([&](const auto& entry) { return entry->ProductId == product.ProductId && entry->Multiplier > 1; });
}

Ptr<StoreSaleProductTO> StoreManager::ActiveStoreSaleProductTO() {
    const auto active = RunningSales();
    const auto timed = active.Find([](const auto& entry) { return entry->SaleEndTime != 0; });
    return timed ? timed : active.Find([](const auto& entry) { return !entry->IsNormal(); });
}

Ptr<StoreSaleProductTO> StoreManager::GetStoreSaleForProduct(const StoreProductVO& product) {
    return StoreSale().Find(
        [&](const auto& entry) { return entry->IsActive() && !entry->IsNormal() && entry->ProductId == product.ProductId; });
}

bool StoreManager::VIPBonusMultiplierEnabled() { return GameSettings().LoyaltyAllowVIPCoinBonus(); }

int StoreManager::VIPBonus() {
    const Ptr<VIPTierVO> tier = CorvaneEngine::PlayerStats()->VipTier();
    return tier && VIPBonusMultiplierEnabled() ? tier->StoreBonus : 0;
}

std::int64_t StoreManager::GetClanXpFromProductVo(const StoreProductVO& product) {
    return (Decimal::From(product.Price) * GameSettings<StoreSettings>().ClansXPPriceMultiplier()).Round().ToLong();
}

List<Ptr<OfferUpSell>> StoreManager::ActiveUpSells() {
    const Ptr<OfferUpSellConfig>& config = StoreRecords().OfferUpSellConfig;
    if (!config) return {};
    return config->OfferUpSell.Where([](const auto& one) { return one && one->IsActive(); });
}

Ptr<OfferUpSell> StoreManager::ActiveUpSellForProduct(const StoreProductVO& product) {
    return ActiveUpSells().Find([&](const auto& one) { return one->ProductIds.Contains(product.ProductId); });
}

void StoreManager::ResetOfferUpsell() { Start(ResettingOfferUpsell()); }

Routine StoreManager::ResettingOfferUpsell() {
    auto reset = ResetOfferUpsellService(GameEngine::CurrentPlatform(), {.hasSpinner = false});
    co_await reset;
    if (reset) GameEngine::GetStateController<StoreState>()->Records().LastPurchase.UpsellStep = 0;
    else GameEngine::LogEntry("Unable to reset offer upsell");
}

}
