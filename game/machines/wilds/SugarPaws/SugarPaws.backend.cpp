#include "backend/slots/Spin.h"
#include "game/machines/wilds/SugarPaws/SugarPawsSlotDataSTO.h"

namespace Com::Velquor::Server::SugarPaws {

namespace {

constexpr int Aims = 8;

// Picks random cells that the cats turn wild, and tries others if these wilds don't add to the win. If the scatters win free spins, one
// wild covers a scatter, and blinks later to reveal it.
List<Cell> AimWilds(Spin& spin, SymbolNumber wild, int count) {
    const Face& face = spin.Main().face;
    const auto isScatter = [&](Cell cell) { return spin.evaluator.Symbol(face[cell]).isScatter; };
    List<Cell> cells;
    for (int aim = 0; aim < Aims; ++aim) {
        cells = face.Cells().Where([&](Cell cell) { return face[cell] != wild && !isScatter(cell); });
        spin.random.Shuffle(cells);
        if (spin.step.StartsFeature()) cells.Insert(0, spin.random.Pick(face.Cells().Where(isScatter)));
        cells.Resize(std::min(count, cells.Count()));
        Face hit = face;
        for (const Cell cell : cells) hit[cell] = wild;
        if (spin.evaluator.Total(hit) > spin.evaluator.Total(face)) break;
    }
    return cells;
}

// Lets the cats throw as many wilds onto the reels as the step's `own` says, and pays the lines anew. Scatters still pay, even if a wild
// now covers one.
void ThrowWilds(Spin& spin) {
    if (spin.step.own.IsNull()) return;
    spin.Resolve(spin.step.own);
    const SymbolNumber wild = spin.Symbol(spin.Setting("WildSymbolId"));
    const List<Cell> cells = AimWilds(spin, wild, spin.step.own.AsInt());
    Window& window = spin.Main();
    for (const Cell cell : cells) window.face[cell] = wild;

    const Pays scatters = window.pays.Where([](const auto& pay) { return pay->LineVOId.empty(); });
    window.pays = spin.Award(window.face).Where([](const auto& pay) { return !pay->LineVOId.empty(); });
    window.pays.AddRange(scatters);
    spin.record.MatchesWins = 0;
    for (const auto& pay : window.pays) spin.record.MatchesWins = Saturate::Add(spin.record.MatchesWins, pay->FinalPay);

    auto& record = spin.Record<Corvane::Backend::SugarPawsSlotDataSTO>();
    record.WildMap = Rules::CellText::Write(cells, {'@', ','});
    record.NumberOfWilds = cells.Count();
}

const MachineHooks hooks("SugarPaws", {.settle = ThrowWilds});

}

}
