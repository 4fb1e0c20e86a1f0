#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"

#include <optional>

namespace Com::Velquor::Pelmont {

ENUM(StoreProductTypeEnum, Consumable, NonConsumable, Subscription)

// What the purchase layer needs of a product's row.
class IStoreProductVO {
public:
    virtual ~IStoreProductVO() = default;

    virtual const std::string& StoreProductId() const = 0;
    virtual StoreProductTypeEnum ProductTypeEnum() const = 0;
    virtual bool IsOnSale() const = 0;
    virtual float PriceInDollars() const = 0;

    bool IsFree() const { return PriceInDollars() > -0.00001f && PriceInDollars() < 0.00001f; }
};

// A receipt of StandInAppStore. Its signature only imitates a real store's: its key is no secret, and no money is paid.
struct StandInReceipt {
    std::string Signed() const;
    // Reads a receipt that `Signed` has written. Returns nothing if the text was changed since, or comes from elsewhere.
    static std::optional<StandInReceipt> Verify(std::string_view text);

    std::string ApplicationId, ProductId, TransactionId, BuyerId;
    std::int64_t OrderTime = 0; // when the purchase was started, in Unix milliseconds; 0 if unknown
    std::string Terms;          // describes the offer through which the product was bought

    FIELDS(StandInReceipt, void, ApplicationId, ProductId, TransactionId, BuyerId, OrderTime, Terms)
};

}
