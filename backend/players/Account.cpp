/*
 * Books what a player gains and pays, by item id. An id is first compared with the balances named
 * in the configuration, which go through the inherited ledger; otherwise the registered keepers
 * are asked, then the general inventory, and an id that nobody knows throws. The overrides give
 * the ledger its levels, gem bands and rates from the configuration. VIP points are kept per
 * period, and points earned after a period's end wait separately until `TurnVipPeriod` moves them.
 */
#include "backend/players/Account.h"
#include "backend/Dates.h"
#include "engine/core/Log.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "game/data/economy/GemsConversionVO.h"
#include "game/data/economy/PlayerLevelVO.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// The player's items, except those that a feature keeps in a document of its own.
struct Inventory {
    Dictionary<std::string, std::int64_t> Items;

    FIELDS(Inventory, void, Items)
};

// A result below zero becomes 0, so 3 and -5 give 0. Taking too much is thus not reported here;
// `Charge` compares with the holdings beforehand.
void AddTo(std::int64_t& count, std::int64_t amount) { count = std::max<std::int64_t>(Saturate::Add(count, amount), 0); }

// A plain `Set`, not a registered `ItemKeeper`, so that `KeeperOf` can try it last. A feature's
// keeper therefore wins even if its item also has a row in EconomyItems.
constexpr ItemKeeper::Set InInventory{
    .keeps = [](Call& call, const std::string& itemId) { return call.Config().Rows<EconomyItemVO>("EconomyItems").Contains(itemId); },
    .count = [](Call& call, const std::string& itemId) { return call.Player().Get<Inventory>()->Items.Get(itemId); },
    .add = [](Call& call, const std::string& itemId,
              std::int64_t amount) { AddTo(call.Player().Get<Inventory>()->Items.Ensure(itemId), amount); }};

// Where the VIP points of the current period are counted: in `Points`, or in `NextPoints` if a period has ended and `TurnVipPeriod` hasn't
// begun the next one yet.
std::int64_t VipPoints::*RunningPoints(Call& call) {
    // The end itself belongs to the next period: with `PeriodEnd` 1000, points earned at 999 go to
    // `Points`, and at 1000 to `NextPoints`. Before the first period the end is 0, and `Points` is
    // used.
    const std::int64_t end = call.Player().Peek<VipPoints>().PeriodEnd;
    return end != 0 && end <= call.Now() ? &VipPoints::NextPoints : &VipPoints::Points;
}

std::int64_t VipPointsOf(Call& call) { return call.Player().Peek<VipPoints>().*RunningPoints(call); }

// Makes VIP points an ordinary item for `Grant`, `Holds` and `Charge`. Counting and adding both go
// through `RunningPoints`, so they agree on the field even when a period is over but not yet
// turned.
const ItemKeeper
    vipPointsKeeper({.keeps = [](Call& call, const std::string& itemId) { return itemId == call.Config().Setting("VipPointsId"); },
                     .count = [](Call& call, const std::string&) { return VipPointsOf(call); },
                     .add = [](Call& call, const std::string&,
                               std::int64_t amount) { AddTo((*call.Player().Get<VipPoints>()).*RunningPoints(call), amount); }});

const ItemKeeper::Set& KeeperOf(Call& call, const std::string& itemId) {
    for (const ItemKeeper* keeper : ItemKeeper::All())
        if (keeper->set.keeps(call, itemId)) return keeper->set;
    if (!InInventory.keeps(call, itemId)) Throw(Format("There is no item \"{0}\"", itemId));
    return InInventory;
}

}

// `Get` rather than `Peek`, as the ledger changes this record in place through `Wallet`. Even an
// account that is only read therefore marks the stats document as touched.
Account::Account(Call& call) : call(call), stats(call.Player().Get<PlayerStatsTO>()) {}

void Account::Bet(std::int64_t coins, bool earnsFragments) {
    AppendRegularCurrency(Saturate::Subtract(0, coins));
    CoinsSpendingToLoyaltyFragments(coins, earnsFragments);
}

void Account::CountJackpot(std::int64_t coins) {
    ++stats->TotalJackpotWon;
    std::int64_t& biggest = call.Player().Get<BiggestJackpot>()->Coins;
    biggest = std::max(biggest, coins);
}

std::optional<Account::Holding> Account::HoldingOf(const std::string& itemId) const {
    // Pairs the name of a setting with a balance, since the item ids themselves are configurable.
    // If two settings held the same id, the earlier row would win.
    constexpr std::pair<const char*, Holding> settings[] = {{"RegularCurrencyId", Holding::Coins},
                                                            {"PremiumCurrencyId", Holding::Gems},
                                                            {"InvitationalCurrencyId", Holding::InvitationalChips},
                                                            {"XPId", Holding::XP},
                                                            {"LoyaltyFragmentsId", Holding::LoyaltyFragments}};
    for (const auto& [setting, holding] : settings)
        if (call.Config().Setting(setting) == itemId) return holding;
    return std::nullopt;
}

void Account::Grant(const List<Ptr<StorageItemSTO>>& rewards) {
    for (const Ptr<StorageItemSTO>& reward : rewards) Grant(reward->StorageItemId, reward->AmountToStore);
}

void Account::Grant(const std::string& itemId, std::int64_t amount) {
    if (const std::optional<Holding> holding = HoldingOf(itemId)) Add(*holding, amount);
    else KeeperOf(call, itemId).add(call, itemId, amount);
}

std::int64_t Account::Holds(const std::string& itemId) const {
    const std::optional<Holding> holding = HoldingOf(itemId);
    return holding ? Stats().*BalanceOf(*holding) : KeeperOf(call, itemId).count(call, itemId);
}

void Account::Charge(const std::string& itemId, std::int64_t amount) {
    // A negative price is refused too, because its negation below would hand out items instead of
    // taking them. With 50 held, a price of 50 passes and 51 is refused.
    if (amount < 0 || amount > Holds(itemId)) RefuseDeviceBehind(Format("The player cannot pay {0} {1}", amount, itemId));
    Grant(itemId, -amount);
}

void Account::TurnVipPeriod() {
    // At least one day: with a length of 0, the loop below would never get past the present time.
    const std::int64_t length = std::max<std::int64_t>(call.Config().WholeSetting("VIPStatusDurationInDays"), 1) * Dates::DayMs;
    VipPoints& vip = *call.Player().Get<VipPoints>();
    if (vip.PeriodEnd == 0) vip.PeriodEnd = call.Now() + length;
    // Runs once for each period that has ended, so a long absence is caught up in one call. Points
    // 300 and NextPoints 40 become FormerPoints 300 and Points 40; a second missed period makes
    // that FormerPoints 40 and Points 0. The inner exchange empties `NextPoints` before its old
    // value replaces `Points`.
    for (; vip.PeriodEnd <= call.Now(); vip.PeriodEnd += length)
        vip.FormerPoints = std::exchange(vip.Points, std::exchange(vip.NextPoints, 0));
}

Ptr<VIPTierVO> Account::VipTier() const {
    const VipPoints& vip = call.Player().Peek<VipPoints>();
    // `NextPoints` counts as well, so a player can rise before the period is turned. He cannot
    // fall until then, as the older points stay in the comparison.
    return TierReachedBy(std::max({vip.FormerPoints, vip.Points, vip.NextPoints}));
}

Ptr<VIPTierVO> Account::TierReachedBy(std::int64_t points) const {
    Ptr<VIPTierVO> reached;
    // The highest `Level` wins, whatever the order of the rows. Null if even the lowest
    // requirement isn't met, which `VipLevel` and `GemCap` turn into 0.
    for (const auto& [id, tier] : call.Config().Rows<VIPTierVO>("VIPTiers"))
        if (tier->PointRequired <= points && (!reached || tier->Level > reached->Level)) reached = tier;
    return reached;
}

Ptr<PlayerStatsTO> Account::RecordForClient() const {
    const auto record = Create<PlayerStatsTO>(*stats);
    // Set on the copy only; in `*stats` the secret would be written into the stored document.
    record->PlayerSecret = call.Player().Secret();
    return record;
}

Ptr<VIPStatusTO> Account::VipStatus() const {
    // The two tiers can differ: with 300 former and 40 running points, `VIPTierVO` follows the 300
    // and `VIPTierVOByPoints` the 40.
    return Create<VIPStatusTO>(VIPStatusTO{.PlayerId = stats->PlayerId,
                                           .VIPTierVO = VipTier(),
                                           .EndTime = call.Player().Peek<VipPoints>().PeriodEnd,
                                           .CurrentVIPPoint = VipPointsOf(call),
                                           .VIPTierVOByPoints = TierReachedBy(VipPointsOf(call))});
}

int Account::VipLevel() const {
    const Ptr<VIPTierVO> tier = VipTier();
    return tier ? tier->Level : 0;
}

std::int64_t Account::GemCap() const {
    const Ptr<VIPTierVO> tier = VipTier();
    return tier ? tier->GemCap : 0;
}

const Rules::LevelStep* Account::FindLevel(int level) const {
    // The rows are keyed by id, not by level number, hence the search. `FindLevelById` can look
    // its row up directly.
    for (const auto& [id, row] : call.Config().Rows<PlayerLevelVO>("PlayerLevels"))
        if (row->PlayerLevel == level) return row.Get();
    return nullptr;
}

const Rules::LevelStep* Account::FindLevelById(const std::string& id) const {
    return call.Config().Rows<PlayerLevelVO>("PlayerLevels").Get(id).Get();
}

const Rules::GemBand* Account::FindGemBand(std::int64_t lifeTimeGems) const {
    for (const auto& [id, band] : call.Config().Rows<GemsConversionVO>("GemsConversion"))
        if (band->Contains(lifeTimeGems)) return band.Get();
    // Null means that no band applies, the case for which `FragmentsPerGemOutsideBands` has a
    // rate.
    return nullptr;
}

// A setting that isn't a number gives the rate 0 instead of an exception.
float Account::Rate(const std::string& setting) const { return Parse::Float(call.Config().Setting(setting)).value_or(0); }

// Grants the rewards of a new level. An unknown reward is logged and skipped, as in the client. If it made the bet fail, the player could
// never get beyond this level.
void Account::OnLevelReached(const Rules::LevelStep& level) {
    // The cast holds because both `FindLevel` and `FindLevelById` return rows of PlayerLevels.
    // Each reward has its own guard, so one that fails doesn't cost the player the others.
    static_cast<const PlayerLevelVO&>(level).ForEachReward(
        [this](const std::string& itemId, int amount) { Guarded([&] { Grant(itemId, amount); }); });
}

void Account::OnUnknownLevel(int level) {
    Log::Error(Format("The player {0} has the level {1}, which has no row", stats->PlayerId, level));
}

}
