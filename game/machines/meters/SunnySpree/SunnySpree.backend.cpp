#include "backend/slots/Spin.h"
#include "engine/core/Json.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::SunnySpree {

namespace {

constexpr const char* SpreeCollected = "CollectedSymbols";

bool IsSpreeWild(const Spin& spin, const std::string& id) { return spin.evaluator.Symbol(spin.Symbol(id)).isWild; }

List<std::string> SpreeEligible(const Spin& spin) { return Text::Split(spin.machine.plan.settings["EligibleForCollectionSymbols"], '&'); }

// The spin that wins the free game draws its first symbol. In the bonus game all that are listed show as wilds.
void ListSpreeSymbols(Spin& spin) {
    if (spin.mode.name.empty()) {
        if (spin.step.free == 0) return;
        spin.round.memory = JsonValue::Array({spin.random.Pick(SpreeEligible(spin))});
    }
    spin.fields.Set(SpreeCollected, spin.round.memory);
}

// What a line that pays as wilds would have paid as the symbol behind them.
Ptr<SlotPayResultInfo> LesserSpreeWin(const Spin& spin, const Rules::Win& win) {
    const Face& face = spin.Main().face;
    if (!win.line || !IsSpreeWild(spin, win.pay->match) || win.matchCount >= face.Reels()) return nullptr;
    const auto at = [&](int col) -> const std::string& { return spin.IdOf(face[{col, win.line->rows[col]}]); };
    const std::string& symbol = at(win.matchCount);
    if (spin.evaluator.Symbol(spin.Symbol(symbol)).isScatter) return nullptr; // it pays without a line
    int count = win.matchCount;
    while (count < face.Reels() && (at(count) == symbol || at(count) == win.pay->match)) ++count;
    const Rules::PayRule* pay = nullptr;
    for (const Rules::PayRule& rule : spin.evaluator.Rules().pays)
        if (rule.match == symbol && rule.count == count) pay = &rule;
    if (!pay) return nullptr;
    const auto info = Create<SlotPayResultInfo>();
    info->PayEntryVOId = pay->id;
    info->LineVOId = win.line->id;
    info->MatchCount = count;
    info->FinalPay = Saturate::Multiply(pay->amount, spin.round.multiplier);
    for (int col = 0; col < count; ++col) info->WinningSymbolsIds.Add(at(col));
    return info;
}

void CollectSpreeSymbols(Spin& spin) {
    JsonValue& collected = spin.round.memory;
    const List<std::string> eligible = SpreeEligible(spin);
    const List<Rules::Win> wins = spin.evaluator.Wins(spin.Main().face);
    const auto collect = [&](const std::string& symbol, const List<std::string>& line) {
        const bool hasWild = line.Any([&](const std::string& id) { return IsSpreeWild(spin, id); });
        if (hasWild && eligible.Contains(symbol) && !collected.Items().Contains(symbol)) collected.Add(symbol);
    };
    for (int i = 0; i < wins.Count(); ++i) collect(wins[i].pay->match, spin.Main().pays[i]->WinningSymbolsIds);
    Pays lesser;
    for (const Rules::Win& win : wins)
        if (const auto info = LesserSpreeWin(spin, win))
            collect(lesser.Add(info)->WinningSymbolsIds[win.matchCount], info->WinningSymbolsIds);
    spin.fields.Set("FilteredOutResults", JsonValueOf(lesser));
    spin.fields.Set(SpreeCollected, collected);
}

// The golden symbols have paid as wilds, but keep their own shapes.
void ShowSpreeSymbols(Spin& spin) {
    Window& window = spin.Main();
    for (const Cell cell : window.face.Cells()) window.face[cell] = (*window.strips)[cell.col][window.IndexAt(cell)];
}

const MachineHooks sunnySpreeHooks("SunnySpree", {.prepare = ListSpreeSymbols, .settle = [](Spin& spin) {
                                                      if (spin.mode.name == "Free") CollectSpreeSymbols(spin);
                                                      if (spin.mode.name == "Bonus") ShowSpreeSymbols(spin);
                                                  }});

}

}
