#include "backend/slots/Spin.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveSlotDataSTO.h"

namespace Com::Velquor::Server::CaravanTrove {

namespace {

using Corvane::Backend::CaravanTroveSlotDataSTO;

// The coins of the free game's winning wilds, and the crystals of the bonus game that follows it. At the end, the coins are paid once for
// each crystal.
struct Trove {
    std::int64_t wilds = 0;
    int crystals = 0;

    FIELDS(Trove, void, wilds, crystals)
};

// A random number of coins for a wild on this reel.
std::int64_t DrawWildValue(Spin& spin, int reel) {
    std::int64_t sum = 0, drawn = 0;
    for (const auto& [id, row] : spin.Rows<Corvane::CaravanTroveWildValuesVO>())
        if (const int weight = row->Reels[reel]; weight > 0 && spin.random.RangeLong(1, sum += weight) <= weight) drawn = row->Value;
    return Saturate::Multiply(drawn, spin.round.multiplier);
}

// Gives each wild on the strips a number of coins. Those of the wilds in winning lines are added to `trove`, which the bonus game after
// this free game pays.
void CollectWilds(Spin& spin, CaravanTroveSlotDataSTO& record, Trove& trove) {
    const Window& window = spin.Main();
    const SymbolNumber wild = spin.Symbol(spin.Setting("WildCrystalSymbolId"));
    // what the wilds of each reel are worth: `worth` has a number for each position on the strip, `map` only for the wilds
    List<List<std::int64_t>> worth, map;
    for (const List<SymbolNumber>& strip : *window.strips) {
        auto& ofReel = worth.Add(List<std::int64_t>::Filled(strip.Count(), 0));
        List<std::int64_t>& listed = map.Add();
        for (int i = 0; i < strip.Count(); ++i)
            if (strip[i] == wild) listed.Add(ofReel[i] = DrawWildValue(spin, worth.Count() - 1));
    }
    record.WildValuesMap = ToJson(map);

    List<Cell> winning;
    for (const Rules::Win& win : spin.evaluator.Wins(window.face))
        for (const Cell cell : win.cells)
            if (win.line && window.face[cell] == wild && !winning.Contains(cell)) winning.Add(cell);
    for (const Cell cell : winning) trove.wilds += worth[cell.col][window.IndexAt(cell)];
}

void Settle(Spin& spin) {
    if (spin.IsInBaseGame() && spin.step.free == 0) return;
    Trove& trove = spin.Memory<Trove>();
    auto& record = spin.Record<CaravanTroveSlotDataSTO>();
    if (spin.IsInBaseGame()) {
        trove.wilds = Saturate::Multiply(spin.NumbersIn("FreeGameStartingBetMultiplier")[0], spin.round.multiplier);
        record.WonFreeGame = !record.RandomFeature;
    } else if (spin.IsInFreeGame()) {
        CollectWilds(spin, record, trove);
    } else {
        trove.crystals += spin.Main().face.Count(spin.Symbol(spin.Setting("WildCrystalSymbolId")));
        if (spin.IsLast()) {
            record.TotalCrystalsReward = Saturate::Multiply(trove.wilds, trove.crystals);
            spin.Pay(record.TotalCrystalsReward);
        }
    }
    record.TotalWildValue = trove.wilds;
    record.TotalNumberOfGoldCrystals = trove.crystals;
}

const MachineHooks hooks("CaravanTrove", {.settle = Settle});

}

}
