#include "backend/slots/UsualBet.h"

#include "backend/dev/DevCommand.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"

#include <cmath>

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// The usual bet follows the player's bets slowly: each spin moves it by a fiftieth of the difference. A large bet counts as at most twice
// the usual one, so even 35 such bets only double it. The move is rounded up, so that the usual bet fully reaches a higher bet that the
// player keeps.
constexpr double SpinsToFollow = 50;

struct BettingHabit {
    std::int64_t Bet = 0;
    std::int64_t Step = 0; // the previous result of `StepOf`, on which the next one depends

    FIELDS(BettingHabit, void, Bet, Step)
};

// Rounds the usual bet down to 1,000, 2,500, 5,000 and so on. If the bet falls, the result stays the same until the bet is below three
// fifths of it: otherwise a single lower bet could halve prizes that the player was told of.
std::int64_t StepOf(const BettingHabit& habit) {
    std::int64_t step = habit.Bet > habit.Step / 5 * 3 ? std::max<std::int64_t>(habit.Step, 1000) : 1000;
    for (std::int64_t unit = 1000; unit <= habit.Bet; unit *= 10)
        for (const std::int64_t bet : {unit, unit * 5 / 2, unit * 5})
            if (bet <= habit.Bet) step = std::max(step, bet);
    return step;
}

void FollowBet(Call& call, const Spin& spin, JsonValue&) {
    if (!spin.IsForCoins() || spin.cost <= 0 || spin.kind == Spin::Kind::Purchase) return;
    const std::int64_t usual = UsualBet(call);
    const std::int64_t next =
        usual <= 0 ? spin.cost : usual + std::int64_t(std::ceil(double(std::min(spin.cost - usual, usual)) / SpinsToFollow));
    if (next == usual) return;
    BettingHabit& habit = *call.Player().Get<BettingHabit>();
    habit = {.Bet = next, .Step = StepOf(habit)};
}

std::string SetUsualBet(Call& call, const DevCommand::Words& words) {
    *call.Player().Get<BettingHabit>() = {.Bet = Parse::Long(words[0]).value()};
    return "ok";
}

const SpinHook bettingHabit({.answer = FollowBet});
const DevCommand usualBetCommand("usualbet <coins>", SetUsualBet);

}

std::int64_t UsualBet(Call& call) { return call.Player().Peek<BettingHabit>().Bet; }

std::int64_t UsualBetInSteps(Call& call) { return StepOf(call.Player().Peek<BettingHabit>()); }

std::int64_t GiftMultiplier(Call& call) {
    return std::max<std::int64_t>(1, std::int64_t(std::sqrt(double(UsualBetInSteps(call)) / 10'000)));
}
std::int64_t GiftMultiplier(Call& call, std::int64_t told, bool isWaiting) { return std::max(GiftMultiplier(call), isWaiting ? told : 1); }

}
