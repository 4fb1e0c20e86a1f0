#pragma once
#include "game/features/offers/OffersRecords.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// Chooses the product of a dynamic offer by what the player has bought before. Products without a row in the table are ignored.
class DynamicProductSelector {
public:
    using Products = List<Ptr<StoreProductVO>>;

    // Chooses by one of the offer's selector rows, which take turns as `accessCounter` grows. If all purchases had the same price, that
    // price, the next higher and the next lower one take turns instead. Null if there is no product to choose.
    static Ptr<StoreProductVO> Select(const Products& history, const StoreOfferVO& offer, int accessCounter);
    static Ptr<StoreProductVO> Select(const Products& history, Products products, RecentPurchaseAlgorithm algorithm,
                                      PurchaseSelector selector);

    // All rows of the offer's group, including inactive ones.
    static List<Ptr<DynamicStoreProductSelectorVO>> GroupOf(const StoreOfferVO& offer);
    // `ids` are joined by "&".
    static Products ProductsOf(std::string_view ids);
};

}
