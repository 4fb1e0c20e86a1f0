#pragma once
#include "game/features/offers/OffersRecords.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// A dynamic offer doesn't sell the same product to everybody. This class chooses one by what the player has bought before. It ignores ids
// that the table `StoreProducts` doesn't have.
class DynamicProductSelector {
public:
    using Products = List<Ptr<StoreProductVO>>;

    // Chooses the product that the offer sells to a player who has bought `history`; null if there is none. The active rows of the offer's
    // group say how, and take turns as `accessCounter` grows. A player who has always paid the same price gets a product near that price.
    static Ptr<StoreProductVO> Select(const Products& history, const StoreOfferVO& offer, int accessCounter);
    static Ptr<StoreProductVO> Select(const Products& history, Products products, RecentPurchaseAlgorithm algorithm,
                                      PurchaseSelector selector);

    // All rows of the offer's `DynamicPriceSelectorGroup`, including inactive ones.
    static List<Ptr<DynamicStoreProductSelectorVO>> GroupOf(const StoreOfferVO& offer);
    // `ids` are joined by "&".
    static Products ProductsOf(std::string_view ids);
};

}
