#pragma once
#include "game/features/offers/OffersRecords.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// Chooses the product of a dynamic offer by what the player has bought before. Products without a row in the table are ignored.
class DynamicProductSelector {
public:
    using Products = List<Ptr<StoreProductVO>>;

    // Chooses a product by one of the active rows in the offer's group. The rows take turns as `accessCounter` grows. If the player has
    // always paid the same price, chooses instead a product at that price, the next higher or the next lower one, in turn. Null if there is
    // no product to choose.
    static Ptr<StoreProductVO> Select(const Products& history, const StoreOfferVO& offer, int accessCounter);
    static Ptr<StoreProductVO> Select(const Products& history, Products products, RecentPurchaseAlgorithm algorithm,
                                      PurchaseSelector selector);

    // All rows of the offer's `DynamicPriceSelectorGroup`, including inactive ones.
    static List<Ptr<DynamicStoreProductSelectorVO>> GroupOf(const StoreOfferVO& offer);
    // `ids` are joined by "&".
    static Products ProductsOf(std::string_view ids);
};

}
