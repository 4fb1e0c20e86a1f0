#pragma once
#include "game/features/offers/OffersRecords.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// Chooses a dynamic offer's product by what the player has paid before. An id without a row counts as not named.
class DynamicProductSelector {
public:
    using Products = List<Ptr<StoreProductVO>>;

    // The counter grows with each display: by it the group's rows take turns, and so do the price levels for a player who always pays
    // the same. Null when there is nothing to choose from.
    static Ptr<StoreProductVO> Select(const Products& history, const StoreOfferVO& offer, int accessCounter);
    static Ptr<StoreProductVO> Select(const Products& history, Products products, RecentPurchaseAlgorithm algorithm,
                                      PurchaseSelector selector);

    // Active or not, in the table's order.
    static List<Ptr<DynamicStoreProductSelectorVO>> GroupOf(const StoreOfferVO& offer);
    // `ids` are joined by "&".
    static Products ProductsOf(std::string_view ids);
};

}
