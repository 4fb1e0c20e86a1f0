#pragma once
#include "backend/Call.h"
#include "game/features/store/StoreRecords.h"

// Lets other features sell products, which are rows of `StoreProducts` in any feature's rows file. By itself, a product pays its `Amount`
// and `BonusAmount`, its `RewardItems` and its `VIPPoints`, once for each valid receipt.
namespace Com::Velquor::Server {

// A purchase with a valid receipt. The store grants what `reply` has in `AmountRewarded` and `Rewards`.
struct Purchase {
    void AddReward(const std::string& itemId, std::int64_t amount);
    // Whether the player ordered before that moment, and was therefore shown what applied until then.
    bool IsFromBefore(std::int64_t moment) const { return orderTime < moment; }

    const Corvane::StoreProductVO& product;
    std::string transactionId, email;
    std::int64_t orderTime = 0;
    Corvane::ShownTerms shown; // the terms under which he has ordered
    Corvane::PurchaseStoreProductServiceResponse reply;
    // Whether the window that sells the product shows the first purchase's bonus wheel. True for the products of the store's window.
    bool hasFirstPurchaseWheel = false;
};

// What else happens when products of one reward system are bought:
//
//     const ProductKind piggyBanks(StoreRewardSystemEnum::PiggyBank, {.deliver = [](Call& call, Purchase& purchase) {
//         purchase.reply.AmountRewarded = BreakBank(call);
//         purchase.hasFirstPurchaseWheel = true;
//     }});
struct ProductKind : Registered<ProductKind> {
    struct Set {
        // Changes the feature's documents and `reply`, before anything is granted. Don't throw: the player has paid, perhaps days ago, and
        // must get something fair. Products of `DailyRewards` and `ChainSales` pay coins only through `AddReward`.
        void (*deliver)(Call&, Purchase&) = nullptr;
        // Whether the player may take the free product now. As it has no receipt, only this prevents that he takes it twice. If this is
        // null, there are no free products.
        bool (*isFreeProductDue)(Call&, const Corvane::StoreProductVO&) = nullptr;
    };
    ProductKind(Corvane::StoreRewardSystemEnum system, Set set) : system(system), set(set) {}

    Corvane::StoreRewardSystemEnum system;
    Set set;
};

// Says which reward items belong to an event. A purchase leaves such items out if the event didn't use them when the player ordered, just
// as the store's tile did.
struct EventItems : Registered<EventItems> {
    explicit EventItems(bool (*isMissing)(Call&, const std::string& itemId, DateTime orderTime)) : isMissing(isMissing) {}
    bool (*isMissing)(Call&, const std::string& itemId, DateTime orderTime);
};

// Runs after each purchase was granted, for example to add a share to the reply: `purchase.reply.Shares.Add(ClansShare{…})`. The client
// replaces its clan and its daily multiplier by what the reply has, so that their shares must always be added.
struct PurchaseHook : Registered<PurchaseHook> {
    explicit PurchaseHook(void (*run)(Call&, Purchase&)) : run(run) {}
    void (*run)(Call&, Purchase&);
};

// Lists offers that the player has now. They are part of his payload, and of the reply to each purchase.
struct OfferSource : Registered<OfferSource> {
    using Offers = List<Ptr<Corvane::StoreOfferTO>>;
    explicit OfferSource(Offers (*list)(Call&)) : list(list) {}
    Offers (*list)(Call&);
};

// What the backend stores about a purchase that it has granted. If the receipt comes again, this is the reply, as the first one may have
// been lost.
struct HonouredReceipt {
    std::string PlayerId, ProductId; // the row's `Id`
    std::int64_t Coins = 0, Time = 0;
    List<Ptr<Corvane::StorageItemSTO>> Rewards;
    std::string UpsellWheelId, FPBWheelId;

    FIELDS(HonouredReceipt, void, PlayerId, ProductId, Coins, Time, Rewards, UpsellWheelId, FPBWheelId)
};

// Null if the calling player hasn't made this purchase.
Ptr<HonouredReceipt> FindPurchase(Call& call, const std::string& transactionId);

}
