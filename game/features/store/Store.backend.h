#pragma once
#include "backend/Call.h"
#include "game/features/store/StoreRecords.h"

// Lets other features sell products, which are rows of `StoreProducts` in any feature's rows file. By itself, a product pays its `Amount`
// and `BonusAmount`, its `RewardItems` and its `VIPPoints`, once for each valid receipt.
namespace Com::Velquor::Server {

// A purchase with a valid receipt. The store grants what `reply` has in `AmountRewarded` and `Rewards`.
struct Purchase {
    void AddReward(const std::string& itemId, std::int64_t amount);
    // Whether the player ordered before `moment`. If so, he must get what he was shown when he ordered.
    bool IsFromBefore(std::int64_t moment) const { return orderTime < moment; }

    const Corvane::StoreProductVO& product;
    std::int64_t orderTime = 0;
    Corvane::ShownTerms shown; // the sale and the bonuses that the player was shown when he ordered
    Corvane::PurchaseStoreProductServiceResponse reply;
    // Whether the window that sells the product can show the bonus wheel of a first purchase. The store's own window can. For a product
    // that is sold elsewhere, its `deliver` function must set this.
    bool hasFirstPurchaseWheel = false;
};

// Says what a purchase does besides paying coins and items, for all products of one `StoreRewardSystemEnum`:
//
//     const ProductKind piggyBanks(StoreRewardSystemEnum::PiggyBank, {.deliver = [](Call& call, Purchase& purchase) {
//         purchase.reply.AmountRewarded = BreakBank(call);
//         purchase.hasFirstPurchaseWheel = true;
//     }});
struct ProductKind : Registered<ProductKind> {
    struct Set {
        // Decides what the player gets, by changing `reply` and the feature's documents. It must not throw: he has paid, perhaps days ago,
        // and must get something fair. If the product's `PaysAmountRewarded()` is false, the reply's `AmountRewarded` isn't paid: add coins
        // with `AddReward` then.
        void (*deliver)(Call&, Purchase&) = nullptr;
        // Whether the player may take the free product now. Nothing else prevents that he takes it twice, as there is no receipt. If this
        // is null, the feature has no free products.
        bool (*isFreeProductDue)(Call&, const Corvane::StoreProductVO&) = nullptr;
    };
    ProductKind(Corvane::StoreRewardSystemEnum system, Set set) : system(system), set(set) {}

    Corvane::StoreRewardSystemEnum system;
    Set set;
};

// Lets an event leave its items, such as a holiday's points, out of purchases. `isMissing` returns true if the player couldn't have used
// the item when he ordered, for example because no event was running.
struct EventItems : Registered<EventItems> {
    explicit EventItems(bool (*isMissing)(Call&, const std::string& itemId, DateTime orderTime)) : isMissing(isMissing) {}
    bool (*isMissing)(Call&, const std::string& itemId, DateTime orderTime);
};

// Runs after each purchase was granted, and can add records to the reply: `purchase.reply.Slices.Add(ClansSlice{…})`. The hooks of the
// clans and of the daily rewards must always add theirs, as the client takes a missing record for "none".
struct PurchaseHook : Registered<PurchaseHook> {
    explicit PurchaseHook(void (*run)(Call&, Purchase&)) : run(run) {}
    void (*run)(Call&, Purchase&);
};

// Lists offers that the player has now. The client gets them with the player's data and with the reply to each purchase.
struct OfferSource : Registered<OfferSource> {
    using Offers = List<Ptr<Corvane::StoreOfferTO>>;
    explicit OfferSource(Offers (*list)(Call&)) : list(list) {}
    Offers (*list)(Call&);
};

// What a purchase has brought. If the client sends its receipt again, because the first reply was lost, it gets this as the reply.
struct HonouredReceipt {
    std::string PlayerId, ProductId; // `ProductId` is the `Id` of the product's row
    std::int64_t Coins = 0;
    List<Ptr<Corvane::StorageItemSTO>> Rewards;
    std::string UpsellWheelId, FPBWheelId;

    FIELDS(HonouredReceipt, void, PlayerId, ProductId, Coins, Rewards, UpsellWheelId, FPBWheelId)
};

// Returns the receipt of a purchase; null if the calling player hasn't made it.
Ptr<HonouredReceipt> FindPurchase(Call& call, const std::string& transactionId);

}
