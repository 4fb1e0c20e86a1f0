#include "game/features/store/StoreRecords.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/time/ServerTime.h"
#include "framework/core/time/TimeWindow.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/store/StoreSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(StoreOffers, StoreOfferVO)
CONFIG_TABLE(UpsellWheel, UpsellWheelVO)
CONFIG_TABLE(FPBWheel, FPBWheelVO)
CONFIG_TABLE(StoreSales, StoreSaleVO)
CONFIG_TABLE(OfferUpSells, OfferUpSellVO)

namespace {

bool IsHolidayItem(const std::string& itemId) { return GameSettings<StoreSettings>().HolidayEventCurrencyList().Contains(itemId); }

bool IsLive(const std::string& itemId) {
    const auto* holiday = GameEngine::FindService<IHoliday>();
    if (IsHolidayItem(itemId) && !(holiday && holiday->HasUseFor(itemId))) return false;
    const auto& settings = GameSettings();
    if (!settings.CollectionChestCurrencyList().Contains(itemId) && !settings.MiniCollectionChestCurrencyList().Contains(itemId))
        return true;
    const auto* collections = GameEngine::FindService<ICollections>();
    return collections && collections->IsRewardedByActiveSeason(itemId);
}

std::string SaleText(const StoreSaleProductTO& sale, const std::string& ownKey, const std::string& genericKey) {
    return GameEngine::GetLocalizedString(!sale.SaleId.empty() && BaseViewComponent::HasLocalizedString(ownKey) ? ownKey : genericKey);
}

std::string SaleHeaderText(const StoreSaleProductTO& sale, const std::string& ending) {
    return SaleText(sale, "StoreSale" + sale.SaleId + ending,
                    (sale.SaleEndTime < 1 ? "StoreSaleGeneric" : "StoreSaleGenericTimed") + ending);
}

}

StoreProductTypeEnum StoreProductVO::ProductTypeEnum() const { return MiscUtils::TryParseEnum<StoreProductTypeEnum>(ProductType); }
StoreRewardSystemEnum StoreProductVO::RewardSystemEnum() const { return MiscUtils::TryParseEnum<StoreRewardSystemEnum>(RewardSystem); }
StoreTileTypeEnum StoreProductVO::TileTypeEnum() const { return MiscUtils::TryParseEnum<StoreTileTypeEnum>(TileType); }

bool StoreProductVO::PaysAmountRewarded() const {
    const StoreRewardSystemEnum system = RewardSystemEnum();
    return system != StoreRewardSystemEnum::DailyRewards && system != StoreRewardSystemEnum::ChainSales;
}

const StoreProductVO::Items& StoreProductVO::CachedRewardItems() const {
    if (!cachedRewardItems)
        cachedRewardItems = StringExtensions::StringToDictionary<std::string, std::int64_t>(RewardItems).value_or(Items());
    return *cachedRewardItems;
}

StoreProductVO::Items StoreProductVO::ActiveEventsRewardItems() const {
    Items live;
    for (const auto& [itemId, amount] : CachedRewardItems())
        if (IsLive(itemId)) live.Set(itemId, amount);
    return live;
}

bool StoreProductVO::HasHolidayRewards() const { return ActiveEventsRewardItems().Keys().Any(IsHolidayItem); }

StoreOfferType StoreOfferVO::OfferTypeEnum() const { return MiscUtils::TryParseEnum<StoreOfferType>(OfferType); }
StoreOfferType StoreOfferTO::StoreOfferType() const { return MiscUtils::TryParseEnum<Backend::StoreOfferType>(OfferType); }

int StoreOfferTO::IndexedItemWeight(int index) const {
    if (index != 0)
        GameEngine::LogWarning(
            "GenericWeightedItem does not support indexed weights, you could pass index with value zero only.  Returning ItemWeight.");
    return DisplayWeight;
}

bool StoreOfferTO::HasEnded() const { return TimeWindow::FromUnixSeconds(0, EndTime).HasEnded(); }

bool StoreOfferTO::CheckValidData() const {
    const auto check = [](bool exists, const char* field, const std::string& id) {
        if (!exists) GameEngine::LogWarning("Unable to display offer due to invalid {0}: {1}", field, id);
        return exists;
    };
    const auto checkProduct = [&](const char* field, const std::string& id) {
        return check(id.empty() || GameEngine::GetVO<StoreProductVO>(id), field, id);
    };
    return check(!OfferId.empty() && GameEngine::GetVO<StoreOfferVO>(OfferId), "OfferId", OfferId) &&
           check(!AssetId.empty() && GameEngine::GetVO<IAssetManifestVO>(AssetId), "AssetId", AssetId) &&
           checkProduct("Product1Id", Product1Id) && checkProduct("Product2Id", Product2Id) && checkProduct("Product3Id", Product3Id);
}

DateTime StoreSaleProductTO::SaleEndDateTime() const { return TimeWindow::FromUnixMilliseconds(0, SaleEndTime).end; }
bool StoreSaleProductTO::IsActive() const { return SaleEndTime == 0 || SaleEndDateTime() > ServerTime::UtcNow(); }
std::string StoreSaleProductTO::GetLocalizedTitle() const { return SaleHeaderText(*this, "Title"); }
std::string StoreSaleProductTO::GetLocalizedDescription() const { return SaleHeaderText(*this, "Description"); }

std::string StoreSaleProductTO::GetLocalizedStickerText() const {
    const std::string key = SaleId == NonPayer ? "StoreTileFirstPurchase" : "StoreSale" + SaleId + "StickerText";
    return Format(SaleText(*this, key, "StoreSaleGenericSticker"), Multiplier);
}

int SaleMultiplierOf(const StoreProductVO& product, const List<Ptr<StoreSaleProductTO>>& sale) {
    const auto entry = sale.Find([&](const Ptr<StoreSaleProductTO>& one) { return one && one->ProductId == product.ProductId; });
    return entry ? entry->Multiplier : 1;
}

Decimal MultiplierOf(const StoreProductVO& product, int saleMultiplier, int vipPercent) {
    const bool hasBonus = vipPercent > 0 && product.RewardSystemEnum() == StoreRewardSystemEnum::Store;
    return Decimal(saleMultiplier) + Decimal(hasBonus ? vipPercent : 0) / 100;
}

std::int64_t OfferUpSellReward::CoinsFor(const StoreProductVO& product) const {
    return Saturate::Add(std::int64_t(product.Amount), Saturate::Multiply(std::int64_t(product.Amount), Percentage) / 100);
}

bool OfferUpSell::IsActive() const {
    return TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp, TimeWindow::Edges::Inclusive).IsActive();
}

std::string OfferUpSellResponseParams::ToString() const {
    return Format("OfferUpSellSpinMultiplier: {0}, OfferUpSellBaseCoinAmount: {1}, OfferUpsellSpinBonusAmount: {2}, PurchaseCounter: {3}",
                  OfferUpSellSpinMultiplier, OfferUpSellBaseCoinAmount, OfferUpsellSpinBonusAmount, PurchaseCounter);
}

}
