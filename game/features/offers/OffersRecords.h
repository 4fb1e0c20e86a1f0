#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// How a history of purchases becomes one price, and which price level is offered beside that.
ENUM(RecentPurchaseAlgorithm, None, MostExpensive, LeastExpensive, Average)
ENUM(PurchaseSelector, None, Same, Above, Below, Random)

// One way to choose the product of a dynamic offer. The active rows of a group take turns.
struct DynamicStoreProductSelectorVO : BaseValueObject {
    std::string GroupId;
    bool IsActive = false;
    std::string ProductIds; // joined by "&"
    std::string Selector, Algorithm;
    std::string DefaultProductId; // while the history is too short

    FIELDS(DynamicStoreProductSelectorVO, BaseValueObject, GroupId, IsActive, ProductIds, Selector, Algorithm, DefaultProductId)
};

// Makes the offer of the same id come again and again. Only the backend reads it, and sends each run's times in the offer's record.
struct OfferScheduleVO : BaseValueObject {
    int Hours = 0, PauseHours = 0, OffsetHours = 0;

    FIELDS(OfferScheduleVO, BaseValueObject, Hours, PauseHours, OffsetHours)
};

struct GetRaffleTicketsInfoResponse : BaseServiceResponse {
    std::int64_t TicketCount = 0;

    FIELDS(GetRaffleTicketsInfoResponse, BaseServiceResponse, TicketCount)
};

}
