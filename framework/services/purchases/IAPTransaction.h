#pragma once
#include "engine/core/Delegate.h"
#include "framework/services/purchases/IAppStore.h"

namespace Com::Velquor::Pelmont {

// The states of a purchase: "External…" while the app store handles it, "Internal…" while the backend does.
ENUM(IAPTransactionStateEnum, None, ExternalInitiated, ExternalSuccess, ExternalCancelled, ExternalFailed, InternalProcessing,
     InternalSuccess, InternalFailed)

struct IAPTransaction;
using IAPPurchaseDelegate = Delegate<void(Ptr<IAPTransaction>)>;

// One attempt to buy a product. After its end it keeps its last state.
struct IAPTransaction {
    IAPTransaction(Ptr<IStoreProductVO> product, IAPPurchaseDelegate callback);

    const std::string& StoreId() const;
    // True if the app store took no money, so that there is nothing to retry.
    bool HasEndedAtTheStore() const {
        return State == IAPTransactionStateEnum::ExternalCancelled || State == IAPTransactionStateEnum::ExternalFailed;
    }
    std::string ToString() const;

    std::string InternalTransactionId;
    Ptr<IStoreProductVO> ProductVO;
    IAPPurchaseDelegate CallbackDelegate; // called when the purchase has ended at the app store
    std::string TransactionId, Reciept;
    Ptr<AppStoreProduct> Product; // none for a free product
    IAPTransactionStateEnum State = IAPTransactionStateEnum::None;
    bool IsPaymentPending = false; // whether the payment still needs an approval, which may take days
};

}
