#include "game/features/store/StoreTerms.backend.h"

#include "backend/Schedule.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "engine/core/values/WeightedDraw.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// The store's sales change every five hours. A day isn't a multiple of that, so a player who always comes at the same hour finds different
// sales.
constexpr Schedule TimedSales{.length = TimeSpan::FromHours(5)};
constexpr Schedule UpsellCampaigns{.length = TimeSpan::FromDays(7)};

// What the backend stores about the player's purchases.
struct StoreCustomer {
    List<std::string> RecentProductIds; // the last products that he has paid for, oldest first
    LastPurchase Last;
    std::int64_t CentsBesides = 0;     // cents paid for products that don't count as a first purchase of coins
    std::int64_t FirstOrderTime = 0;   // when he ordered his first coins
    std::string ForcedSale, NextWedge; // set by the commands `sale` and `wedge`

    FIELDS(StoreCustomer, void, RecentProductIds, Last, CentsBesides, FirstOrderTime, ForcedSale, NextWedge)
};

int VipPercent(Call& call) {
    const Ptr<VIPTierVO> tier = Account(call).VipStatus()->VIPTierVO;
    return tier && call.Config().FlagSetting("LoyaltyAllowVIPCoinBonus") ? tier->StoreBonus : 0;
}

Ptr<StoreSaleVO> SaleFor(Call& call, std::int64_t time) {
    const auto& sales = call.Config().Rows<StoreSaleVO>("StoreSales");
    if (const std::string& forced = call.Player().Get<StoreCustomer>()->ForcedSale; !forced.empty()) return sales.Get(forced);
    if (IsNewToCoins(call) && sales.Contains(StoreSaleProductTO::NonPayer)) return sales[StoreSaleProductTO::NonPayer];
    const auto timed = sales.Values().Where([](const Ptr<StoreSaleVO>& sale) { return sale->Id != StoreSaleProductTO::NonPayer; });
    return timed.IsEmpty() ? nullptr : TimedSales.Latest(time).Pick(timed);
}

List<Ptr<StoreSaleProductTO>> SaleEntries(Call& call, std::int64_t time) {
    const Ptr<StoreSaleVO> sale = SaleFor(call, time);
    if (!sale) return {};
    const bool isEndless = sale->Id == StoreSaleProductTO::NonPayer;
    const std::int64_t end = isEndless ? 0 : TimedSales.Latest(time).end;
    return sale->ProductIds.Select([&](const std::string& productId) {
        return Create<StoreSaleProductTO>(StoreSaleProductTO{productId, sale->Multiplier, end, sale->Id, isEndless});
    });
}

// The chains of offers that run now. In a chain, each purchase is followed by the offer of the next one. All chains go on for at least a
// week, so that none ends while the player is in it.
List<Ptr<OfferUpSell>> Campaigns(Call& call) {
    const std::int64_t start = UpsellCampaigns.Latest(call.Now()).start / 1000, end = UpsellCampaigns.Next(call.Now()).end / 1000;
    return call.Config().Rows<OfferUpSellVO>("OfferUpSells").Values().Select([&](const Ptr<OfferUpSellVO>& row) {
        return Create<OfferUpSell>(OfferUpSell{row->Id, row->ProductIds, start, end, row->Rewards});
    });
}

// Picks a random wedge. The higher its multiplier, the less likely it is. Null if the table is empty.
template <class Wedge> Ptr<Wedge> SpinWheel(Call& call, const std::string& table) {
    const auto& wedges = call.Config().Rows<Wedge>(table);
    if (const auto forced = wedges.Get(std::exchange(call.Player().Get<StoreCustomer>()->NextWedge, {}))) return forced;
    Random random;
    WeightedDraw draw(random);
    Ptr<Wedge> won;
    for (const auto& [id, wedge] : wedges)
        if (draw.Takes(1.0 / std::max(wedge->Multiplier, 1))) won = wedge;
    return won;
}

// Spins the wheel that the player has bought, which multiplies coins. If he was offered the wheel after another purchase, these are the
// coins of that purchase, otherwise those of the wheel's own product.
void SellWheelSpin(Call& call, Purchase& purchase, const LastPurchase& before) {
    const auto last = call.Config().Rows<StoreProductVO>("StoreProducts").Get(before.ProductId);
    const std::int64_t base = last && last->UpSellProductId == purchase.product.Id ? before.Coins : purchase.reply.AmountRewarded;
    const auto wedge = SpinWheel<UpsellWheelVO>(call, "UpsellWheel");
    if (!wedge) return;
    purchase.reply.UpsellWheelId = wedge->Id;
    purchase.reply.AmountRewarded = Saturate::Multiply(base, std::int64_t(wedge->Multiplier));
}

// Pays the player who buys a product again because it was offered to him for more coins. If the store now pays even more for it, for
// example in a sale, he gets that.
void SellUpsellStep(Call& call, Purchase& purchase, const OfferUpSellReward& step) {
    PurchaseStoreProductServiceResponse& reply = purchase.reply;
    reply.AmountRewarded = std::max(reply.AmountRewarded, step.CoinsFor(purchase.product));
    reply.StoreMultiplier = 1;
    const auto wedge = step.HasWheelSpin ? SpinWheel<UpsellWheelVO>(call, "UpsellWheel") : nullptr;
    if (!wedge) return;
    OfferUpSellResponseParams& chain = *reply.OfferUpSellResponseParams;
    chain.OfferUpSellSpinMultiplier = wedge->Multiplier;
    chain.OfferUpSellBaseCoinAmount = reply.AmountRewarded;
    chain.OfferUpsellSpinBonusAmount = Saturate::Multiply(reply.AmountRewarded, std::int64_t(wedge->Multiplier));
    reply.AmountRewarded = Saturate::Add(reply.AmountRewarded, chain.OfferUpsellSpinBonusAmount);
}

// A chain offers a product again right after its purchase, each time for more coins. If this purchase was such a repetition, pays it.
// Returns the number of the next repetition to offer, or 0 for none. Leaves out those that bring no more coins than the store does.
int AdvanceChain(Call& call, Purchase& purchase, const LastPurchase& before) {
    const auto campaign = Campaigns(call).Find([&](const auto& one) { return one->ProductIds.Contains(purchase.product.ProductId); });
    if (!campaign) return 0;
    const std::int64_t atTile = purchase.reply.AmountRewarded;
    const int step = before.ProductId == purchase.product.Id && campaign->Rewards.HasIndex(before.UpsellStep) ? before.UpsellStep : 0;
    if (step > 0) SellUpsellStep(call, purchase, *campaign->Rewards[step]);
    int next = step + 1;
    while (campaign->Rewards.HasIndex(next) && campaign->Rewards[next]->CoinsFor(purchase.product) <= atTile) ++next;
    const bool goesOn = purchase.reply.StoreMultiplier == 1 && !purchase.reply.IsFirstPurchase && campaign->Rewards.HasIndex(next);
    return goesOn ? next : 0;
}

BaseServiceResponse ResetOfferUpsell(Call& call) {
    call.Player().Get<StoreCustomer>()->Last.UpsellStep = 0;
    return {};
}

std::string ForceSale(Call& call, const DevCommand::Words& words) {
    if (words[0] != "none" && words[0] != "usual") call.Config().Row<StoreSaleVO>("StoreSales", words[0]);
    call.Player().Get<StoreCustomer>()->ForcedSale = words[0] == "usual" ? "" : words[0];
    return "ok";
}

std::string ForceWedge(Call& call, const DevCommand::Words& words) {
    call.Player().Get<StoreCustomer>()->NextWedge = "WheelEntry_" + words[0];
    return "ok";
}

const ServiceMethod resetOfferUpsell("StoreService/resetOfferUpsellParams", ResetOfferUpsell);
const DevCommand storeCommands[] = {{"sale <id|none|usual>", ForceSale}, {"wedge <place>", ForceWedge}};

}

bool IsNewToCoins(Call& call) { return Account(call).Stats().TotalPayments <= call.Player().Get<StoreCustomer>()->CentsBesides; }

bool IsFirstPurchase(Call& call, const Purchase& purchase) {
    const std::int64_t firstOrderTime = call.Player().Get<StoreCustomer>()->FirstOrderTime;
    return !purchase.product.IsFree() && (IsNewToCoins(call) || purchase.IsFromBefore(firstOrderTime));
}

void CountPayment(Call& call, const Purchase& purchase) {
    const std::int64_t cents = (Decimal::From(purchase.product.Price) * 100).Round().ToLong();
    Account(call).Stats().TotalPayments += cents;
    StoreCustomer& customer = *call.Player().Get<StoreCustomer>();
    if (!purchase.hasFirstPurchaseWheel) customer.CentsBesides += cents;
    else if (purchase.reply.IsFirstPurchase) customer.FirstOrderTime = purchase.orderTime;
}

StoreSlice TellStoreTerms(Call& call) {
    StoreSlice slice{.StoreSale = SaleEntries(call, call.Now()),
                     .OfferUpSellConfig = Create<OfferUpSellConfig>(OfferUpSellConfig{Campaigns(call)})};
    const StoreCustomer& customer = *call.Player().Get<StoreCustomer>();
    slice.LastPurchase = customer.Last;
    slice.RecentTransactions = Text::Join(customer.RecentProductIds, "&");
    for (const OfferSource* source : OfferSource::All()) slice.StoreOffers.AddRange(source->list(call));
    return slice;
}

ShownTerms TermsAt(Call& call, const StoreProductVO& product, std::int64_t time) {
    return {.SaleMultiplier = SaleMultiplierOf(product, SaleEntries(call, time)),
            .VipPercent = VipPercent(call),
            .Last = call.Player().Get<StoreCustomer>()->Last};
}

void ApplyStoreTerms(Call& call, Purchase& purchase) {
    const StoreProductVO& product = purchase.product;
    const ShownTerms& shown = purchase.shown;
    PurchaseStoreProductServiceResponse& reply = purchase.reply;
    reply.StoreMultiplier = shown.SaleMultiplier;
    reply.AmountRewarded = product.CoinsAt(MultiplierOf(product, shown.SaleMultiplier, shown.VipPercent));
    reply.OfferUpSellResponseParams = Create<OfferUpSellResponseParams>();
    if (product.RewardSystemEnum() == StoreRewardSystemEnum::WheelMultiplier) SellWheelSpin(call, purchase, shown.Last);
    const int nextStep = reply.OfferUpSellResponseParams->PurchaseCounter = AdvanceChain(call, purchase, shown.Last);
    StoreCustomer& customer = *call.Player().Get<StoreCustomer>();
    customer.Last = {product.Id, reply.AmountRewarded, nextStep};
    if (!product.IsFree()) customer.RecentProductIds.Add(product.Id);
    if (customer.RecentProductIds.Count() > call.Config().WholeSetting("DynamicOfferPriceHistoryLength"))
        customer.RecentProductIds.RemoveAt(0);
}

void SpinFirstPurchaseWheel(Call& call, Purchase& purchase) {
    PurchaseStoreProductServiceResponse& reply = purchase.reply;
    if (!reply.IsFirstPurchase || !purchase.hasFirstPurchaseWheel || !call.Config().FlagSetting("AllowFirstPurchaseBonus")) return;
    const auto wedge = SpinWheel<FPBWheelVO>(call, "FPBWheel");
    if (!wedge) return;
    reply.FPBWheelId = wedge->Id;
    reply.AmountRewarded = Saturate::Multiply(reply.AmountRewarded, std::int64_t(wedge->Multiplier) + 1);
}

}
