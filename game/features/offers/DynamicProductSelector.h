#pragma once
#include "game/features/offers/OffersRecords.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// A dynamic offer doesn't sell the same product to everybody. This class chooses one by what the player has bought before. It ignores ids
// that the table `StoreProducts` doesn't have.
class DynamicProductSelector {
public:
    using Products = List<Ptr<StoreProductVO>>;

    // Returns the product that the offer sells to a player who has bought `history`, or null if there is none. The configuration can have
    // several rules for the choice, which take turns: `accessCounter` must grow with each call.
    static Ptr<StoreProductVO> Select(const Products& history, const StoreOfferVO& offer, int accessCounter);
    static Ptr<StoreProductVO> Select(const Products& history, Products products, RecentPurchaseAlgorithm algorithm,
                                      PurchaseSelector selector);

    // The rows that say how to choose the product of a dynamic offer. Includes inactive ones, which `Select` leaves out.
    static List<Ptr<DynamicStoreProductSelectorVO>> GroupOf(const StoreOfferVO& offer);
    // `ids` are joined by "&".
    static Products ProductsOf(std::string_view ids);
};

}
