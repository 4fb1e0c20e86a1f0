/*
 * Works out prizes while a spin is being made: wedges of wheels, cash values, the tiles of a
 * jackpot pick, side bets and collected symbols. The results go into the spin's step, fields,
 * record or memory, except for `DrawCash`, which returns its prize. `DealPick` reads the jackpot
 * from the step, so whatever awards it, such as a wheel, must come first.
 */
#include "backend/slots/Prizes.h"

#include "engine/core/Json.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/NonZero.h"
#include "engine/core/values/WeightedDraw.h"

namespace Com::Velquor::Server::Prizes {

namespace {

const WedgePlan& DrawWedge(Spin& spin, const std::string& name) {
    WeightedDraw draw(spin.random);
    const WedgePlan* drawn = nullptr;
    for (const WedgePlan& wedge : spin.machine.plan.wedges)
        if (wedge.names.Contains(name) && draw.Takes(wedge.weight)) drawn = &wedge;
    if (!drawn) Throw(Format("{0} has no wedge \"{1}\"", spin.machine.plan.title, name));
    return *drawn;
}

// Pay and free spins add up, while multipliers multiply: 2 and then 3 give 6. For the jackpot and
// for fields of the same name, the later prize wins.
void AddPrize(Step& step, const Step& prize) {
    step.pay += prize.pay;
    step.free += prize.free;
    step.multiplier *= prize.multiplier;
    if (!prize.jackpot.empty()) step.jackpot = prize.jackpot;
    for (const auto& [field, value] : prize.set.Members()) step.set.Set(field, value);
    for (const auto& [field, value] : prize.keep.Members()) step.keep.Set(field, value);
}

}

void TurnWheels(Spin& spin, std::string names) {
    for (const std::string& name : Text::Split(names, ' ', Text::Empties::Drop)) {
        const WedgePlan& wedge = DrawWedge(spin, name);
        if (wedge.isList) spin.Fields().Ensure(wedge.field).Add(wedge.id);
        else spin.Fields().Set(wedge.field, wedge.id);
        AddPrize(spin.step, wedge.prize);
        // A wedge may lead to further wheels. The recursion ends at a wedge that names none.
        TurnWheels(spin, wedge.prize.wheel);
    }
}

Cash DrawCash(const Spin& spin, const CashRules& rules, JsonValue wanted) {
    if (wanted.IsNull()) {
        const auto& values = rules.values.Entries();
        double sum = 0;
        for (const auto& [name, weight] : values) sum += weight;
        int at = 0;
        // With weights 2, 3 and 5 and a random value of 0.4, `left` starts at 4, falls to 2 and
        // then to -1, which picks the second entry. The last entry is never passed, even if
        // rounding leaves something over.
        for (double left = spin.random.Value() * sum; at < values.Count() - 1 && (left -= values[at].value) >= 0;) ++at;
        const std::optional<double> times = Parse::Double(values[at].key);
        wanted = times ? JsonValue(*times) : JsonValue(values[at].key);
    }
    if (!wanted.IsText()) return {spin.TimesBet(wanted.AsDouble())};
    const std::string& name = wanted.AsText();
    // A name is first looked up among the fixed prizes, and only then taken as a jackpot, which
    // pays its seed times the round's multiplier.
    if (const double* times = rules.prizes.Find(name)) return {spin.TimesBet(*times), name};
    return {Saturate::Multiply(spin.machine.plan.jackpots[name].seed, spin.round.multiplier), name};
}

void DealPick(Spin& spin) {
    const PickRules& pick = spin.machine.plan.pick;
    const std::string& won = spin.step.jackpot;
    if (pick.reveals.empty() || won.empty()) return;
    constexpr int Match = 3; // how many tiles of a jackpot win it
    List<std::string> reveals;
    // The winning tier gets two tiles here and any other at most two, so none is complete yet. The
    // third winning tile is added after shuffling, so that the last reveal decides the pick.
    for (const std::string& tier : spin.machine.plan.jackpots.Keys())
        reveals.AddRange(List<std::string>::Filled(tier == won ? Match - 1 : spin.random.Index(Match), tier));
    spin.random.Shuffle(reveals);
    reveals.Add(won);
    spin.Fields().Set(pick.reveals, JsonValueOf(reveals));
    if (!pick.flag.empty()) spin.Fields().Set(pick.flag, true);
    if (!pick.won.empty()) spin.Fields().Set(pick.won, won);
}

void SellSideBet(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.record.AdditionalBetIndex = spin.round.sideBet = spin.option;
}

int CollectForSpins(Spin& spin, std::string_view symbol, int full, int spins) {
    if (!spin.IsInFreeGame()) return 0;
    int& held = spin.Memory<int>();
    held += spin.Main().face.Count(spin.Symbol(symbol));
    // If 3 are held, 6 land and 4 are needed, 9 / 4 gives 2 times `spins`, and 1 stays in memory
    // for the next spin.
    spin.step.extraFree = held / NonZero(full) * spins;
    return held %= full;
}

}
