/*
 * Completes a machine's plan with what its file says about modes, respins, cash, wheels, outcomes
 * and bought features, and stops with an error where the file contradicts the machine. One planner
 * works in passes over one shared plan: it first fills the parts that outcomes refer to, then
 * reads the outcomes and checks them against those parts, and last settles purchases and the ways
 * into modes on the finished list. Symbol names turn into ids as they are read, so later lookups
 * compare ids. The plan must already hold its modes, reel sets, side-bet levels, jackpots and
 * features for sale.
 */
#include "engine/core/Json.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "rules/slots/WinEvaluator.h"
#include "tools/cook/machines/MachineRows.h"

namespace Com::Velquor::Cook {

namespace {

using namespace Server;

// Read moves these keys to the outcome itself. What remains of its object describes steps.
constexpr const char* OutcomeKeys[] = {"weight", "in", "after", "sideBet"};

// Searches at any depth. A name counts as the key of a member as well as a text of its own, so
// both {"Mini": 20} and ["Mini"] name "Mini".
bool Names(const JsonValue& content, const std::string& name) {
    if (content.IsObject())
        return content.Members().Any([&](const auto& member) { return member.key == name || Names(member.value, name); });
    return content == name || (content.IsArray() && content.Items().Any([&](const JsonValue& item) { return Names(item, name); }));
}

// Reads what the machine's files say for the backend, such as what spins can win. Checks it against the machine, and writes it into the
// plan with ids in place of names.
class OutcomePlanner {
public:
    OutcomePlanner(const MachineRows& rows, MachinePlan& plan) : rows(rows), kitchen(rows.kitchen), machine(rows.machine), plan(plan) {}

    // The order matters: ReadStep looks up respins, cash, state and wedges, so these are planned
    // before the first outcome is read.
    void Run() {
        for (int i = 0; i < plan.modes.Count(); ++i) PlanMode(machine.modes[i].json, plan.modes[i]);
        PlanRespins(machine.json["respins"]);
        PlanCash(machine.json["cash"], plan.cash);
        ReadContent(machine.json["state"], plan.state);
        ReadContent(machine.json["pick"], plan.pick);
        CookWheels(rows, plan, [&](const JsonValue& prize) { return ReadStep(prize); });

        for (const auto& [name, json] : machine.outcomes.Members())
            CookReporting(kitchen, machine.source, [&] { plan.outcomes.Add(Read(name, json)); });
        for (int option = 0; option < plan.buy.Count(); ++option) PlanPurchase(option);
        // Waits until the list is complete, because an outcome may follow one that stands further
        // down in the file.
        for (Outcome& outcome : plan.outcomes) FindWayIn(outcome, machine.outcomes[outcome.name]);
        for (const auto& [name, json] : machine.json["jackpots"].Members())
            if (!CanBeWon(name)) json.Fail(Format("no outcome, prize or number of the machine wins the jackpot \"{0}\"", name));
        for (const char* needed : {"lose", "win", "bigWin"})
            if (!machine.outcomes.Contains(needed)) throw Fault(machine.source, 1, Format("every machine has the outcome \"{0}\"", needed));
    }

private:
    // The name gets the place of `where`, so that an error about it can point into the file. An
    // empty name stays empty, which lets optional symbols pass through here.
    void ToId(std::string& name, const JsonValue& where) const {
        JsonValue named = name;
        named.SetPlace(where);
        if (!name.empty()) name = machine.Symbol(named).id;
    }

    // Keys can't change in place, so the loop walks over the old entries, taken out by the
    // exchange, while the emptied dictionary fills up again under ids.
    template <class T> void KeysToIds(Dictionary<std::string, T>& bySymbol, const JsonValue& where) const {
        for (auto [name, value] : std::exchange(bySymbol, {})) {
            ToId(name, where);
            bySymbol.Set(name, value);
        }
    }

    // Looks in the plan rather than in the file's "sets", so the set made for respins counts too.
    // An empty name means that no set was chosen and stays as it is.
    void ToSetId(std::string& name, const JsonValue& where) const {
        if (name.empty()) return;
        if (!plan.reelSets.Contains(ReelSetId(machine, name))) where.Fail(Format("there is no set \"{0}\"", name));
        name = ReelSetId(machine, name);
    }

    void PlanMode(const JsonValue& json, ModePlan& mode) const {
        mode.fields = json["fields"];
        ReadContent(json["luck"], mode.luck);
        ReadContent(json["replaces"], mode.replaces);
        for (auto& [field, rule] : mode.replaces) {
            const JsonValue& where = json["replaces"][field];
            for (List<std::string>* names : {&rule.placeholders, &rule.with})
                for (std::string& name : *names) ToId(name, where);
            for (std::string* name : {&rule.cells, &rule.symbols}) ToId(*name, where);
        }
        ReadContent(json["sticky"], mode.sticky);
        ToId(mode.sticky.symbol, json["sticky"]);
        // Differs only if exactly one of the two is empty, so a mode has both or neither.
        if (mode.sticky.symbol.empty() != mode.sticky.field.empty()) json["sticky"].Fail("\"sticky\" needs a \"symbol\" and a \"field\"");
        ReadContent(json["windows"], mode.windows);
        for (std::string& set : mode.windows.reelSets) ToSetId(set, json["windows"]);
        // The levels must outnumber the windows by one: with a count of 3, `minBets` needs 4
        // entries.
        if (mode.windows.bySideBet && plan.minBets.Count() != mode.windows.count + 1)
            json["windows"].Fail("each window needs a side-bet level");
    }

    // Without "respins" the symbol in the plan stays empty, and ReadStep takes that as the sign
    // that the machine has none.
    void PlanRespins(const JsonValue& json) const {
        if (json.IsNull()) return;
        RespinRules& respins = plan.respins;
        // Reads the whole of the respin rules, not only the part they share with cash, so `also`
        // and `full` are filled from here on.
        PlanCash(json, respins);
        // Must be ids before outcomes are read, as ReadStep looks for the kinds of a step among
        // these keys by id.
        KeysToIds(respins.also, json);
        respins.reelSet = ReelSetId(machine, "Respin");
        for (const auto& [symbol, also] : respins.also) {
            if (also.field.empty()) json["also"].Fail("a further held symbol needs the \"field\" that lists its cells");
            for (const auto& [value, weight] : also.values)
                if (!Parse::Double(value)) CheckPrize(value, json["also"]);
        }
        // Only a text names a jackpot here; other kinds of value pass unchecked.
        if (respins.full.IsText()) CheckJackpot(respins.full.AsText(), json["full"]);
    }

    // Serves cash and respins alike, as both have a symbol, values and prizes. The keys of the
    // values are numbers or names: "5" parses and passes, while "Mini" must be a prize or jackpot.
    template <class Rules> void PlanCash(const JsonValue& json, Rules& rules) const {
        if (json.IsNull()) return;
        ReadContent(json, rules);
        ToId(rules.symbol, json);
        if (rules.values.IsEmpty()) json.Fail("money symbols need \"values\"");
        for (const auto& [value, weight] : rules.values)
            if (!Parse::Double(value)) CheckPrize(value, json["values"]);
    }

    // A prize may come from respins or from cash, whichever of them names it, so both must be read
    // before a step uses their prizes.
    void CheckPrize(const std::string& name, const JsonValue& where) const {
        if (!plan.respins.prizes.Contains(name) && !plan.cash.prizes.Contains(name) && !plan.jackpots.Contains(name))
            where.Fail(Format("there is no prize or jackpot \"{0}\"", name));
    }

    void CheckJackpot(const std::string& name, const JsonValue& where) const {
        if (!name.empty() && !plan.jackpots.Contains(name)) where.Fail(Format("there is no jackpot \"{0}\"", name));
    }

    // Whether any prize in the machine's files names the jackpot. Those in "numbers" and "tables" count, as the machine's backend code may
    // pay them.
    bool CanBeWon(const std::string& jackpot) const {
        // The key "jackpots" is left out on purpose: it has each jackpot as a key, so the search
        // would succeed for all of them.
        const List<const char*> ways{"cash", "respins", "wheels", "numbers", "tables"};
        return Names(machine.outcomes, jackpot) || ways.Any([&](const char* key) { return Names(machine.json[key], jackpot); });
    }

    bool HasMode(const std::string& name) const {
        return plan.modes.Any([&](const ModePlan& mode) { return mode.name == name; });
    }

    // Splits the object in two: the outcome's own keys go to `head`, and the others, which may
    // describe a step without a list, stay in `rest`.
    Outcome Read(const std::string& name, const JsonValue& json) const {
        JsonValue head = JsonValue::Object(), rest = json;
        for (const char* key : OutcomeKeys)
            if (rest.Remove(key)) head.Set(key, json[key]);
        Outcome outcome{name};
        ReadContent(head, outcome);
        // `Again` is a special value and no mode. An empty `in` stands for the base game, whose
        // mode has an empty name.
        if (outcome.in != Outcome::Again && !HasMode(outcome.in)) json["in"].Fail(Format("there is no mode \"{0}\"", outcome.in));
        if (outcome.weight < 0 || !plan.minBets.HasIndex(outcome.sideBet)) json.Fail("the weight is below 0, or there is no such side bet");

        // Keys beside "steps" belong to the first step.
        List<JsonValue> steps = rest["steps"].Items();
        // Has to go before `rest` becomes a step itself, or the first step would contain the list
        // of steps.
        rest.Remove("steps");
        // Gives each outcome at least one step. PlanPurchase takes the first and FindWayIn the
        // last without asking whether there is one.
        if (steps.IsEmpty()) steps.Add(JsonValue::Object());
        // For example, {"weight": 5, "win": true, "steps": [{"times": 2}, {"free": 8}]} gives a
        // first step with "win" and "times" and a second one with "free".
        rest.Merge(steps[0]);
        steps[0] = rest;
        for (const JsonValue& step : steps) outcome.steps.Add(ReadStep(step));
        return outcome;
    }

    // Reads a step of an outcome or the prize of a wheel. Each name in it must exist in the plan
    // as it stands at the time of the call.
    Step ReadStep(const JsonValue& json) const {
        Step step;
        ReadContent(json, step);
        // A step is a wish itself and can hold further ones for its windows, so the same check
        // runs on all of them.
        CheckWish(step, json);
        for (Wish& window : step.windows) CheckWish(window, json["windows"]);
        ToSetId(step.reelSet, json);
        CheckJackpot(step.jackpot, json);
        if (step.times < 1 || step.multiplier < 1 || step.pay < 0) json.Fail("\"times\" and \"multiplier\" start at 1, \"pay\" at 0");
        if ((step.free > 0 || step.extraFree > 0) && !HasMode("Free")) json.Fail("the machine has no mode \"Free\"");
        if ((step.bonus > 0 || step.extraBonus > 0) && !HasMode("Bonus")) json.Fail("the machine has no mode \"Bonus\"");
        if ((step.respins > 0 || !step.hold.IsNull()) && plan.respins.symbol.empty()) json.Fail("the machine has no \"respins\"");
        if (!step.state.IsNull() && !plan.state.IsKept()) json.Fail("the machine has no \"state\"");
        // The text can list several names, split at spaces. While the wheels are still being
        // cooked, this sees just the wedges planned so far.
        for (const std::string& name : Text::Split(step.wheel, ' ', Text::Empties::Drop))
            if (!plan.wedges.Any([&](const WedgePlan& wedge) { return wedge.names.Contains(name); }))
                json.Fail(Format("\"{0}\" is no wheel or wedge; a wedge can only lead to a wheel above its own", name));
        if (step.stick && plan.modes.All([](const ModePlan& mode) { return mode.sticky.symbol.empty(); }))
            json.Fail("the machine has no \"sticky\"");
        // The word "all" stands for itself; any other text must be a list of cells.
        if (step.hold.IsText() && step.hold != "all") CheckCells(step.hold.AsText(), json);
        for (const JsonValue& value : step.values)
            if (!value.IsNumber()) CheckPrize(value.AsText(), value);
        for (std::string& kind : step.kinds) {
            // Comes before the comparison, as the respin symbol and the keys of `also` are ids by
            // now.
            ToId(kind, json);
            if (kind != plan.respins.symbol && !plan.respins.also.Contains(kind))
                json["kinds"].Fail(Format("respins don't hold {0}", kind));
        }
        return step;
    }

    // Both ends may be equal, so [5, 5] is a range. The count is checked first, so the two
    // elements exist when they are compared.
    static bool IsRange(const JsonValue& value) {
        return value.IsArray() && value.Count() == 2 && value[0].AsDouble() <= value[1].AsDouble();
    }

    void CheckWish(Wish& wish, const JsonValue& where) const {
        if (!wish.win.IsNull() && !wish.win.IsBool() && !IsRange(wish.win))
            where.Fail("\"win\" is true, false or [least, most] times the bet");
        // A symbol alone asks for a full line: on five reels, "A" becomes ["A", 5]. The next step
        // then finds a pair in either case and swaps the name for the id.
        if (wish.line.IsText()) wish.line = JsonValue::Array({wish.line, machine.modes[0].rows.Count()});
        if (!wish.line.IsNull()) wish.line = JsonValue::Array({machine.Symbol(wish.line[0]).id, wish.line[1].AsInt()});
        KeysToIds(wish.see, where);
        KeysToIds(wish.show, where);
        for (const auto& [symbol, wanted] : wish.see) {
            if (wanted.IsText()) CheckCells(wanted.AsText(), where);
            else if (!wanted.IsNumber() && !IsRange(wanted)) where.Fail("\"see\" has for each symbol a number, [least, most] or cells");
        }
        for (const auto& [symbol, cells] : wish.show) CheckCells(cells, where);
    }

    // A cell counts if the window of at least one mode has it, as modes can differ in their rows
    // and the step doesn't say here which mode it plays in.
    void CheckCells(const std::string& text, const JsonValue& where) const {
        const auto cells = Rules::CellText::TryRead(text);
        const auto isInWindow = [&](Rules::Cell cell) {
            return plan.modes.Any([&](const ModePlan& mode) { return Rules::Face(mode.rows).Has(cell); });
        };
        if (!cells || !cells->All(isInWindow)) where.Fail(Format("\"{0}\" are no cells of the window, such as \"2~1&3~0\"", text));
    }

    // Plans the spin that the player gets when he buys the feature with the index `option`. Its reels win nothing. It starts free spins,
    // unless the machine's file plans something else. If the machine sells one feature for each level of the side bet, the spin belongs to
    // the level `option`.
    void PlanPurchase(int option) const {
        const std::string name = MachinePlan::BuyOutcome(option);
        // The file may describe the bought spin under this name. If it doesn't, an outcome with a
        // single empty step is added.
        const int at = plan.outcomes.FindIndex([&](const Outcome& outcome) { return outcome.name == name; });
        Outcome& outcome = at >= 0 ? plan.outcomes[at] : plan.outcomes.Add({.name = name, .steps = {Step()}});
        if (plan.buy.Count() == plan.minBets.Count()) outcome.sideBet = option;
        Step& first = outcome.steps[0];
        first.win = false;
        // Free spins are the default only: a feature, a pay or a jackpot in the first step takes
        // their place, and a machine without the mode "Free" gets none.
        if (!first.StartsFeature() && HasMode("Free") && first.pay == 0 && first.jackpot.empty()) first.free = plan.buy[option].spins;
        if (outcome.weight > 0) throw Fault(machine.source, 1, Format("\"{0}\" is bought, so it has no weight", name));
    }

    void FindWayIn(Outcome& outcome, const JsonValue& where) const {
        if (outcome.in.empty() || outcome.in == Outcome::Again) return;
        // A name in `after` decides alone. Otherwise the outcome must belong to the base game,
        // must not be a bought one, and its last step must give free spins for "Free" or bonus
        // spins for another mode.
        const auto leadsIn = [&](const Outcome& other) {
            if (!outcome.after.empty()) return other.name == outcome.after;
            const Step& last = other.steps.Last();
            return other.in.empty() && !other.name.starts_with("buy") && (outcome.in == "Free" ? last.free : last.bonus) > 0;
        };
        // Takes the first match in the order of the list, so the order in the file decides between
        // several outcomes that lead into the same mode.
        const int at = plan.outcomes.FindIndex(leadsIn);
        if (at < 0) where.Fail(Format("no outcome leads into the mode \"{0}\"; name one with \"after\"", outcome.in));
        outcome.after = plan.outcomes[at].name;
    }

    const MachineRows& rows;
    Kitchen& kitchen;
    const MachineFile& machine;
    // The methods marked const write to the plan as well, because const doesn't reach through a
    // reference.
    MachinePlan& plan;
};

}

void PlanOutcomes(const MachineRows& rows, MachinePlan& plan) { OutcomePlanner(rows, plan).Run(); }

}
