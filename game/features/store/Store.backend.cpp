#include "game/features/store/Store.backend.h"

#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/scratchers/Scratchers.backend.h"
#include "game/features/store/StoreTerms.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

struct BuyWithEmailRequest {
    std::string appVersion, platform, productId, email, receipt, transactionId;

    FIELDS(BuyWithEmailRequest, void, appVersion, platform, productId, email, receipt, transactionId)
};

ProductKind::Set KindOf(const StoreProductVO& product) {
    for (const ProductKind* kind : ProductKind::All())
        if (kind->system == product.RewardSystemEnum()) return kind->set;
    return {};
}

StandInReceipt CheckReceipt(Call& call, const StoreProductVO& product, const BuyWithEmailRequest& request) {
    const auto receipt = StandInReceipt::Verify(request.receipt);
    if (!receipt) throw Refusal(ServicesErrorCodes::STORE_RECEIPT_NOT_AUTHENTICATED, "The app store has not signed this receipt");
    const bool isOfProduct =
        receipt->ProductId == product.ProductId || receipt->ProductId == Format("{0}.{1}", ApplicationIdentifier, product.ProductId);
    if (!isOfProduct || receipt->ApplicationId != ApplicationIdentifier || receipt->TransactionId != request.transactionId ||
        receipt->BuyerId != call.Player().Id())
        throw Refusal(ServicesErrorCodes::STORE_INVALID_PURCHASE, "The receipt is of another purchase");
    return *receipt;
}

// Throws if the player can't take the free product now. If the client still offered it, he has already taken it on another device.
void CheckFreeProduct(Call& call, const StoreProductVO& product, const std::string& transactionId) {
    const auto isDue = KindOf(product).isFreeProductDue;
    if (!transactionId.starts_with("Free-") || !product.IsActive || !isDue)
        throw Refusal(ServicesErrorCodes::STORE_INVALID_PURCHASE, "This product is not free");
    if (!isDue(call, product)) throw Refusal(ServicesErrorCodes::STORE_RECEIPT_ALREADY_FULFILLED, "This free product is not due");
}

bool IsSoldInStoreWindow(const StoreProductVO& product) {
    using enum StoreRewardSystemEnum;
    return List{Store, Offer, Bundle, OfferWithRaffle}.Contains(product.RewardSystemEnum());
}

void AddRewardItems(Call& call, Purchase& purchase) {
    const DateTime ordered = DateTime::FromUnixMilliseconds(purchase.orderTime);
    for (const auto& [itemId, amount] : purchase.product.CachedRewardItems())
        if (!EventItems::All().Any([&](const EventItems* event) { return event->isMissing(call, itemId, ordered); }))
            purchase.AddReward(itemId, amount);
}

void Deliver(Call& call, Purchase& purchase) {
    const StoreProductVO& product = purchase.product;
    PurchaseStoreProductServiceResponse& reply = purchase.reply;
    Account account(call);
    reply.ProductId = product.Id;
    reply.IsFirstPurchase = IsFirstPurchase(call, purchase);
    purchase.hasFirstPurchaseWheel = IsSoldInStoreWindow(product);
    AddRewardItems(call, purchase);
    ApplyStoreTerms(call, purchase);
    if (const auto deliver = KindOf(product).deliver) deliver(call, purchase);
    SpinFirstPurchaseWheel(call, purchase);

    if (product.PaysAmountRewarded()) account.Grant(call.Config().Setting("RegularCurrencyId"), reply.AmountRewarded);
    GrantWithScratchers(call, reply.Rewards, ScratcherWinSourceEnum::Store);
    account.Grant(call.Config().Setting("VipPointsId"), product.VIPPoints);
    CountPayment(call, purchase);

    for (const PurchaseHook* hook : PurchaseHook::All()) hook->run(call, purchase);
    reply.Slices.Add(TellStoreTerms(call));
    reply.VIPStatusTO = account.VipStatus();
    reply.PlayerTO = Create<PlayerStatsTO>(account.Stats());
}

PurchaseStoreProductServiceResponse RefuseUsed(const HonouredReceipt& receipt) {
    PurchaseStoreProductServiceResponse reply;
    reply.ResultCode = ServicesErrorCodes::STORE_RECEIPT_ALREADY_FULFILLED;
    reply.ErrorMsg = "This receipt was honoured before";
    reply.ProductId = receipt.ProductId;
    reply.AmountRewarded = receipt.Coins;
    reply.Rewards = receipt.Rewards;
    reply.UpsellWheelId = receipt.UpsellWheelId;
    reply.FPBWheelId = receipt.FPBWheelId;
    reply.IsFirstPurchase = !receipt.FPBWheelId.empty();
    return reply;
}

// Delivers a product that the player has paid for. This works for inactive products, too, as he may have paid before they became inactive.
PurchaseStoreProductServiceResponse BuyProductWithEmail(Call& call, const BuyWithEmailRequest& request) {
    const Ptr<StoreProductVO> product = call.Config().Rows<StoreProductVO>("StoreProducts").Get(request.productId);
    if (!product) throw Refusal(ServicesErrorCodes::STORE_PRODUCT_NOT_FOUND, "There is no such product");
    const StandInReceipt receipt = product->IsFree() ? StandInReceipt() : CheckReceipt(call, *product, request);

    Player& ledger = call.Core().Store().Shared();
    if (ledger.Has<HonouredReceipt>(request.transactionId)) return RefuseUsed(*ledger.Get<HonouredReceipt>(request.transactionId));
    if (product->IsFree()) CheckFreeProduct(call, *product, request.transactionId);

    const std::int64_t orderTime = receipt.OrderTime > 0 ? receipt.OrderTime : call.Now();
    Purchase purchase{.product = *product, .orderTime = orderTime, .shown = TermsAt(call, *product, orderTime)};
    if (!receipt.Terms.empty()) Guarded([&] { purchase.shown = *FromJson<ShownTerms>(receipt.Terms); });
    Deliver(call, purchase);
    const PurchaseStoreProductServiceResponse& reply = purchase.reply;
    *ledger.Get<HonouredReceipt>(request.transactionId) = {.PlayerId = call.Player().Id(),
                                                           .ProductId = product->Id,
                                                           .Coins = reply.AmountRewarded,
                                                           .Rewards = reply.Rewards,
                                                           .UpsellWheelId = reply.UpsellWheelId,
                                                           .FPBWheelId = reply.FPBWheelId};
    return reply;
}

PurchaseStoreProductServiceResponse BuyProduct(Call& call, const std::string&, const std::string&, const std::string& productId,
                                               const std::string& receipt, const std::string& transactionId) {
    return BuyProductWithEmail(call, {.productId = productId, .receipt = receipt, .transactionId = transactionId});
}

std::string SetPayments(Call& call, const DevCommand::Words& words) {
    Account(call).Stats().TotalPayments = Decimal::Parse(words[0]).value().ToLong();
    return "ok";
}

const ServiceMethod buyMethods[] = {{"StoreService/buyProduct", BuyProduct, RunsOnce},
                                    {"StoreService/buyProductWithEmail", BuyProductWithEmail, RunsOnce}};
const PlayerPayloadHook storeTerms([](Call& call, FetchPlayerServiceResponse& payload) { payload.Slices.Add(TellStoreTerms(call)); });
const DevCommand paidCommand("paid <cents>", SetPayments);

}

void Purchase::AddReward(const std::string& itemId, std::int64_t amount) {
    reply.Rewards.Add(Create<StorageItemSTO>(StorageItemSTO{itemId, amount}));
}

Ptr<HonouredReceipt> FindPurchase(Call& call, const std::string& transactionId) {
    Player& ledger = call.Core().Store().Shared();
    const auto receipt = ledger.Has<HonouredReceipt>(transactionId) ? ledger.Get<HonouredReceipt>(transactionId) : nullptr;
    return receipt && receipt->PlayerId == call.Player().Id() ? receipt : nullptr;
}

}
