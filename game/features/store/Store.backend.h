#pragma once
#include "backend/Call.h"
#include "game/features/store/StoreRecords.h"

// How a feature's share sells through the store. A product is a row of `StoreProducts`, in any feature's rows. Without more it pays its
// `Amount` and `BonusAmount`, its `RewardItems` and its `VIPPoints`, once for each good receipt.
namespace Com::Velquor::Server {

// A purchase whose receipt is good. What `reply` says in `AmountRewarded` and `Rewards` is what the store grants.
struct Purchase {
    void AddReward(const std::string& itemId, std::int64_t amount);
    // Whether he was shown what has changed at that moment.
    bool IsFromBefore(std::int64_t moment) const { return orderTime < moment; }

    const Corvane::StoreProductVO& product;
    std::string transactionId, email;
    std::int64_t orderTime = 0;
    Corvane::ShownTerms shown; // what he has paid for
    Corvane::PurchaseStoreProductServiceResponse reply;
    // Whether the seller shows the wheel that multiplies a first purchase. True for what the store's window sells.
    bool hasFirstPurchaseWheel = false;
};

// What the products of one reward system do besides:
//
//     const ProductKind piggyBanks(StoreRewardSystemEnum::PiggyBank, {.deliver = [](Call& call, Purchase& purchase) {
//         purchase.reply.AmountRewarded = BreakBank(call);
//         purchase.hasFirstPurchaseWheel = true;
//     }});
struct ProductKind : Registered<ProductKind> {
    struct Set {
        // Changes the feature's documents and the reply, before anything is granted. The player has paid, perhaps days ago: give him
        // something fair rather than throw. Products of `DailyRewards` and `ChainSales` bring coins only by `AddReward`.
        void (*deliver)(Call&, Purchase&) = nullptr;
        // A free product has no receipt, so this alone keeps it from being taken twice. Without it none is given.
        bool (*isFreeProductDue)(Call&, const Corvane::StoreProductVO&) = nullptr;
    };
    ProductKind(Corvane::StoreRewardSystemEnum system, Set set) : system(system), set(set) {}

    Corvane::StoreRewardSystemEnum system;
    Set set;
};

// An event's share says which reward items belong to it. Like the store's tile, a purchase leaves them out unless the event that ran when
// it was ordered has a use for them.
struct EventItems : Registered<EventItems> {
    explicit EventItems(bool (*isMissing)(Call&, const std::string& itemId, DateTime orderTime)) : isMissing(isMissing) {}
    bool (*isMissing)(Call&, const std::string& itemId, DateTime orderTime);
};

// Runs after the grant of every purchase, to count it or to add a share to its reply: `purchase.reply.Shares.Add(ClansShare{…})`. The
// client replaces its clan and its daily multiplier by what the reply has, so their shares add them every time.
struct PurchaseHook : Registered<PurchaseHook> {
    explicit PurchaseHook(void (*run)(Call&, Purchase&)) : run(run) {}
    void (*run)(Call&, Purchase&);
};

// Lists offers that the player has now, for his payload and for the reply to each purchase, after its hooks.
struct OfferSource : Registered<OfferSource> {
    using Offers = List<Ptr<Corvane::StoreOfferTO>>;
    explicit OfferSource(Offers (*list)(Call&)) : list(list) {}
    Offers (*list)(Call&);
};

// What the backend keeps of a receipt that it has honoured. If the receipt comes again, the player may never have seen what it has brought.
struct HonouredReceipt {
    std::string PlayerId, ProductId; // the row's `Id`
    std::int64_t Coins = 0, Time = 0;
    List<Ptr<Corvane::StorageItemSTO>> Rewards;
    std::string UpsellWheelId, FPBWheelId;

    FIELDS(HonouredReceipt, void, PlayerId, ProductId, Coins, Time, Rewards, UpsellWheelId, FPBWheelId)
};

// Empty unless the calling player has made that purchase.
Ptr<HonouredReceipt> FindPurchase(Call& call, const std::string& transactionId);

}
