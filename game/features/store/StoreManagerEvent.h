#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/services/purchases/IAPTransaction.h"
#include "game/features/store/StoreContract.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

struct StoreManagerEvent : BaseGameEvent {
    explicit StoreManagerEvent(std::string_view eventType, Ptr<IAPTransaction> transaction = {},
                               Ptr<PurchaseStoreProductServiceResponse> reply = {})
        : BaseGameEvent(eventType), Transaction(std::move(transaction)), StoreProductServiceResponse(std::move(reply)) {}

    // The product that the event is about. Null if there is no transaction.
    Ptr<StoreProductVO> Product() const { return Transaction ? Cast<StoreProductVO>(Transaction->ProductVO) : nullptr; }

    Ptr<IAPTransaction> Transaction;
    // set only if the backend has granted the purchase, now or earlier
    Ptr<PurchaseStoreProductServiceResponse> StoreProductServiceResponse;
    // The next two are set only for `OnExternalPurchaseRequest`.
    Ptr<StoreProductVO> ExternalPurchaseRequestVo;
    bool HideMainContent = false;
};

}
