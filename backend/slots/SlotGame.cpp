#include "backend/slots/SlotGame.h"

#include "backend/slots/Prizes.h"
#include "backend/slots/Reels.h"
#include "backend/slots/Respins.h"
#include "backend/slots/Sticky.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/WeightedDraw.h"

namespace Com::Velquor::Server {

namespace {

constexpr const char* Free = "Free";
constexpr const char* Bonus = "Bonus";

void SetAll(JsonValue& fields, const JsonValue& changes) {
    for (const auto& [key, value] : changes.Members()) fields.Set(key, value);
}

// Some wins let the player choose between free spins and respins. His first spin tells by its mode which he has chosen, and the round loses
// the others.
void TakeChoice(RoundState& round, const ModePlan& mode) {
    if (round.mode != Free || round.spinsPlayed > 0 || round.respinsLeft == 0) return;
    if (mode.name == Free) {
        round.respinsLeft = 0;
    } else {
        round.mode.clear();
        round.spinsLeft = 0;
    }
}

}

SlotGame::SlotGame(const Machine& machine, SlotSession& session, BetStates& states, Settle settle)
    : machine(machine), session(session), states(states), settle(std::move(settle)),
      round(session.round ? RoundState(*session.round) : RoundState()), random(session.seed) {
    session.seed = std::int64_t(random.NextBits() >> 1);
    // Drops planned spins whose outcome the machine no longer has, or has with fewer steps: it may have changed since the session was
    // stored.
    session.scripts.RemoveAll([&](const Script& script) {
        const Outcome* known = machine.FindOutcome(script.outcome);
        return !known || script.step >= known->steps.Count();
    });
    session.asked.RemoveAll([&](const std::string& name) { return !machine.FindOutcome(name); });
}

Spin SlotGame::NewGame(std::int64_t multiplier) {
    session = {.title = machine.plan.title, .lobbyType = session.lobbyType, .seed = session.seed};
    round = {.multiplier = std::max<std::int64_t>(multiplier, 1)};
    Spin spin(Spin::Kind::NewGame, session.lobbyType, machine, machine.plan.modes[0], round, states, random);
    spin.step.win = false;
    ComposeFields(spin);
    TurnReels(spin);
    spin.Resolve(spin.Fields());
    Describe(spin);
    return spin;
}

void SlotGame::StartRound(const Bet& bet) {
    if (bet.multiplier < 1 || bet.sideBet < 0) Throw("That is no bet");
    if (round.IsOpen()) session.scripts.Clear();
    round = {.multiplier = bet.multiplier, .sideBet = bet.sideBet};
}

Spin SlotGame::Play(const ModePlan& mode, const Bet& bet) {
    TakeChoice(round, mode);
    // The client takes a bet for every spin of the base game that is no respin, so the backend does so, too, even if another round was
    // unfinished.
    const bool startsRound = mode.name.empty() && !round.IsRespinning();
    const bool isPaid = startsRound && (bet.parameter.empty() || bet.parameter != machine.Collected(states));
    if (startsRound) {
        StartRound(bet);
        round.again = !isPaid;
    } else if (!round.IsRespinning() && round.mode != mode.name) {
        Throw(Format("{0} has no spin left", mode.id));
    }

    const bool isRespin = round.respinsLeft > 0 || Respins::IsMadeOf(mode);
    Spin spin(isRespin ? Spin::Kind::Respin : Spin::Kind::Ordinary, session.lobbyType, machine, mode, round, states, random);
    if (!startsRound && session.round) spin.previous = &session.round->lastRecord;
    spin.parameter = bet.parameter;
    spin.cost = spin.record.DeductedBet = isPaid ? spin.Bet() : 0;
    spin.step = NextStep(spin);
    Run(spin);
    return spin;
}

Spin SlotGame::Purchase(int option, const Bet& bet) {
    if (!machine.plan.buy.HasIndex(option)) Throw(Format("{0} has no option {1} to buy", machine.plan.title, option));
    StartRound(bet);
    round.isBought = true;
    if (const List<int>& times = machine.plan.buyTimes; !times.IsEmpty()) round.kept.Set(Spin::BoughtTimesField, times[option]);
    session.scripts = {{MachinePlan::BuyOutcome(option)}};

    Spin spin(Spin::Kind::Purchase, session.lobbyType, machine, machine.plan.modes[0], round, states, random);
    spin.option = option;
    spin.parameter = bet.parameter;
    spin.cost = Saturate::Multiply(machine.plan.buy[option].price, bet.multiplier);
    spin.step = TakeStep();
    round.owed = Saturate::RoundToLong(machine.plan.leastReturn * double(spin.cost));
    Run(spin);
    return spin;
}

Step SlotGame::NextStep(const Spin& spin) {
    isWinPlanned = false;
    const ModePlan& mode = spin.mode;
    const bool isRespin = spin.kind == Spin::Kind::Respin;
    while (!session.scripts.IsEmpty()) {
        const Script& script = session.scripts.Last();
        const Step& step = machine.OutcomeNamed(script.outcome).steps[script.step];
        if (isRespin) return step.hold.IsNull() ? Step() : TakeStep();
        if (step.last && round.spinsLeft > 1) {
            const Outcome& drawn = Draw(mode, true);
            outcome = drawn.name;
            return drawn.steps[0];
        }
        if (step.hold.IsNull()) return TakeStep();
        TakeStep(); // skips a step that is for a respin, as this spin is none
    }
    if (isRespin) return {};

    const bool isAsked = !session.asked.IsEmpty() && machine.OutcomeNamed(session.asked.First()).in == NextIn(mode);
    session.scripts.Add({isAsked ? session.asked.TakeAt(0) : Draw(mode, false).name});
    return TakeStep();
}

Step SlotGame::TakeStep() {
    Script& script = session.scripts.Last();
    const List<Step>& steps = machine.OutcomeNamed(script.outcome).steps;
    const Step& step = steps[script.step];
    outcome = script.outcome;
    isWinPlanned = script.step > 0;
    if (++script.repeats >= step.times) script = {script.outcome, script.step + 1};
    if (script.step == steps.Count()) session.scripts.TakeLast();
    return step;
}

const Outcome& SlotGame::Draw(const ModePlan& mode, bool onlyPlain) {
    const List<Outcome>& outcomes = machine.plan.outcomes;
    const std::string in = NextIn(mode);
    const bool borrows = !outcomes.Any([&](const Outcome& own) { return own.in == in && own.weight > 0 && own.IsPlain(); });
    const auto weightOf = [&](const Outcome& outcome) {
        if (outcome.sideBet > round.sideBet || (onlyPlain && !outcome.IsPlain())) return 0.0;
        if (outcome.in == in) return outcome.weight;
        if (!borrows || !outcome.in.empty() || !outcome.IsPlain()) return 0.0;
        return outcome.steps[0].win == false ? outcome.weight : outcome.weight * mode.luck;
    };
    WeightedDraw draw(random);
    const Outcome* drawn = nullptr;
    for (const Outcome& outcome : outcomes)
        if (draw.Takes(weightOf(outcome))) drawn = &outcome;
    if (!drawn) Throw(Format("{0} has no outcome with a weight", mode.id));
    return *drawn;
}

// Whether this spin must win what the round still lacks to its promised minimum (`round.owed`), because the round may end with it. Returns
// false if an outcome has already planned what the spin wins.
bool SlotGame::MustWinOwed(const Spin& spin) const {
    const bool goesOn = spin.step.StartsFeature() || round.freeSpinsDue + round.bonusSpinsDue > 0;
    if (isWinPlanned || goesOn || spin.kind != Spin::Kind::Ordinary) return false;
    return round.again ? round.spinsLeft == 0 && !(spin.step.win == false) : round.spinsLeft <= int(spin.isCounted);
}

void SlotGame::Run(Spin& spin) {
    Prizes::TurnWheels(spin, spin.step.wheel);
    spin.RunHooks(&MachineHooks::Set::prepare);
    Sticky::Prepare(spin);
    ComposeFields(spin);
    if (spin.kind == Spin::Kind::Respin) {
        Respins::Turn(spin);
    } else {
        TurnReels(spin, MustWinOwed(spin) ? round.owed : 0);
        Respins::Land(spin);
    }

    Step& step = spin.step;
    for (JsonValue* values : {&spin.Fields(), &spin.Kept(), &step.state}) spin.Resolve(*values);
    if (!step.state.IsNull()) SetAll(spin.State(), step.state);
    spin.RunHooks(&MachineHooks::Set::settle);
    spin.Pay(spin.TimesBet(step.pay));
    if (!step.jackpot.empty()) spin.WinJackpot(step.jackpot);
    Prizes::DealPick(spin);
    Respins::Settle(spin);
    CountSpins(spin);
    Sticky::Settle(spin);
    if (settle) settle(spin);

    const std::int64_t won = spin.record.WinningsWithMystery();
    const JsonValue* before = spin.previous->Find("AccumulatedWinnings");
    spin.record.AccumulatedWinnings = Saturate::Add(before ? before->AsInt64() : 0, won);
    // The free spins and respins that a paid spin wins must together pay at least `leastWin` times its bet. `owed` is how much of that is
    // still missing.
    const bool isPaid = spin.kind == Spin::Kind::Ordinary && spin.cost > 0;
    round.owed = isPaid ? spin.TimesBet(machine.plan.leastWin) : std::max<std::int64_t>(round.owed - won, 0);
    Describe(spin);
    Remember(spin);
}

// Fills the machine's own fields of the record.
void SlotGame::ComposeFields(Spin& spin) {
    Step& step = spin.step;
    JsonValue &fields = spin.Fields(), &kept = spin.Kept();
    SetAll(fields, std::exchange(fields, spin.mode.fields));
    for (JsonValue* values : {&fields, &step.keep, &step.set}) spin.Resolve(*values);
    SetAll(kept, step.keep);
    SetAll(fields, kept);
    SetAll(fields, step.set);
    for (const auto& [field, rule] : spin.mode.replaces)
        if (!rule.with.IsEmpty()) spin.Suggest(field, random.Pick(rule.with));
}

void SlotGame::CountSpins(Spin& spin) {
    const Step& step = spin.step;
    BaseSlotDataSTO& record = spin.record;
    round.again = step.again;
    round.spinsLeft -= spin.isCounted;
    record.CurrentSpin = round.spinsPlayed += spin.isCounted;
    round.freeSpinsDue += step.free + step.extraFree;
    round.bonusSpinsDue += step.bonus + step.extraBonus;

    // Free and bonus spins that are won during respins begin only after these, so the client is told of them with the last respin.
    const auto announce = [&](int& due) { return round.IsRespinning() ? 0 : std::exchange(due, 0); };
    if (round.mode == Bonus) {
        record.NumberOfBonusSpins = round.spinsLeft += record.NumberOfExtraBonusSpins = announce(round.bonusSpinsDue);
    } else {
        const int won = announce(round.freeSpinsDue);
        record.NumberOfFreeSpins = round.spinsLeft += won;
        if (round.mode == Free) record.NumberOfExtraFreeSpins = won;
        else if (won > 0) round.mode = Free;
    }
    if (round.IsOpen()) return;
    record.NumberOfBonusSpins = round.spinsLeft = announce(round.bonusSpinsDue);
    round.mode = round.spinsLeft > 0 ? Bonus : "";
    round.spinsPlayed = 0;
}

void SlotGame::Describe(Spin& spin) {
    DescribeWindows(spin);
    Respins::DescribePrizes(spin);
    spin.TellStates();
    spin.RunHooks(&MachineHooks::Set::describe);
}

void SlotGame::Remember(const Spin& spin) {
    if (!round.IsOpen()) return session.round.reset();
    JsonValue last = spin.ToJsonValue();
    // `AccumulatedWinnings` is the sum of what a feature has won. The next feature of the round begins a new sum, as the client has already
    // shown the first one. Only a bonus game adds to the sum of its free game.
    const bool isFirst = spin.previous == &Spin::NoRecord, isTold = !isFirst && round.mode != spin.mode.name && round.mode != Bonus;
    if (isTold) last.Set("AccumulatedWinnings", 0);
    JsonValue base = spin.IsInBaseGame() ? last : std::move(session.round->baseRecord);
    session.round = Round{round, std::move(base), std::move(last)};
}

JsonValue InterruptedRecord(const Round& round) {
    JsonValue record = round.lastRecord;
    record.Set("CurrentSpin", round.spinsPlayed);
    // Clears the extra spins, as the client would add them to the spins left, which already include them.
    record.Set("NumberOfExtraFreeSpins", 0);
    record.Set("NumberOfExtraBonusSpins", 0);
    record.Set("ResumeHyperBonus", round.isBought);
    if (round.IsRespinning() || !round.offers.IsEmpty()) record.Set(round.mode.empty() ? "ResumeBaseGame" : "ResumeSpecialGame", true);
    return record;
}

}
