#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Bots.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/clans/server/ClanRules.backend.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/store/Store.backend.h"

// The clan's piggy bank, which members fill with their bets and break with a purchase. Once one has broken it, the others can do so, too,
// for some time (the frenzy). After that time, each member who has broken the bank gets a chest of coins. This file also has the purchases
// that members share with their clan.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr std::int64_t SavedPercentOfBet = 10;

std::int64_t PointsFor(Call& call, const StoreProductVO& product) {
    return (Decimal::From(product.Price) * call.Config().WholeSetting("ClansXPPriceMultiplier")).Round().ToLong();
}

// Adds a part of the bet to the clan's bank. It doesn't cost the player anything. Bets in chips don't count.
void SaveForClan(Call& call, const Spin& spin, JsonValue&) {
    if (spin.IsForChips() || spin.cost == 0) return;
    if (const Ptr<Clan> clan = ClanOf(call)) FillBank(call, *clan, Saturate::Multiply(spin.cost, SavedPercentOfBet) / 100);
}

// The inbox message that brings a chest to each member who has broken the clan's piggy bank.
InboxMessageTO ChestOf(const Clan& clan, std::int64_t coins) {
    return {.TemplateId = "ClanPiggyBankBreakBonus", .RewardAmount = coins, .ClanName = clan.ClanName, .ClanLogo = clan.Logo};
}

// Delivers a break of the clan's piggy bank that the player has bought: he gets the coins in it. If he has left the clan, or if the bank
// now holds less than he was shown, it stays whole, and he gets the coins that he was shown.
void DeliverBank(Call& call, Purchase& purchase) {
    const std::string& playerId = call.Player().Id();
    const Ptr<Clan> clan = ClanOf(call);
    const ShownTerms& shown = purchase.shown;
    std::int64_t& coins = purchase.reply.AmountRewarded;
    // Add the points before `BreakBank`, which sends the clan's record to the members.
    if (clan) AddClanXp(call, *clan, playerId, PointsFor(call, purchase.product));
    if (clan && clan->PiggyBankAmount >= shown.BankCoins) return void(coins = BreakBank(call, *clan, playerId));
    coins = std::max<std::int64_t>(shown.BankCoins, BankRowOf(call, 1).Capacity);
    if (!clan || shown.ChestCoins == 0) return;
    PostToInbox(call, ChestOf(*clan, shown.ChestCoins));
    purchase.reply.Slices.Add(InboxSlice{InboxOf(call)});
}

// What the clan has got from a purchase. Stored under the purchase's transaction id.
struct SharedPurchase {
    std::int64_t Coins = 0, Points = 0;

    FIELDS(SharedPurchase, void, Coins, Points)
};

// Shares a purchase with the player's clan, but only once. If the client repeats the request, the reply says what was shared the first
// time.
RedeemClanPurchaseShareResponse RedeemPurchaseShare(Call& call, const std::string& transactionId) {
    using enum StoreRewardSystemEnum;
    const Ptr<HonouredReceipt> receipt = FindPurchase(call, transactionId);
    const auto product = receipt ? call.Config().Rows<StoreProductVO>("StoreProducts").Get(receipt->ProductId) : nullptr;
    if (!product || !List{Store, Offer, Bundle, WheelMultiplier, OfferWithRaffle}.Contains(product->RewardSystemEnum()))
        throw Refusal(ServicesErrorCodes::STORE_INVALID_PURCHASE, "There is no such purchase to share");

    Player& ledger = call.Core().Store().Shared();
    const bool isNew = !ledger.Has<SharedPurchase>(transactionId);
    const Ptr<SharedPurchase> shared = ledger.Get<SharedPurchase>(transactionId);
    if (const Ptr<Clan> clan = ClanOf(call); clan && isNew) {
        shared->Points = PointsFor(call, *product);
        shared->Coins = SharePurchase(call, *clan, call.Player().Id(), receipt->Coins, shared->Points);
    }

    const ClansSlice own = ClansSliceOf(call);
    RedeemClanPurchaseShareResponse reply;
    reply.AmountShared = shared->Coins;
    reply.ClanXp = shared->Points;
    reply.ClanTO = own.ClanTO;
    reply.ClanMemberTO = own.PlayerClanInfoTO;
    return reply;
}

// Sends the player the chests that he gets for breaking clans' piggy banks, even if he has left the clan since. `FindClan` does that for a
// clan if its chests are due.
void PostDueChests(Call& call) {
    Player& clans = call.Core().Store().Shared();
    for (const std::string& clanId : clans.Keys<Clan>())
        if (clans.Peek<Clan>(clanId).PiggyBankFrenzyContributors.Contains(call.Player().Id())) FindClan(call, clanId);
}

const SpinHook clanSavings({.answer = SaveForClan});
const ProductKind clanBanks(StoreRewardSystemEnum::ClanPiggyBank, {.deliver = DeliverBank});
const PurchaseHook clanAfterPurchase([](Call& call, Purchase& purchase) { purchase.reply.Slices.Add(ClansSliceOf(call)); });
const DueHook clanChests(PostDueChests);
const ServiceMethod redeemPurchaseShare("StoreService/redeemClanPurchaseShare", RedeemPurchaseShare);

}

const ClanPiggyBankConfigVO& BankRowOf(Call& call, std::int64_t level) {
    return *RowOfClanLevel(call.Config().Rows<ClanPiggyBankConfigVO>("ClanPiggyBankConfig").Values(), level);
}

std::int64_t FrenzyMs(Call& call) {
    return std::int64_t(call.Config().RealSetting("ClanPiggyBankBreakBonusWindowInHours") * Dates::HourMs);
}

void FillBank(Call& call, Clan& clan, std::int64_t coins) {
    if (clan.IsPiggyBankBroken) return;
    const ClanPiggyBankConfigVO& bank = BankRowOf(call, clan.Level);
    clan.PiggyBankAmount = std::min(Saturate::Add(std::max(clan.PiggyBankAmount, bank.SeedAmount), coins), bank.Capacity);
}

// Breaks the clan's piggy bank for a member, and returns the coins that the member gets. The bank keeps its coins for some time after the
// first break (the frenzy), so all who break it get the same. Each break also adds coins to the chest that they all get after that time.
std::int64_t BreakBank(Call& call, Clan& clan, const std::string& memberId) {
    if (!std::exchange(clan.IsPiggyBankBroken, true)) {
        clan.PiggyBankBrokenAtLevel = clan.Level;
        clan.PiggyBankResetsAt = call.Now() + FrenzyMs(call);
    }
    const ClanPiggyBankConfigVO& bank = BankRowOf(call, clan.PiggyBankBrokenAtLevel);
    clan.PiggyBankExtraAmount = std::min(clan.PiggyBankExtraAmount + bank.ExtraAmountPerBreak, bank.TotalExtraAmountMax);
    clan.PiggyBankFrenzyContributors.Add(memberId);

    AnnounceClanChange(call, clan, {.senderId = memberId});
    for (const ClanHook* hook : ClanHook::All())
        if (hook->set.bankBroken) hook->set.bankBroken(call, clan, memberId);
    return clan.PiggyBankAmount;
}

// Ends the time in which members could break the clan's piggy bank. Each player who did so finds a chest of coins in his inbox, even if he
// has left the clan since.
void EndFrenzy(Call& call, Clan& clan) {
    const List<std::string> breakers = std::exchange(clan.PiggyBankFrenzyContributors, {});
    InboxMessageTO chest = ChestOf(clan, std::exchange(clan.PiggyBankExtraAmount, 0));
    chest.ClanParticipationCount = breakers.Count();
    clan.IsPiggyBankBroken = false;
    clan.PiggyBankAmount = clan.PiggyBankResetsAt = 0; // `PiggyBankBrokenAtLevel` stays, as old messages in the chat still need it
    FillBank(call, clan, 0);
    for (int i = 0; i < breakers.Count(); ++i) {
        if (IsBot(breakers[i]) || breakers.IndexOf(breakers[i]) < i) continue;
        if (std::optional<Call> asBreaker = CallOf(call.Core(), breakers[i])) PostToInbox(*asBreaker, chest);
    }
}

std::int64_t SharePurchase(Call& call, Clan& clan, const std::string& memberId, std::int64_t coinsBought, std::int64_t points) {
    const std::int64_t coins = (Decimal(coinsBought) * Decimal::From(LevelRowOf(call, clan).PurchaseShareConversionRate)).ToLong();
    if (coins > 0)
        PostToClan(call, clan,
                   {.TemplateId = "ClanSharePurchase", .RewardAmount = coins, .ClanMemberName = clan.GetMemberNameById(memberId)},
                   {memberId});
    AddClanXp(call, clan, memberId, points);
    AnnounceClanChange(call, clan, {.type = ClanUpdateMessageTypeEnum::PurchaseShared, .senderId = memberId, .loadInbox = true});
    for (const ClanHook* hook : ClanHook::All())
        if (hook->set.purchaseShared) hook->set.purchaseShared(call, clan, memberId, coins);
    return coins;
}

}
