#include "game/machines/cash/coinTrail/CoinTrail.backend.h"

#include "backend/slots/Prizes.h"

namespace Com::Velquor::Server::CoinTrail {

using Corvane::Backend::CoinTrailSlotDataSTO;
using Corvane::Backend::TrailCoin;

void Wish(Spin& spin) {
    if (spin.step.own.IsNull()) return;
    List<Cell> cells;
    for (int col = 0; col < spin.step.own.AsInt(); ++col) {
        const List<int>& rows = spin.step.rows.IsEmpty() ? spin.mode.rows : spin.step.rows;
        cells.Add({col, spin.random.Index(rows[col])});
    }
    // Asks for the number of coins in the step, and for their cells in its first window, as a single `see` can't ask for both.
    const std::string& coin = spin.machine.plan.cash.symbol;
    spin.step.see.Set(coin, cells.Count());
    spin.step.windows.Add().see.Set(coin, Rules::CellText::Write(cells));
}

int Land(Spin& spin, CoinTrailSlotDataSTO& record, std::string (*symbolOf)(std::string_view prize)) {
    if (spin.kind == Spin::Kind::Purchase) return 0;
    Window& window = spin.Main();
    const CashRules& rules = spin.machine.plan.cash;
    const List<Cell> cells = window.face.CellsOf(spin.Symbol(rules.symbol));
    int reels = 0;
    while (cells.Any([&](Cell cell) { return cell.col == reels; })) ++reels;
    if (reels < spin.Number("CoinReels")) reels = 0;

    const std::int64_t factor = spin.boughtTimes;
    record.CoinSymbolsInfo.Clear();
    for (const Cell cell : cells) {
        const Prizes::Cash cash = Prizes::DrawCash(spin, rules, spin.step.values.IsEmpty() ? JsonValue() : spin.step.values.TakeAt(0));
        // The multiplier of a bought game counts for plain coins only. Jackpots pay what their meters show.
        const auto coin = Create<TrailCoin>(TrailCoin{.Location = Rules::CellText::Write({cell}, record.LocationForm()),
                                                      .CoinSymbolId = symbolOf(cash.prize),
                                                      .Jackpot = cash.prize,
                                                      .Value = cash.prize.empty() ? Saturate::Multiply(cash.value, factor) : cash.value,
                                                      .ResultIndex = window.IndexAt(cell),
                                                      .IsWon = cell.col < reels});
        window.face[cell] = spin.Symbol(coin->CoinSymbolId);
        if (coin->IsWon) spin.Pay(coin->Value, coin->Jackpot);
        record.CoinSymbolsInfo.Add(coin);
    }
    return reels;
}

}
