#pragma once
#include "rules/slots/PayRecords.h"

// A machine's plan: what the cook writes about the machine for the backend alone. Most members are keys of the machine's files, which
// docs/machines.md and docs/mechanics.md explain. Here every symbol is named by its id.
namespace Com::Velquor::Server {

inline constexpr const char* MachinePlanFolder = "server";

// What one window, a set of reels, is to show.
struct Wish {
    JsonValue win;  // true for any win, false for none, or [least, most] times the bet
    JsonValue line; // the symbol that wins on a line, and on how many reels: [symbol, count]
    std::optional<int> scatters;
    Dictionary<std::string, JsonValue> see; // how often the window shows each symbol: a number, [least, most], or its cells
    List<int> stops;
    Dictionary<std::string, std::string> show; // for each symbol, the cells that show it whatever the strips have there

    FIELDS(Wish, void, win, line, scatters, see, stops, show)
};

// What one spin is to bring.
struct Step : Wish {
    int times = 1;
    bool last = false;
    std::string reelSet;
    List<int> rows;
    List<Wish> windows;
    int multiplier = 1;
    double pay = 0;
    std::string jackpot;
    int free = 0, extraFree = 0, bonus = 0, extraBonus = 0;
    bool again = false;
    std::optional<int> stick; // how many sticky symbols land in addition to those on the reels (`StickyRules`)
    int respins = 0;
    JsonValue hold; // how many respin symbols land, or in which cells, or "all"; for two grids a list of cells for each
    List<JsonValue> values;
    List<std::string> kinds; // the ids of the symbols that land and stay, if the respins have several kinds
    JsonValue set, keep, state, own;
    std::string wheel; // the names of the wedges on which the wheel stops, separated by spaces

    bool StartsFeature() const {
        return free > 0 || extraFree > 0 || bonus > 0 || extraBonus > 0 || again || respins > 0 || !wheel.empty();
    }

    FIELDS(Step, Wish, times, last, reelSet, rows, windows, multiplier, pay, jackpot, free, extraFree, bonus, extraBonus, again, stick,
           respins, hold, values, kinds, set, keep, state, own, wheel)
};

struct Outcome {
    // In place of a mode, `in` can have this value. The outcome is then for the spins that follow a step with `again`, such as respins:
    // they cost nothing, but aren't free spins.
    static constexpr const char* Again = "Again";

    std::string name;
    std::string in; // the mode whose spins can bring it, or `Again`; empty for the base game
    double weight = 0;
    std::string after; // the outcome that a test plays before this one, to get from the base game into the mode `in`
    int sideBet = 0;   // the lowest side-bet level at which it can come
    List<Step> steps;

    bool IsPlain() const { return steps.Count() == 1 && !steps[0].StartsFeature() && steps[0].jackpot.empty() && !steps[0].last; }

    FIELDS(Outcome, void, name, in, weight, after, sideBet, steps)
};

// Says how a field of the record changes the symbols that the reels show. There are three kinds of rules, one for each line of members
// below. If all members are empty, the field is a list of entries, each with a symbol's `Id` and the cell that shows this symbol.
struct ReplaceRule {
    List<std::string> placeholders, with; // if the field names a symbol: the `placeholders` show it, and it is drawn from `with`
    std::string cells;                    // if the field lists cells: the symbol that covers them
    std::string symbols;                  // if the field lists symbols: the symbol that the reels show instead

    FIELDS(ReplaceRule, void, placeholders, with, cells, symbols)
};

// A symbol that stays where it lands, and the fields that list its cells.
struct StickyRules {
    std::string symbol;
    std::string field, lastField; // `field` lists the cells; in a feature's last record, `lastField` does so instead, if it is set
    bool held = false;            // whether cells are written "2@1,3@0," instead of "2~1&3~0"

    FIELDS(StickyRules, void, symbol, field, lastField, held)
};

// The extra windows, and the keys under which a reply has them.
struct WindowRules {
    int count = 0;
    bool bySideBet = false;
    List<int> rows; // how many rows each reel of an extra window has; empty if as many as in the main window
    List<std::string> reelSets;
    std::string field = "AdditionalSpinInfoList";
    bool isList = true;
    std::string results = "AdditionalSpinResults", indices = "AdditionalReelSpinResults";
    List<std::string> pays = {"AdditionalSpinPayResults"};

    FIELDS(WindowRules, void, count, bySideBet, rows, reelSets, field, isList, results, indices, pays)
};

// A second grid of cells, which respins together with the main one.
struct SecondGridRules {
    std::string in; // the mode that has the second grid
    List<int> rows;
    double chance = 0.04; // the chance that a respin lands a symbol on a cell, in both grids

    FIELDS(SecondGridRules, void, in, rows, chance)
};

// A second kind of symbol that respins hold, besides `RespinRules::symbol`. It isn't on the strips: some of the symbols that land are
// turned into it, and the reply lists their cells.
struct AlsoHeld {
    double chance = 0;                      // the share of this kind among the symbols that land and stay in a respin
    bool onReels = false;                   // whether this kind can also land before the respins
    std::string field;                      // the record's field that lists the cells of these symbols
    Dictionary<std::string, double> values; // their values, if they differ from those of `RespinRules::symbol`

    FIELDS(AlsoHeld, void, chance, onReels, field, values)
};

// A symbol that carries money, and what it may be worth.
struct CashRules {
    std::string symbol;
    // The weight with which each value is drawn. A value is a multiple of the bet, or the name of a prize or jackpot.
    Dictionary<std::string, double> values;
    Dictionary<std::string, double> prizes; // what each prize is worth, as a multiple of the bet

    FIELDS(CashRules, void, symbol, values, prizes)
};

struct RespinRules : CashRules {
    int index = 0;
    std::string reelPrefix;
    List<std::string> fillers;
    std::string reelSet;
    double chance = 0.06;
    bool resets = true;
    JsonValue full; // what a full grid pays: a multiple of the bet, or a jackpot
    Dictionary<std::string, AlsoHeld> also;
    Dictionary<std::string, std::string> keys; // this machine's own names for some of the reply's fields
    SecondGridRules secondGrid;

    FIELDS(RespinRules, CashRules, index, reelPrefix, fillers, reelSet, chance, resets, full, also, keys, secondGrid)
};

// The progress that is stored for each bet, such as meters.
struct StateRules {
    std::string field; // the field of the record that tells the client the progress, such as "StateMap.MCState"
    JsonValue start;
    bool bySideBet = false;
    bool forAllBets = false; // whether all bets share the same progress, which needs no `field`

    bool IsKept() const { return !field.empty() || forAllBets; }

    FIELDS(StateRules, void, field, start, bySideBet, forAllBets)
};

struct ModePlan {
    std::string name, id;
    List<int> rows;
    std::string reelSet;
    Rules::PayRules pays;
    Dictionary<std::string, int> most;
    JsonValue fields;
    Dictionary<std::string, ReplaceRule> replaces;
    StickyRules sticky;
    WindowRules windows;
    double luck = 5;

    FIELDS(ModePlan, void, name, id, rows, reelSet, pays, most, fields, replaces, sticky, windows, luck)
};

struct JackpotPlan {
    std::string id;
    std::int64_t seed = 0; // the coins that it starts with, at the smallest bet

    FIELDS(JackpotPlan, void, id, seed)
};

struct WedgePlan {
    std::string id;          // the id of its table row
    List<std::string> names; // the names by which a step's `wheel` can ask for this wedge, such as "Mega" or "Mega.free"
    std::string field;       // the record's field that gets the `id` if the wheel stops at this wedge
    bool isList = false;
    double weight = 1;
    Step prize;

    FIELDS(WedgePlan, void, id, names, field, isList, weight, prize)
};

// The names of the record's fields for a jackpot that the player wins by picking tiles.
struct PickRules {
    std::string reveals, flag, won;

    FIELDS(PickRules, void, reveals, flag, won)
};

struct BuyOption {
    int spins = 0;
    std::int64_t price = 0; // at the smallest bet

    FIELDS(BuyOption, void, spins, price)
};

struct MachinePlan {
    std::string title;
    List<std::string> family;
    List<std::int64_t> minBets; // one for each level of the side bet
    List<std::int64_t> multipliers, highRollerMultipliers;
    // The strips of each set, one for each reel. A symbol is written as its place in the machine's list of symbols.
    Dictionary<std::string, List<List<std::uint8_t>>> reelSets;
    List<ModePlan> modes;
    Dictionary<std::string, JackpotPlan> jackpots;
    List<BuyOption> buy;
    List<int> buyTimes;       // for each option of `buy`, by how much it multiplies the wins; empty if none does
    double leastReturn = 0.2; // what a bought free game wins at least, as a part of its price
    double leastWin = 1;      // what the free spins and respins after a paid spin win at least, times the bet
    List<WedgePlan> wedges;
    PickRules pick;
    // The machine's settings, which the client also has. Their names stand here without the machine's title.
    Dictionary<std::string, std::string> settings;
    JsonValue tables; // the machine's own rows, by table and id
    Dictionary<std::string, JsonValue> numbers;
    RespinRules respins;
    CashRules cash;
    StateRules state;
    List<Outcome> outcomes;

    static std::string BuyOutcome(int option) { return "buy" + std::to_string(option); }
    // The symbols that win a jackpot if they fill a line, in any window.
    List<std::string> JackpotSymbols() const {
        List<std::string> symbols;
        const auto take = [&](const Wish& wish) {
            if (!wish.line.IsNull() && !symbols.Contains(wish.line[0].AsText())) symbols.Add(wish.line[0].AsText());
        };
        for (const Outcome& outcome : outcomes)
            for (const Step& step : outcome.steps) {
                if (step.jackpot.empty()) continue;
                take(step);
                for (const Wish& window : step.windows) take(window);
            }
        return symbols;
    }

    FIELDS(MachinePlan, void, title, family, minBets, multipliers, highRollerMultipliers, reelSets, modes, jackpots, buy, buyTimes,
           leastReturn, leastWin, respins, cash, state, outcomes, wedges, pick, settings, tables, numbers)
};

}
