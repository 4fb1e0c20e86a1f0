#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/services/purchases/IAPTransaction.h"
#include "game/features/store/StoreContract.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// News of the store, under one of the names of `StoreEvents`.
struct StoreManagerEvent : BaseGameEvent {
    explicit StoreManagerEvent(std::string_view eventType, Ptr<IAPTransaction> transaction = {},
                               Ptr<PurchaseStoreProductServiceResponse> reply = {})
        : BaseGameEvent(eventType), Transaction(std::move(transaction)), StoreProductServiceResponse(std::move(reply)) {}

    // The row of the transaction.
    Ptr<StoreProductVO> Product() const { return Transaction ? Cast<StoreProductVO>(Transaction->ProductVO) : nullptr; }

    Ptr<IAPTransaction> Transaction;
    Ptr<PurchaseStoreProductServiceResponse> StoreProductServiceResponse; // of a success, or of one that was granted before
    // These two belong to an external purchase request.
    Ptr<StoreProductVO> ExternalPurchaseRequestVo;
    bool HideMainContent = false;
};

}
