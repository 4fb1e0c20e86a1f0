// Puts the numbers of a machine's outcomes and prizes into the cards of its rules page, so that the page cannot disagree with the game.
#include "engine/core/text/Text.h"
#include "tools/cook/machines/MachineRows.h"
#include "tools/cook/machines/SymbolLook.h"

#include <cmath>
#include <map>
#include <set>

namespace Com::Velquor::Cook {

namespace {

// How many free spins each number of scatters can win in one game mode. There may be several possible results, and 0 means that the
// scatters start another feature instead.
using Awards = std::map<int, std::set<int>>;

Awards ScatterAwardsIn(const Server::MachinePlan& plan, std::string_view mode) {
    Awards awards;
    for (const Server::Outcome& outcome : plan.outcomes) {
        const Server::Step& step = outcome.steps[0];
        if (outcome.in == mode && outcome.weight > 0 && step.scatters.value_or(0) > 0 && step.StartsFeature())
            awards[*step.scatters].insert(step.free + step.extraFree);
    }
    return awards;
}

std::string SpanOf(const std::set<int>& spins) {
    return spins.size() == 1 ? ToText(*spins.begin()) : Format("{0} to {1}", *spins.begin(), *spins.rbegin());
}

// Writes the rule for scatters: "3 of them anywhere win 10 free spins, 4 win 15. In the free spins, 3 add 5 more."
std::string ScatterRuleOf(const Server::MachinePlan& plan) {
    List<std::string> starts, additions;
    for (const auto& [scatters, spins] : ScatterAwardsIn(plan, ""))
        if (!spins.contains(0))
            starts.Add(Format(starts.IsEmpty() ? "{0} of them anywhere win {1} free spins" : "{0} win {1}", scatters, SpanOf(spins)));
    if (starts.IsEmpty()) return {};
    for (const auto& [scatters, spins] : ScatterAwardsIn(plan, "Free"))
        if (!spins.contains(0)) additions.Add(Format("{0} add {1} more", scatters, SpanOf(spins)));
    return Text::Join(starts, ", ") + (additions.IsEmpty() ? "." : ". In the free spins, " + Text::Join(additions, ", ") + ".");
}

// Writes the rule for prizes: "Bronze pays 10 times your bet, Silver 25, Gold 1,000."
std::string PrizeRuleOf(const Server::MachinePlan& plan) {
    List<std::string> prizes;
    const auto& rules = plan.respins.prizes.IsEmpty() ? plan.cash.prizes : plan.respins.prizes;
    for (const auto& [name, times] : rules) {
        if (times == 0) continue; // this prize isn't paid in coins
        const std::string factor = times == std::floor(times) ? Format("{0:n0}", times) : Format("{0}", times);
        prizes.Add(Format(prizes.IsEmpty() ? "{0} pays {1} times your bet" : "{0} {1}", name, factor));
    }
    return prizes.IsEmpty() ? "" : Text::Join(prizes, ", ") + ".";
}

// Returns the text that says that a jackpot is paid in addition to what its symbols pay. Empty if these symbols pay nothing.
std::string JackpotRuleOf(const Server::MachinePlan& plan) {
    const List<std::string> symbols = plan.JackpotSymbols();
    const bool isTold =
        plan.modes[0].pays.pays.Any([&](const Rules::PayRule& pay) { return pay.amount > 0 && symbols.Contains(pay.match); });
    return isTold ? "A jackpot comes on top of what its symbols pay." : "";
}

}

void CookRules(const MachineRows& rows, const Server::MachinePlan& plan) {
    const MachineFile& machine = rows.machine;
    const auto set = [&](const char* name, const JsonValue& value) {
        rows.Add("Settings", machine.title + name, JsonValue::Object({{"Value", value}}));
    };
    // The symbol that wins a jackpot on a line. If the last reel may complete such a line, it builds up suspense.
    if (const auto symbols = plan.JackpotSymbols(); !symbols.IsEmpty()) set("LineJackpotSymbolId", symbols[0]);
    // Some jackpots are won with a certain number of a symbol, which the machine file gives under "for". If only one of these symbols is
    // missing, a reel that may bring it builds up suspense.
    std::string countedSymbol;
    List<int> countsBefore;
    for (const auto& [type, jackpot] : machine.json["jackpots"].Members()) {
        if (!jackpot.IsObject()) continue;
        for (const auto& [symbol, count] : jackpot["for"].Members()) {
            countedSymbol = machine.Symbol(symbol).id;
            countsBefore.Add(count.AsInt() - 1);
        }
    }
    if (!countsBefore.IsEmpty()) {
        set("CountJackpotSymbolId", countedSymbol);
        set("CountsBeforeJackpot", ToJson(countsBefore));
    }
    if (plan.numbers.Contains("CoinReels")) set("CoinReels", ToText(plan.numbers["CoinReels"].AsInt()));
    const auto add = [&](const char* name, const std::string& text) {
        const std::string key = machine.title + name;
        if (!text.empty() && !machine.json["texts"].Contains(key)) rows.kitchen.AddText(machine.source, 1, key, text);
    };
    add("SlotsScatterRule", ScatterRuleOf(plan));
    const std::string prizes = PrizeRuleOf(plan);
    add("SlotsPrizeRule", prizes.empty() ? JackpotRuleOf(plan) : prizes);
    const int scatter = machine.symbols.FindIndex(
        [](const MachineSymbol& symbol) { return symbol.json.Contains("scatter") && symbol.json["scatter"] != false; });
    if (scatter < 0) return;
    const MachineSymbol& symbol = machine.symbols[scatter];
    const std::string name = symbol.json.Contains("name") ? symbol.json["name"].AsText() : symbol.name;
    add("SlotsScatterTitle", SymbolLook(machine, symbol).ribbonText.value_or(Text::ToUpper(name)));
}

}
