/*
 * Builds the record of one purchase attempt, which gets an id of its own at once, and describes it
 * for logs; the purchase manager fills in the store's `TransactionId` later.
 */
#include "framework/services/purchases/IAPTransaction.h"

#include "engine/core/files/Digest.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

IAPTransaction::IAPTransaction(Ptr<IStoreProductVO> product, IAPPurchaseDelegate callback)
    : InternalTransactionId(Digest::NewGuid()), ProductVO(std::move(product)), CallbackDelegate(std::move(callback)) {}

const std::string& IAPTransaction::StoreId() const { return GameEngine::CurrentPlatform(); }

std::string IAPTransaction::ToString() const {
    return Format("[ProductVO.ProductId: {0}, TransactionId: {1}, State: {2}, StoreId: {3}]", ProductVO ? ProductVO->StoreProductId() : "",
                  TransactionId, State, StoreId());
}

}
