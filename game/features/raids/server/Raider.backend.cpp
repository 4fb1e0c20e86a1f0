#include "game/features/raids/server/Raider.backend.h"

#include "backend/Schedule.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "engine/core/values/Saturate.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"

#include <cmath>

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr int BadRequest = 400, NotFound = 404, Conflict = 409;

// The events last from Monday to Monday, with a pause of five minutes between them.
constexpr Schedule RaidWeeks{
    .length = TimeSpan::FromMinutes(7 * 24 * 60 - 5), .pause = TimeSpan::FromMinutes(5), .offset = TimeSpan::FromHours(4 * 24)};
// Requests are still accepted for this long after the event's end, as the player may have sent them just before.
constexpr std::int64_t GraceMs = 60'000;

// How many of a hundred spins pay each row of "RaidSlotSymbolsPayout". On average, a spin wins less than half of the energy that it costs,
// so the player's energy runs out in the end.
constexpr std::pair<const char*, int> Odds[] = {{"RaidNoMatch", 49}, {"RaidCoins", 16},  {"RaidSack", 7}, {"RaidBolt", 6},
                                                {"RaidGuard", 6},    {"RaidSwords", 11}, {"RaidStash", 5}};
constexpr int ReelCount = 3, MostMultiplier = 10;

// How an enemy's coins are spread over the five chests that a raid offers, in percent.
constexpr int ChestShares[] = {0, 10, 20, 30, 40};
// The coins in the raids, which are multiplied for players with larger bets. An enemy has at least `LeastLoot`, and the best bots have up
// to `KeenBotStash` more. For a chest that a shield protects, the player gets `Consolation`.
constexpr std::int64_t Consolation = 2'500, LeastLoot = 5'000, KeenBotStash = 30'000;
constexpr double BotShieldChance = 0.3, RivalChance = 0.5;
constexpr int RememberedRaids = 6;
constexpr std::int64_t PeaceSeconds = 20 * 60;

const Dictionary<std::string, Ptr<RaidSlotSymbolsPayoutVO>>& PayoutsOf(const Call& call) {
    return call.Config().Rows<RaidSlotSymbolsPayoutVO>("RaidSlotSymbolsPayout");
}

std::int64_t Boosted(std::int64_t amount, std::int64_t multiplier, double boost) {
    return std::llround(double(Saturate::Multiply(amount, multiplier)) * boost);
}

void Remember(List<AttackerInfo>& raids, const AttackerInfo& raid) {
    raids.Insert(0, raid);
    if (raids.Count() > RememberedRaids) raids.TakeLast();
}

}

Raider::Raider(const Call& call)
    : call(call), ledger(call.Player().Get<RaidLedger>()), now(call.Now() / 1000), energy(Item("RaidEnergyCurrencyId")),
      coins(Item("RaidCoinCurrencyId")), shields(Item("RaidShieldCurrencyId")) {
    if (ledger->Items.IsEmpty()) {
        ledger->Items.Set(energy, call.Config().WholeSetting("RaidsMaxFreeEnergy"));
        ledger->Items.Set(coins, call.Config().WholeSetting("RaidSeedCoins"));
        for (const std::string& item : {shields, Item("RaidAttackCurrencyId"), Item("RaidChestCurrencyId")}) ledger->Items.Set(item, 0);
    }
    Refill();
}

void Raider::Refill() {
    const EnergyRefill refill{call.Config().WholeSetting("RaidsMaxFreeEnergy"), call.Config().WholeSetting("RaidEnergyRefillTimeSec")};
    ledger->Items.Ensure(energy) += refill.Take(Holds(energy), ledger->NextRefill, now);
}

void Raider::Add(const std::string& item, std::int64_t amount) {
    const std::int64_t most = item == shields ? call.Config().WholeSetting("RaidMaxShields") : Saturate::Largest;
    ledger->Items.Set(item, std::clamp<std::int64_t>(Saturate::Add(Holds(item), amount), 0, most));
    if (item == energy) Refill();
}

void Raider::Spend(const std::string& item, std::int64_t amount) {
    if (const Occurrence week = RaidWeeks.Latest(call.Now()); call.Now() >= week.end + GraceMs) throw Refusal(Conflict, "No raid is on");
    if (Holds(item) < amount) throw Refusal(Conflict, Format("The player has too little {0}", item));
    Add(item, -amount);
    ledger->LastPlayed = now;
}

std::int64_t Raider::Lootable() const { return std::max<std::int64_t>(Holds(coins) - call.Config().WholeSetting("RaidSeedCoins"), 0); }

double Raider::VipBoost() { return (10 + Account(call).VipLevel()) / 10.0; }

RaidEventInfo Raider::Info() {
    const Occurrence latest = RaidWeeks.Latest(call.Now()), week = latest.IsRunning(call.Now()) ? latest : RaidWeeks.Next(call.Now());
    RaidEventInfo info;
    info.eventId = Format("raid{0}", week.number);
    info.startTimeStamp = week.start / 1000;
    info.endTimeStamp = week.end / 1000;
    info.userRaidData = {.playerId = call.Player().Id(),
                         .nextEnergyRefillTime = ledger->NextRefill,
                         .attackerList = ledger->Attackers,
                         .vipBoost = VipBoost(),
                         .nextRequestId = ToText(++ledger->LastRequestId)};
    for (const auto& [item, amount] : ledger->Items) info.userRaidData.storageItemList.Add({item, amount});
    ledger->HasLostShieldUnseen = false;
    return info;
}

std::string Raider::DrawWin() const {
    int lot = Random::Shared().Index(100);
    const auto* drawn = std::ranges::find_if(Odds, [&](const auto& odds) { return (lot -= odds.second) < 0; });
    // The client notices a lost shield only by the smaller number of shields. So the reply that tells of the loss can't bring a new shield.
    const bool hidesLoss = ledger->HasLostShieldUnseen && PayoutsOf(call)[drawn->first]->RewardItem == shields;
    return hidesLoss ? Odds[0].first : drawn->first;
}

// The symbols that the reels show: three times `symbol` or, if it is empty, three random ones that aren't all equal.
List<std::string> Raider::ReelsFor(const std::string& symbol) const {
    auto reels = List<std::string>::Filled(ReelCount, symbol);
    if (!symbol.empty()) return reels;
    List<std::string> symbols = PayoutsOf(call).Values().Select([](const auto& row) { return row->SlotSymbol; });
    symbols.Remove("");
    for (std::string& shown : reels) {
        if (&shown == &reels.Last() && reels[0] == reels[1]) symbols.Remove(reels[0]);
        shown = Random::Shared().Pick(symbols);
    }
    return reels;
}

// Pays a spin's reward. A larger bet brings more coins, energy and shields at once. For attacks and chests, it counts only when the player
// uses them. For each shield beyond the limit he gets a point of energy.
void Raider::Pay(const RaidSlotSymbolsPayoutVO& row, RaidSpinResult& result) {
    const std::string& item = row.RewardItem;
    const bool isMultiplied = item == coins || item == energy || item == shields;
    std::int64_t amount = Boosted(row.RewardAmount, isMultiplied ? result.betMultiplier : 1, item == coins ? VipBoost() : 1);
    if (item == shields) {
        const std::int64_t spare = std::max<std::int64_t>(Holds(shields) + amount - call.Config().WholeSetting("RaidMaxShields"), 0);
        amount -= spare;
        result.returnedEnergy += spare;
        Add(energy, spare);
    }
    Add(item, amount);
    if (amount > 0) result.rewards.Add({item, amount});
}

SpinResponse Raider::Spin(std::int64_t multiplier) {
    if (multiplier < 1 || multiplier > MostMultiplier) throw Refusal(BadRequest, "There is no such bet");
    Spend(energy, multiplier);
    ledger->Multiplier = multiplier;

    SpinResponse reply;
    RaidSpinResult& result = reply.spinResult = {.playerId = call.Player().Id(), .betMultiplier = multiplier};
    const List<std::string> wins = Text::Split(ledger->NextWins.IsEmpty() ? DrawWin() : ledger->NextWins.TakeAt(0), '+');
    for (const std::string& win : wins) Pay(*PayoutsOf(call)[win], result);
    result.winSymbol = wins.First();
    result.reelSet =
        ledger->NextReelSet.IsEmpty() ? ReelsFor(PayoutsOf(call)[result.winSymbol]->SlotSymbol) : std::exchange(ledger->NextReelSet, {});
    result.requestId = ToText(ledger->SpentRequestId);
    reply.raidEventInfo = Info();
    return reply;
}

OpenStashResponse Raider::OpenStash() {
    Spend(Item("RaidChestCurrencyId"), 1);
    const bool isMultiplied = call.Config().FlagSetting("RaidsEnableStashMultiplierAnimation");
    OpenStashResponse reply;
    reply.totalCoinsAdded = Saturate::Multiply(Holds(coins), isMultiplied ? ledger->Multiplier : 1);
    Account(call).Win(reply.totalCoinsAdded);
    ledger->Items.Set(coins, call.Config().WholeSetting("RaidSeedCoins"));
    reply.raidEventInfo = Info();
    return reply;
}

Raider Raider::Enemy(const std::string& id) const {
    const std::optional<Call> enemy = id == call.Player().Id() ? std::nullopt : CallOf(call.Core(), id);
    if (!enemy) throw Refusal(NotFound, "There is no such enemy");
    return Raider(*enemy);
}

EnemyUserInfo Raider::AsEnemy() const {
    const PlayerStatsTO& stats = *call.Player().Get<PlayerStatsTO>();
    EnemyUserInfo info;
    info.playerId = stats.PlayerId;
    info.playerName = stats.CallSign;
    info.playerImageURL = stats.ProfileImage;
    info.facebookId = stats.FacebookId;
    info.raidCoins = Lootable();
    return info;
}

// The most that the player can find at an enemy, which is as much as the best bot has. Stolen coins are multiplied, so without this limit
// two players could make billions within days by raiding each other in turn.
std::int64_t Raider::MostLoot() { return GiftMultiplier(call) * (LeastLoot + KeenBotStash); }

// Sets whom the player raids next, and returns that enemy. He can take `LeastLoot` to `MostLoot()` coins there: a bot's coins are changed
// to fit, and if another player has too few, the game adds the rest as a gift.
EnemyUserInfo Raider::Pick(const std::string& enemyId) {
    Raider enemy = Enemy(enemyId);
    const std::int64_t loot = enemy.Lootable(), times = GiftMultiplier(call), least = times * LeastLoot, most = MostLoot();
    if (const std::optional<Bot> bot = Bots(call).Find(enemyId); bot && (loot < least || loot > most)) {
        const std::int64_t saved = Random::Shared().RangeLong(0, std::int64_t(bot->zeal * KeenBotStash) / 100) * 100;
        enemy.Add(coins, least + times * saved - (loot > most ? loot : 0));
        enemy.Add(shields, Random::Shared().Chance(BotShieldChance));
    }
    ledger->Picked = enemy.AsEnemy();
    ledger->Picked.raidCoins = std::clamp(ledger->Picked.raidCoins, least, most);
    return ledger->Picked;
}

// A random enemy: another player who is in the game now and has enough to steal, or a bot.
std::string Raider::DrawEnemyId() const {
    const List<std::string> rivals = call.Core().Sockets().PlayerIds().Where(
        [&](const std::string& id) { return id != call.Player().Id() && Enemy(id).Lootable() >= LeastLoot; });
    if (!rivals.IsEmpty() && Random::Shared().Chance(RivalChance)) return Random::Shared().Pick(rivals);
    return Bots(call).Numbered(Random::Shared().Index(Bots::Count)).id;
}

PickEnemyResponse Raider::PickRandomly() {
    PickEnemyResponse reply;
    reply.enemyUserInfo = Pick(ledger->NextOpponent.empty() ? DrawEnemyId() : std::exchange(ledger->NextOpponent, {}));
    reply.revengeList = ledger->Unavenged;
    return reply;
}

List<std::int64_t> Raider::FillChests(std::int64_t loot) const {
    List<std::int64_t> chests;
    for (const int share : ChestShares) chests.Add(loot / 100 * share);
    Random::Shared().Shuffle(chests);
    chests.Resize(int(call.Config().WholeSetting("RaidStealChestCountMax")));
    return chests;
}

// Lets `attacker` open some chests with this player's coins. A shield protects the fullest one, and is used up. All chests of the raid hold
// `hidden` coins, and the game may have added some of these (`Pick`): this player loses only his own, and never his last `RaidSeedCoins`.
StealResponse Raider::BeRaided(const Raider& attacker, const List<std::int64_t>& chests, std::int64_t hidden) {
    const int saved = Holds(shields) > 0 ? chests.IndexOf(std::ranges::max(chests)) : -1;
    StealResponse loot;
    Call robber = attacker.call;
    const std::int64_t consolation = Consolation * GiftMultiplier(robber);
    std::int64_t opened = 0;
    for (int pick = 0; pick < chests.Count(); ++pick) {
        loot.chestStatus.Add(pick == saved ? StealResponse::BLOCKED : StealResponse::OPENED);
        loot.totalReward += loot.pickedChests.Add({coins, pick == saved ? consolation : chests[pick]}).amount;
        if (pick != saved) opened += chests[pick];
    }
    const double own = std::min(double(Lootable()) / double(std::max<std::int64_t>(hidden, 1)), 1.0);
    const std::int64_t taken = std::min(std::int64_t(double(opened) * own), Lootable());
    Add(coins, -taken);
    Add(shields, -1);
    ledger->HasLostShieldUnseen |= saved >= 0;
    loot.enemyUserInfo = AsEnemy();

    // The client tells raids apart by their times, so each needs a different one.
    const EnemyUserInfo thief = attacker.AsEnemy();
    const AttackerInfo raid{thief.playerId, thief.playerName,     std::max(now, ledger->Attackers.At(0).raidTimeStamp + 1),
                            taken,          thief.playerImageURL, thief.facebookId};
    Remember(ledger->Attackers, raid);
    ledger->Unavenged.RemoveAll([&](const AttackerInfo& older) { return older.playerId == raid.playerId; });
    Remember(ledger->Unavenged, raid);

    RaidAttackMessageSTO alert;
    alert.playerId = call.Player().Id();
    alert.attackerPlayerId = raid.playerId;
    alert.attackerName = raid.playerName;
    alert.coinsStolen = -taken;
    alert.timeStamp = raid.raidTimeStamp;
    call.Core().Sockets().Push(alert.playerId, int(CorvaneSocketsEventsEnum::RAID_ATTACK_ALERT), JsonValueOf(alert));
    return loot;
}

StealResponse Raider::Steal(const std::string& enemyId) {
    Raider enemy = Enemy(enemyId);
    Spend(Item("RaidAttackCurrencyId"), 1);
    const std::int64_t loot = (ledger->Picked.playerId == enemyId ? ledger->Picked : Pick(enemyId)).raidCoins;
    StealResponse reply =
        enemy.BeRaided(*this, ledger->NextChests.IsEmpty() ? FillChests(loot) : std::exchange(ledger->NextChests, {}), loot);
    reply.betMultiplier = int(ledger->Multiplier);
    reply.vipBoost = VipBoost();
    reply.totalRewardAfterMultipliers = Boosted(reply.totalReward, reply.betMultiplier, reply.vipBoost);
    Add(coins, reply.totalRewardAfterMultipliers);
    ledger->Unavenged.RemoveAll([&](const AttackerInfo& raid) { return raid.playerId == enemyId; });
    ledger->Picked = {};
    reply.raidEventInfo = Info();
    return reply;
}

// Whether a bot may raid the player now. That happens at most once after each time that he has played, so that his stash doesn't shrink
// further while he is away.
bool Raider::IsDueToBeRaided(const RaidLedger& ledger, std::int64_t now) {
    return ledger.LastPlayed > ledger.Attackers.At(0).raidTimeStamp && now >= ledger.LastPlayed + PeaceSeconds;
}

// Lets a bot raid the player, at a random time since he has left. The bot can't find more than `MostLoot()`, or the player would lose most
// of what he has won with large bets.
void Raider::SufferBotRaid() {
    if (IsDueToBeRaided(*ledger, now)) now = Random::Shared().RangeLong(ledger->LastPlayed + PeaceSeconds, now);
    const std::int64_t loot = std::min(Lootable(), MostLoot());
    BeRaided(Enemy(Bots(call).Numbered(Random::Shared().Index(Bots::Count)).id), FillChests(loot), loot);
}

}
