#include "game/features/offers/DynamicProductSelector.h"

#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/ListExtensions.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/features/offers/OffersSettings.h"
#include "game/settings/SettingsConfigController.h"

#include <cmath>
#include <numeric>

namespace Com::Velquor::Corvane {

CONFIG_TABLE(DynamicStoreProductSelector, DynamicStoreProductSelectorVO)

namespace {

constexpr PurchaseSelector Rotation[] = {PurchaseSelector::Same, PurchaseSelector::Above, PurchaseSelector::Below};

List<float> CentsOf(const DynamicProductSelector::Products& products) {
    return products.Select([](const Ptr<StoreProductVO>& product) { return product->Price * 100; });
}

std::string Listed(const List<float>& cents) {
    return Text::Join(cents.Select([](float one) { return ToText(one); }), ",");
}

float ReferenceOf(const List<float>& cents, RecentPurchaseAlgorithm algorithm) {
    if (cents.IsEmpty()) return 0;
    switch (algorithm) {
    case RecentPurchaseAlgorithm::MostExpensive: return std::ranges::max(cents);
    case RecentPurchaseAlgorithm::LeastExpensive: return std::ranges::min(cents);
    case RecentPurchaseAlgorithm::Average: return float(std::accumulate(cents.begin(), cents.end(), 0.0) / cents.Count());
    default: return 0;
    }
}

}

Ptr<StoreProductVO> DynamicProductSelector::Select(const Products& history, const StoreOfferVO& offer, int accessCounter) {
    const auto rows = GroupOf(offer).Where([](const auto& row) { return row->IsActive; });
    if (rows.IsEmpty()) return nullptr;
    const DynamicStoreProductSelectorVO& row = *rows[accessCounter % rows.Count()];

    if (history.Count() < GameSettings<OffersSettings>().DynamicOfferPriceHistoryLength()) return ProductsOf(row.DefaultProductId).At(0);
    const bool isFlat = history.All([&](const auto& one) { return std::abs(one->Price - history.First()->Price) <= 0.01f; });
    if (isFlat && !history.IsEmpty())
        return Select(history, ProductsOf(row.ProductIds), RecentPurchaseAlgorithm::LeastExpensive, Rotation[accessCounter % 3]);
    return Select(history, ProductsOf(row.ProductIds), MiscUtils::TryParseEnum<RecentPurchaseAlgorithm>(row.Algorithm),
                  MiscUtils::TryParseEnum<PurchaseSelector>(row.Selector));
}

Ptr<StoreProductVO> DynamicProductSelector::Select(const Products& history, Products products, RecentPurchaseAlgorithm algorithm,
                                                   PurchaseSelector selector) {
    if (products.IsEmpty()) return nullptr;
    if (selector == PurchaseSelector::Random) return ListExtensions::GetRandomItem(products);

    const float reference = ReferenceOf(CentsOf(history), algorithm);
    products.Sort([](const auto& a, const auto& b) { return a->Price < b->Price; });
    const List<float> levels = CentsOf(products);
    const int top = levels.Count() - 1;
    int level = 0; // index of the first price that isn't below `reference`, or of the highest price
    while (level < top && reference - levels[level] >= 0.0001f) ++level;

    const int step = selector == PurchaseSelector::Above ? 1 : selector == PurchaseSelector::Below ? -1 : 0;
    const Ptr<StoreProductVO> chosen = selector == PurchaseSelector::None ? nullptr : products[std::clamp(level + step, 0, top)];
    GameEngine::LogEntry(">>>> DynamicProductSelector >>> v: {0} , priceHistory: {1}, sorted: {6}, index: {5}, Algo: {2}, Selector: {3}, "
                         "result Id {4}, result Price: {7}",
                         reference, Listed(CentsOf(history)), algorithm, selector, chosen ? chosen->Id : "", level, Listed(levels),
                         chosen ? ToText(chosen->Price) : "");
    return chosen;
}

List<Ptr<DynamicStoreProductSelectorVO>> DynamicProductSelector::GroupOf(const StoreOfferVO& offer) {
    return GameEngine::GetVOList<DynamicStoreProductSelectorVO>().Where(
        [&](const auto& row) { return row->GroupId == offer.DynamicPriceSelectorGroup; });
}

DynamicProductSelector::Products DynamicProductSelector::ProductsOf(std::string_view ids) {
    return ListExtensions::RemoveNullEntries(MiscUtils::VOsIDsToVOs<StoreProductVO>(ids));
}

}
