/*
 * Turns what a spin's reels show into wins, coins and JSON. The constructor copies the bet and the
 * mode into `record`; `Award`, `MultiplyWins`, `Pay` and `WinJackpot` then raise separate totals
 * there through saturating sums. What hooks set by class or by field name gathers in `fields`,
 * which `ToJsonValue` lays over the record. The round and the bet states are held by reference, so
 * changes to them outlast the spin.
 */
#include "backend/slots/Spin.h"

#include "engine/core/Json.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "rules/slots/BetLevels.h"

namespace Com::Velquor::Server {

namespace CellText = Rules::CellText;

namespace {

// The bought factor lies in the round's kept fields, so it holds for the later spins of the
// feature too. A machine without `buyTimes` gets 1 even if the field is there.
std::int64_t BoughtTimes(const MachinePlan& plan, const RoundState& round) {
    const JsonValue* times = plan.buyTimes.IsEmpty() ? nullptr : round.kept.Find(Spin::BoughtTimesField);
    return times ? times->AsInt64() : 1;
}

}

int BetLevelIn(std::string_view lobbyType, const MachinePlan& machine, std::int64_t multiplier) {
    using enum Rules::BetLadder;
    const auto is = [&](Corvane::LobbyTypeEnum room) { return lobbyType == NameOf(room); };
    // Only two rooms have a ladder of their own. Any other room name, even an unknown one, gets
    // the regular bets.
    return Rules::BetLevelOf(multiplier, machine.multipliers, machine.highRollerMultipliers,
                             is(Corvane::LobbyTypeEnum::TEAM_MT) ? Both
                             : is(Corvane::LobbyTypeEnum::HRR)   ? HighRoller
                                                                 : Regular);
}

// `isCounted` and `boughtTimes` are fixed here from the round as it is now, so the round must be
// up to date before the spin is created. Later changes to it don't alter them.
Spin::Spin(Kind kind, std::string_view lobbyType, const Machine& machine, const ModePlan& mode, RoundState& round, BetStates& states,
           Random& random)
    : kind(kind), machine(machine), mode(mode), evaluator(machine.Evaluator(mode)), round(round),
      isCounted(!round.IsRespinning() && !round.mode.empty()), boughtTimes(BoughtTimes(machine.plan, round)), states(states),
      random(random) {
    record.LobbyType = lobbyType;
    record.IsFromCIVT = lobbyType == NameOf(Corvane::LobbyTypeEnum::CIVT);
    record.SlotConfigId = mode.id;
    record.ReelsSetId = mode.reelSet;
    record.BetMultiplier = round.multiplier;
    record.AdditionalBetIndex = round.sideBet;
    // Hooks keep references to `State`, which must stay valid if a purchase changes the side bet and so adds an entry.
    states.entries.Reserve(states.entries.Count() + machine.plan.minBets.Count());
}

// Returns the bet in coins. On a machine without side bets, `round.sideBet` says nothing about it: for a purchase, the client may send the
// number of the bought option there.
std::int64_t Spin::Bet() const {
    return Saturate::Multiply(machine.plan.minBets.At(round.sideBet, machine.plan.minBets[0]), round.multiplier);
}

// Reads "3&5&8" as 3, 5 and 8. A part that is no whole number throws, as `value()` finds nothing.
List<int> Spin::NumbersIn(std::string_view setting) const {
    return Text::Split(machine.plan.settings[setting], '&').Select([](const std::string& text) { return Parse::Int(text).value(); });
}

// `fresh` first holds only the keys that tell bets apart, and an entry matches if it agrees on all
// of them. If the rules name no key, the first entry matches, so all bets share one. The start
// values are merged only after the search: progress changes them, and comparing them would miss
// the player's entry.
JsonValue& Spin::StateEntry() const {
    const StateRules& rules = machine.plan.state;
    JsonValue fresh = JsonValue::Object();
    if (!rules.forAllBets) fresh.Set("BetMultiplier", round.multiplier);
    if (rules.bySideBet) fresh.Set("AdditionalBetIndex", round.sideBet);
    for (JsonValue& entry : states.entries)
        if (fresh.Members().All([&](const JsonValue::Member& key) { return entry[key.key] == key.value; })) return entry;
    if (!rules.start.IsNull()) fresh.Merge(rules.start);
    return states.entries.Add(std::move(fresh));
}

// For example, a pay of 5 with a win multiplier of 2, a step multiplier of 1 and 3 bought times
// gets the Multiplier 6. At a bet multiplier of 100, FinalPay is 5 * 6 * 100 = 3,000.
Pays Spin::Award(const Face& face) {
    return Payer().Wins(face).Select([&](const Rules::Win& win) {
        const auto info = Create<SlotPayResultInfo>();
        info->PayEntryVOId = win.pay->id;
        info->MatchCount = win.matchCount;
        info->Multiplier = Saturate::Multiply(win.multiplier, step.multiplier * boughtTimes);
        info->FinalPay = Saturate::Multiply(Saturate::Multiply(win.pay->amount, info->Multiplier), round.multiplier);
        info->WinningSymbolsIds = win.cells.Select([&](Cell cell) { return IdOf(face[cell]); });
        if (win.line) info->LineVOId = win.line->id;
        else (win.isScatter ? info->ScatterPositions : info->WaysPositions) = CellText::Write(win.cells);

        // The first symbol of the win that isn't wild: the client plays its sound.
        const Cell leading =
            win.cells.At(win.cells.FindIndex([&](Cell cell) { return !evaluator.Symbol(face[cell]).isWild; }), win.cells.First());
        // A line or ways win names its leading symbol only if that differs from the one that the
        // pay is listed under.
        if (win.isScatter) info->ScatterSymbolId = IdOf(face[leading]);
        else if (IdOf(face[leading]) != win.pay->match) info->WinningTagSymbolVoId = IdOf(face[leading]);
        record.MatchesWins = Saturate::Add(record.MatchesWins, info->FinalPay);
        return info;
    });
}

// Evaluates the main face again and pairs the wins with `pays` by index. So `pays` must come from
// `Award` for this same face and evaluator, and neither may have changed since.
void Spin::MultiplyWins(const std::function<std::int64_t(const Rules::Win&)>& factorOf) {
    const List<Rules::Win> wins = Payer().Wins(Main().face);
    for (int i = 0; i < wins.Count(); ++i) {
        SlotPayResultInfo& info = *Main().pays[i];
        const std::int64_t factor = factorOf(wins[i]);
        // `Award` has already added the win once, so only the difference is added: 3,000 at factor
        // 3 adds 6,000. This must come before FinalPay changes below. Factor 0 takes the win back.
        record.MatchesWins = Saturate::Add(record.MatchesWins, Saturate::Multiply(info.FinalPay, factor - 1));
        info.Multiplier = Saturate::Multiply(info.Multiplier, factor);
        info.FinalPay = Saturate::Multiply(info.FinalPay, factor);
    }
}

// The jackpot's name only decides whether the coins are also listed in `fixedJackpots`; the name
// itself isn't kept.
void Spin::Pay(std::int64_t coins, std::string_view jackpot) {
    record.TotalAdditionalPay = Saturate::Add(record.TotalAdditionalPay, coins);
    if (!jackpot.empty()) fixedJackpots.Add(coins);
}

// A seed of 1,000 at a bet multiplier of 50 and factor 2 pays 100,000.
void Spin::WinJackpot(const std::string& type, std::int64_t factor) {
    const JackpotPlan& jackpot = machine.plan.jackpots[type];
    const std::int64_t coins = Saturate::Multiply(Saturate::Multiply(jackpot.seed, round.multiplier), factor);
    record.ProgressivesWins = Saturate::Add(record.ProgressivesWins, coins);
    record.ProgressiveVoId = jackpotsWon.Add(jackpot.id);
}

// The loop handles a picked value that is itself a "oneOf". Picks replace the choice for good, so
// a second call, once there are windows, keeps them and only fills in the formulas.
void Spin::Resolve(JsonValue& value) const {
    while (value.IsObject() && value.Contains("oneOf")) value = random.Pick(value["oneOf"].Items());
    if (value.IsArray())
        for (JsonValue& item : value.Items()) Resolve(item);
    else if (value.IsObject())
        for (auto& [key, member] : value.Members()) Resolve(member);
    else if (value.IsText() && value.AsText().starts_with('=') && !windows.IsEmpty()) value = Calculate(value.AsText());
}

// Trimming "=bet(2.5)" leaves "bet(2.5", which splits into the name and the argument; at a bet of
// 200 the result is 500. A factor that can't be read counts as 1. An unknown name throws.
JsonValue Spin::Calculate(const std::string& formula) const {
    const List<std::string> parts = Text::Split(Text::TrimView(formula, "=)"), '(');
    const std::string name = parts[0], argument = parts.At(1);
    if (name == "bet") return TimesBet(Parse::Double(argument).value_or(1));
    if (name == "count") return Main().face.Count(Symbol(argument));
    if (name == "cells") return CellText::Write(Main().face.CellsOf(Symbol(argument)));
    if (name == "held") return CellText::Write(Main().face.CellsOf(Symbol(argument)), CellText::HeldCells);
    // The place on the strip wraps around: stop 30 and row 2 on a strip of 31 symbols give 1.
    if (name == "index") return Main().IndexAt(CellText::Read(argument).First());
    Throw(Format("\"{0}\" is no formula", formula));
}

void Spin::Suggest(std::string_view field, JsonValue value) {
    if (JsonValue& all = Fields(); !all.Contains(field)) all.Set(field, std::move(value));
}

JsonValue& Spin::FieldAt(std::string_view path) {
    JsonValue* field = &Fields();
    for (const std::string& key : Text::Split(path, '.')) field = &field->Ensure(key);
    return *field;
}

// Saving comes first, so that what hooks changed through `State` as a class is in the entries
// before they are copied.
void Spin::TellStates() {
    records.Save();
    if (const std::string& path = machine.plan.state.field; !path.empty()) (FieldAt(path) = JsonValue::Array()).Items() = states.entries;
}

// `hook` selects one stage, and sets that leave it null are skipped. The records are closed only
// after the last set, so all sets of a stage work on the same open ones.
void Spin::RunHooks(void (*MachineHooks::Set::*hook)(Spin&)) {
    for (const MachineHooks::Set& set : machine.hooks)
        if (set.*hook) (set.*hook)(*this);
    records.Close();
}

JsonValue Spin::ToJsonValue() const {
    JsonValue json = JsonValueOf(record);
    // Runs after the record's own members are written, so a field of the same name replaces the
    // record's value.
    for (const auto& [key, value] : fields.Members()) json.Set(key, value);
    return json;
}

}
