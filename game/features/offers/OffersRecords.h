#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// `RecentPurchaseAlgorithm` turns the prices that a player has paid into one price. `PurchaseSelector` then chooses a product of the same,
// the next higher, the next lower or a random price.
ENUM(RecentPurchaseAlgorithm, None, MostExpensive, LeastExpensive, Average)
ENUM(PurchaseSelector, None, Same, Above, Below, Random)

// A rule for dynamic offers, which choose their product by what the player has bought before. If several active rows belong to an offer's
// group, they are used in turn, one each time that a dynamic offer is shown.
struct DynamicStoreProductSelectorVO : BaseValueObject {
    std::string GroupId;
    bool IsActive = false;
    std::string ProductIds; // the products to choose from, joined by "&"
    std::string Selector, Algorithm;
    std::string DefaultProductId; // the product for players who have bought too little yet to choose by their purchases

    FIELDS(DynamicStoreProductSelectorVO, BaseValueObject, GroupId, IsActive, ProductIds, Selector, Algorithm, DefaultProductId)
};

// Says when the offer with the same id runs: for `Hours`, then not for `PauseHours`, and so on. Only the backend reads this table. The
// client gets the times of each run in the offer's record.
struct OfferScheduleVO : BaseValueObject {
    int Hours = 0, PauseHours = 0, OffsetHours = 0;

    FIELDS(OfferScheduleVO, BaseValueObject, Hours, PauseHours, OffsetHours)
};

struct GetRaffleTicketsInfoResponse : BaseServiceResponse {
    std::int64_t TicketCount = 0;

    FIELDS(GetRaffleTicketsInfoResponse, BaseServiceResponse, TicketCount)
};

}
