#include "game/features/dailybonus/DailyBonus.backend.h"

#include "backend/Dates.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/text/Parse.h"
#include "engine/core/values/Random.h"
#include "engine/core/values/WeightedDraw.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// A bonus expires if the player hasn't collected it this long after it was ready.
constexpr std::int64_t PatienceMs = 28 * Dates::HourMs;
// When a player spins the wheel for the first time, it stops at a wedge with an amount between these two.
constexpr std::int64_t FirstWheelLeast = 50'000, FirstWheelMost = 100'000;

struct WheelTurns {
    bool HasSpun = false;

    FIELDS(WheelTurns, void, HasSpun)
};

// By how much this player's daily bonuses are multiplied. The number depends on his usual bet, but changes only when the client is told the
// new one, so that he gets the amounts that he has seen.
std::int64_t ToldMultiplier(const Call& call) { return call.Player().Peek<DailyBonusSlice>().TimesDailyCoins; }

std::int64_t JackpotOf(const BonusCalendarVO& day) { return day.HasJackpotReward ? day.JackpotAmount : 0; }

BonusCalendarVO CalendarDay(Call& call, int number) {
    for (const auto& [id, day] : call.Config().Rows<BonusCalendarVO>("BonusCalendar"))
        if (day->CollectionIndex == number) return Times(*day, ToldMultiplier(call));
    Throw(Format("The bonus calendar has no day {0}", number));
}

void ScheduleDay(PlayerStatsTO& stats, int number, std::int64_t readyAt) {
    stats.NextBonusCount = number;
    stats.NextBonusDate = Dates::ToText(readyAt);
    stats.BonusExpiryDate = Dates::ToText(readyAt + PatienceMs);
}

std::int64_t NextBonusTime(Call& call) { return call.Now() + call.Config().WholeSetting("DailyBonusIntervalMinutes") * Dates::MinuteMs; }

// The player's record, with the times of his next bonus up to date. If he has let a bonus expire, he starts again with the first day, which
// he can collect at once.
PlayerStatsTO& UpToDate(Call& call) {
    PlayerStatsTO& stats = Account(call).Stats();
    const std::int64_t expiry = Dates::FromText(stats.BonusExpiryDate);
    if (expiry < call.Now()) ScheduleDay(stats, 1, call.Now());
    if (call.Now() < Dates::FromText(stats.NextBonusDate))
        stats.BonusExpiryDate = Dates::ToText(std::max(expiry, call.Now() + MissedDayMs));
    return stats;
}

void AddBonusTimes(Call& call, FetchPlayerServiceResponse& payload) {
    const PlayerStatsTO& stats = UpToDate(call);
    payload.PlayerTO->NextBonusCount = stats.NextBonusCount;
    payload.PlayerTO->NextBonusDate = stats.NextBonusDate;
    payload.PlayerTO->BonusExpiryDate = stats.BonusExpiryDate;
    const bool isWaiting = call.Now() >= Dates::FromText(stats.NextBonusDate);
    if (const std::int64_t times = GiftMultiplier(call, ToldMultiplier(call), isWaiting); times != ToldMultiplier(call))
        call.Player().Get<DailyBonusSlice>()->TimesDailyCoins = times;
    payload.Slices.Add(DailyBonusSlice{ToldMultiplier(call)});
}

RefreshDailyBonusServiceResponse RefreshDailyBonus(Call& call) {
    RefreshDailyBonusServiceResponse reply;
    reply.PlayerTO = Create<PlayerStatsTO>(UpToDate(call));
    return reply;
}

CollectBonusServiceResponse CollectDailyBonus(Call& call) {
    PlayerStatsTO& stats = UpToDate(call);
    if (call.Now() < Dates::FromText(stats.NextBonusDate)) RefuseDeviceBehind("The bonus is not ready");
    const BonusCalendarVO day = CalendarDay(call, stats.NextBonusCount);

    CollectBonusServiceResponse reply;
    reply.RewardAmount = day.RewardAmount;
    reply.NumberOfSpins = day.NumberOfSpins;
    reply.HasJackpots = day.HasJackpotReward;
    reply.JackpotReward = JackpotOf(day);
    Account account(call);
    account.Win(reply.RewardAmount + reply.JackpotReward);
    for (int spin = 0; spin < day.NumberOfSpins; ++spin) {
        const BonusWheelVO wedge = SpinBonusWheel(call);
        reply.BonusWheelVoIds.Add(wedge.Id);
        account.Win(wedge.RewardAmount);
    }

    const bool wasLast = stats.NextBonusCount >= call.Config().WholeSetting("DailyBonusMaxRewardsCount");
    ScheduleDay(stats, wasLast ? 1 : stats.NextBonusCount + 1, NextBonusTime(call));
    reply.PlayerTO = Create<PlayerStatsTO>(stats);
    return reply;
}

std::string MakeDayReady(Call& call, const DevCommand::Words& words) {
    ScheduleDay(Account(call).Stats(), CalendarDay(call, Parse::Int(words[0]).value_or(0)).CollectionIndex, call.Now());
    return "ok";
}

const ServiceMethod collectDailyBonus("playerService/collectDailyBonus", CollectDailyBonus, RunsOnce);
const ServiceMethod refreshDailyBonus("playerService/refreshDailyBonus", RefreshDailyBonus);
const PlayerPayloadHook bonusTimes(AddBonusTimes);
const DevCommand bonusDayCommand("bonusday <day>", MakeDayReady);

}

BonusWheelVO SpinBonusWheel(Call& call) {
    const bool isFirst = !std::exchange(call.Player().Get<WheelTurns>()->HasSpun, true);
    Random random;
    WeightedDraw draw(random);
    Ptr<BonusWheelVO> drawn;
    for (const auto& [id, wedge] : call.Config().Rows<BonusWheelVO>("BonusWheel")) {
        const bool isFitting = !isFirst || (wedge->RewardAmount >= FirstWheelLeast && wedge->RewardAmount <= FirstWheelMost);
        if (isFitting && draw.Takes(1 / double(std::max<std::int64_t>(wedge->RewardAmount, 1)))) drawn = wedge;
    }
    return Times(*drawn, ToldMultiplier(call));
}

}
