#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/meters/SunnySpree/SunnySpreeSlotDataSTO.h"

namespace Com::Velquor::Server::SunnySpree {

namespace {

using Corvane::Backend::SunnySpreeSlotDataSTO;
using Symbols = List<std::string>; // the ids of the symbols that were collected in this round

bool IsWild(const Spin& spin, const std::string& id) { return spin.evaluator.Symbol(spin.Symbol(id)).isWild; }

List<std::string> Eligible(const Spin& spin) { return Text::Split(spin.Setting("EligibleForCollectionSymbols"), '&'); }

// Tells the client which symbols the player has collected in the free game. They count as wilds in the bonus game that follows it. He gets
// the first one, a random symbol, when he wins the free game.
void ListSymbols(Spin& spin) {
    auto& collected = spin.Memory<Symbols>();
    if (spin.IsInBaseGame()) {
        if (spin.step.free == 0) return;
        collected = {spin.random.Pick(Eligible(spin))};
    }
    spin.Record<SunnySpreeSlotDataSTO>().CollectedSymbols = collected;
}

// If the wilds at the start of a line win more by themselves than together with the symbol after them, only they are paid. Returns the win
// with that symbol, as the player collects the symbol all the same. Null if there is none.
Ptr<SlotPayResultInfo> LesserWin(const Spin& spin, const Rules::Win& win) {
    const Face& face = spin.Main().face;
    if (!win.line || !IsWild(spin, win.pay->match) || win.matchCount >= face.Reels()) return nullptr;
    const auto at = [&](int col) -> const std::string& { return spin.IdOf(face[{col, win.line->rows[col]}]); };
    const std::string& symbol = at(win.matchCount);
    if (spin.evaluator.Symbol(spin.Symbol(symbol)).isScatter) return nullptr; // scatters pay without a line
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

void CollectSymbols(Spin& spin) {
    auto& record = spin.Record<SunnySpreeSlotDataSTO>();
    auto& collected = spin.Memory<Symbols>();
    const List<std::string> eligible = Eligible(spin);
    const List<Rules::Win> wins = spin.evaluator.Wins(spin.Main().face);
    const auto collect = [&](const std::string& symbol, const List<std::string>& line) {
        const bool hasWild = line.Any([&](const std::string& id) { return IsWild(spin, id); });
        if (hasWild && eligible.Contains(symbol) && !collected.Contains(symbol)) collected.Add(symbol);
    };
    for (int i = 0; i < wins.Count(); ++i) collect(wins[i].pay->match, spin.Main().pays[i]->WinningSymbolsIds);
    for (const Rules::Win& win : wins)
        if (const auto info = LesserWin(spin, win))
            collect(record.FilteredOutResults.Add(info)->WinningSymbolsIds[win.matchCount], info->WinningSymbolsIds);
    record.CollectedSymbols = collected;
}

// Shows the strips' symbols again. In the bonus game, those that the player has collected become wilds only while the wins are counted.
void ShowSymbols(Spin& spin) {
    Window& window = spin.Main();
    for (const Cell cell : window.face.Cells()) window.face[cell] = (*window.strips)[cell.col][window.IndexAt(cell)];
}

void Settle(Spin& spin) {
    if (spin.IsInFreeGame()) CollectSymbols(spin);
    if (spin.mode.name == "Bonus") ShowSymbols(spin);
}

const MachineHooks hooks("SunnySpree", {.prepare = ListSymbols, .settle = Settle});

}

}
