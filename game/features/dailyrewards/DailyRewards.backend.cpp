#include "game/features/dailyrewards/DailyRewards.backend.h"

#include "backend/Dates.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "game/features/dailybonus/DailyBonus.backend.h"
#include "game/features/dailyrewards/DailyRewardsRecords.h"
#include "game/features/store/Store.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// How many coins a chest contains for a player at level 1.
constexpr std::int64_t SmallChestCoins = 3'000, LargeChestCoins = 20'000;

// What the backend stores of a player's daily rewards. Days are counted from the Unix epoch.
struct DailyRewardsAccount {
    Dictionary<std::string, std::int64_t> ReadyAt; // when each reward is ready; one that isn't listed was never collected, and is ready
    std::int64_t Multiplier = 0, MultiplierEndTime = 0;
    double FreeLevel = 1;
    // When the player last spun the wheel. Each spin of the wheel raises `FreeLevel`, by which his rewards are multiplied, and it falls
    // back to 1 if this time is too long ago. If he comes while the wheel isn't ready, this time is moved forward, so that he doesn't lose
    // the multiplier while he waits.
    std::int64_t LastWheelSpinTime = 0;
    int LoginStreak = 0;
    std::int64_t LastLoginBonusDay = 0, LastVisit = 0;

    FIELDS(DailyRewardsAccount, void, ReadyAt, Multiplier, MultiplierEndTime, FreeLevel, LastWheelSpinTime, LoginStreak, LastLoginBonusDay,
           LastVisit)
};

std::int64_t Today(Call& call) { return call.Now() / Dates::DayMs; }
std::int64_t CreationOf(Call& call) { return Dates::FromText(Account(call).Stats().Created); }

std::int64_t FreeLevelLife(Call& call) { return call.Config().WholeSetting("MultiplierLevelDecreaseIntervalMinutes") * Dates::MinuteMs; }

// The player's stored rewards. If he has been away for too long, the multiplier that he has earned by spinning the wheel (`FreeLevel`)
// falls back to 1.
DailyRewardsAccount& RewardsOf(Call& call) {
    DailyRewardsAccount& rewards = *call.Player().Get<DailyRewardsAccount>();
    if (rewards.FreeLevel > 1 && call.Now() >= rewards.LastWheelSpinTime + FreeLevelLife(call)) rewards.FreeLevel = 1;
    return rewards;
}

std::int64_t MultiplierOf(Call& call) {
    const DailyRewardsAccount& rewards = RewardsOf(call);
    return call.Now() < rewards.MultiplierEndTime ? rewards.Multiplier : std::int64_t(rewards.FreeLevel);
}

// What the client is told about the player's rewards. Usually the lobby collects the login bonus by itself. But in his first hours, a new
// player isn't disturbed, and can collect it in the window of the daily rewards.
DailyRewardsSlice DailyRewardsOf(Call& call) {
    constexpr std::int64_t PeaceMs = 6 * Dates::HourMs;
    const DailyRewardsAccount& rewards = RewardsOf(call);
    DailyRewardsSlice slice{.DailyRewardsMultiplier = rewards.Multiplier,
                            .DailyRewardsMultiplierEndTime = rewards.MultiplierEndTime,
                            .LastWheelSpinTime = rewards.LastWheelSpinTime,
                            .DailyRewardsMultiplierLevel = rewards.FreeLevel};
    const std::int64_t creation = CreationOf(call);
    const bool isSettledIn = rewards.LoginStreak > 0 || call.Now() >= creation + PeaceMs;
    for (const auto& [id, row] : call.Config().Rows<DailyRewardVO>("DailyRewards")) {
        const std::int64_t readyAt = std::max(rewards.ReadyAt.Get(id), creation);
        slice.DailyRewards.Add(
            Create<DailyRewardTO>(DailyRewardTO{id, readyAt, Dates::ToText(readyAt), row->RewardType == "LoginBonus" && isSettledIn}));
    }
    return slice;
}

void AddRewardsSlice(Call& call, FetchPlayerServiceResponse& payload) {
    DailyRewardsAccount& rewards = RewardsOf(call);
    for (const auto& [id, row] : call.Config().Rows<DailyRewardVO>("DailyRewards")) {
        if (row->RewardType == "Wheel" && call.Now() < rewards.ReadyAt.Get(id))
            rewards.LastWheelSpinTime = std::max(rewards.LastWheelSpinTime, call.Now() + MissedDayMs - FreeLevelLife(call));
    }

    const std::int64_t lastVisit = std::exchange(rewards.LastVisit, call.Now());
    if (lastVisit != 0 && lastVisit / Dates::DayMs < Today(call))
        payload.PlayerTO->DailyLoginCount = ++Account(call).Stats().DailyLoginCount;
    if (call.Now() >= lastVisit + MissedDayMs && rewards.LastLoginBonusDay < Today(call) - 1) rewards.LoginStreak = 0;
    payload.Slices.Add(DailyRewardsOf(call));
}

// The three kinds of reward: chest, wheel and login bonus

void OpenChest(Call& call, std::int64_t coins, CollectDailyRewardsServiceResponse& reply) {
    std::int64_t factor = 1;
    for (const auto& [id, step] : call.Config().Rows<DailyRewardsLevelMultiplierVO>("DailyRewardsLevelMultipliers"))
        if (step->Level <= Account(call).Stats().Level) factor = std::max(factor, step->Multiplier);
    reply.RewardAmount = coins * factor;
}

// Spins the wheel. Each spin also raises `FreeLevel`, by which the player's later daily rewards are multiplied.
void SpinWheel(Call& call, CollectDailyRewardsServiceResponse& reply) {
    const BonusWheelVO wedge = SpinBonusWheel(call);
    reply.BonusWheelVoId = wedge.Id;
    reply.RewardAmount = wedge.RewardAmount;

    DailyRewardsAccount& rewards = RewardsOf(call);
    rewards.FreeLevel = std::min(rewards.FreeLevel + call.Config().RealSetting("MultiplierLevelIncreaseRate"),
                                 call.Config().RealSetting("MultiplierFreeLevelsMax"));
    rewards.LastWheelSpinTime = call.Now();
}

void ComposeLoginBonus(Call& call, int vipLevel, CollectDailyRewardsServiceResponse& reply) {
    GameConfig& config = call.Config();
    DailyRewardsAccount& rewards = RewardsOf(call);
    rewards.LastLoginBonusDay = Today(call);
    ++rewards.LoginStreak;

    DailyLoginBonusTO bonus{.DailyLoginCount = std::min(rewards.LoginStreak, int(config.WholeSetting("ConsecutiveLoginCountMax"))),
                            .DailyLoginCountActual = rewards.LoginStreak,
                            .DailyRewardMultiplier = reply.RewardMultiplier,
                            .VIPLevel = vipLevel,
                            .WheelSpinAmount = SpinBonusWheel(call).RewardAmount};
    for (const ClanLevelHook* clans : ClanLevelHook::All()) bonus.ClanLevel = clans->levelOf(call);
    bonus.RewardAmount = (bonus.DailyLoginCount * config.WholeSetting("CoinRewardsPerConsecutiveLogin") +
                          bonus.ClanLevel * config.WholeSetting("CoinRewardsPerClanLevel") + bonus.WheelSpinAmount) *
                         (bonus.DailyRewardMultiplier + bonus.VIPLevel);

    reply.DailyLoginBonusTO = Create<DailyLoginBonusTO>(bonus);
    reply.RewardAmount = bonus.RewardAmount;
    reply.RewardMultiplier = 1;
}

CollectDailyRewardsServiceResponse CollectDailyRewards(Call& call, const std::string& rewardId) {
    const DailyRewardVO& row = call.Config().Row<DailyRewardVO>("DailyRewards", rewardId);
    if (call.Now() < RewardsOf(call).ReadyAt.Get(row.Id)) RefuseDeviceBehind("The reward is not ready");
    Account account(call);
    const int vipLevel = account.VipLevel();

    CollectDailyRewardsServiceResponse reply;
    reply.RewardId = row.Id;
    reply.RewardMultiplier = MultiplierOf(call);
    reply.VIPPointsRewarded = row.VIPPointsForLevel(vipLevel);
    if (row.RewardType == "LoginBonus") ComposeLoginBonus(call, vipLevel, reply);
    else if (row.RewardType == "Wheel") SpinWheel(call, reply);
    else OpenChest(call, row.RewardType == "LargeChest" ? LargeChestCoins : SmallChestCoins, reply);

    account.Win(reply.TotalRewardAmount());
    account.Grant(call.Config().Setting("VipPointsId"), reply.VIPPointsRewarded);
    // Rounded down to full seconds, like the date that the client gets.
    RewardsOf(call).ReadyAt.Set(row.Id, call.Now() / 1000 * 1000 + row.CollectionIntervalMinutes * Dates::MinuteMs);

    const DailyRewardsSlice slice = DailyRewardsOf(call);
    reply.DailyRewards = slice.DailyRewards;
    reply.RewardMultiplierLevel = slice.DailyRewardsMultiplierLevel;
    reply.LastWheelSpinTime = slice.LastWheelSpinTime;
    reply.PlayerTO = Create<PlayerStatsTO>(account.Stats());
    reply.VIPStatusTO = account.VipStatus();
    return reply;
}

// Starts the multiplier for daily rewards that the player has bought. If he still has an earlier one, he gets the higher of the two, for
// the days of both.
void GrantMultiplier(Call& call, std::int64_t multiplier) {
    DailyRewardsAccount& rewards = RewardsOf(call);
    const bool isRunning = call.Now() < rewards.MultiplierEndTime;
    rewards.Multiplier = isRunning ? std::max(rewards.Multiplier, multiplier) : multiplier;
    rewards.MultiplierEndTime = (isRunning ? rewards.MultiplierEndTime : call.Now()) +
                                call.Config().WholeSetting("DailyRewardsMultiplierDurationDays") * Dates::DayMs;
}

std::string ChangeRewards(Call& call, const DevCommand::Words& words) {
    DailyRewardsAccount& rewards = RewardsOf(call);
    if (words[0] == "ready") rewards.ReadyAt.Clear();
    else if (words[0] == "multiplier") GrantMultiplier(call, Parse::Long(words[1]).value());
    else if (words[0] == "level") rewards.FreeLevel = Parse::Double(words[1]).value(), rewards.LastWheelSpinTime = call.Now();
    else Throw("Not understood");
    return "ok";
}

const ServiceMethod collectDailyRewards("dailyRewardService/collectDailyRewards", CollectDailyRewards, RunsOnce);
const PlayerPayloadHook rewardsSlice(AddRewardsSlice);
const ProductKind multipliers(StoreRewardSystemEnum::DailyRewards,
                              {.deliver = [](Call& call, Purchase& purchase) { GrantMultiplier(call, purchase.product.Amount); }});
const PurchaseHook rewardsAfterPurchase([](Call& call, Purchase& purchase) { purchase.reply.Slices.Add(DailyRewardsOf(call)); });
const DevCommand rewardsCommand("rewards <ready | multiplier n | level x>", ChangeRewards);

}

}
