#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::CaravanTrove {

namespace {

// From the spin that wins the free game to its last bonus spin.
struct Trove {
    std::int64_t wilds = 0;
    int crystals = 0;

    FIELDS(Trove, void, wilds, crystals)
};

// By the weights that the client shows its passing wilds with.
std::int64_t DrawWildValue(Spin& spin, int reel) {
    const JsonValue& rows = spin.machine.plan.tables["CaravanTroveWildValues"];
    std::int64_t sum = 0, drawn = 0;
    for (const auto& [id, row] : rows.Members())
        if (const std::int64_t weight = row["Reels"][reel].AsInt64(); weight > 0 && spin.random.RangeLong(1, sum += weight) <= weight)
            drawn = row["Value"].AsInt64();
    return Saturate::Multiply(drawn, spin.round.multiplier);
}

// Gives each wild of the strips its coins, and takes in those of the wilds that win.
void CollectTroveWilds(Spin& spin, Trove& trove) {
    const Window& window = spin.Main();
    const SymbolNumber wild = spin.Symbol(spin.machine.plan.settings["WildCrystalSymbolId"]);
    List<List<std::int64_t>> worth; // by reel and strip position
    JsonValue map = JsonValue::Array();
    for (const List<SymbolNumber>& strip : *window.strips) {
        auto& ofReel = worth.Add(List<std::int64_t>::Filled(strip.Count(), 0));
        JsonValue& listed = map.Add(JsonValue::Array());
        for (int i = 0; i < strip.Count(); ++i)
            if (strip[i] == wild) listed.Add(ofReel[i] = DrawWildValue(spin, worth.Count() - 1));
    }
    spin.fields.Set("WildValuesMap", map.ToText());

    List<Cell> winning;
    for (const Rules::Win& win : spin.evaluator.Wins(window.face))
        for (const Cell cell : win.cells)
            if (win.line && window.face[cell] == wild && !winning.Contains(cell)) winning.Add(cell);
    for (const Cell cell : winning) trove.wilds += worth[cell.col][window.IndexAt(cell)];
}

void SettleTrove(Spin& spin) {
    if (spin.mode.name.empty() && spin.step.free == 0) return;
    Trove trove;
    if (!spin.round.memory.IsNull()) ReadContent(spin.round.memory, trove);
    if (spin.mode.name.empty()) {
        trove.wilds = Saturate::Multiply(spin.NumbersIn("FreeGameStartingBetMultiplier")[0], spin.round.multiplier);
        spin.Suggest("WonFreeGame", !spin.fields.Contains("RandomFeature"));
    } else if (spin.mode.name == "Free") {
        CollectTroveWilds(spin, trove);
    } else {
        trove.crystals += spin.Main().face.Count(spin.Symbol(spin.machine.plan.settings["WildCrystalSymbolId"]));
        if (spin.round.spinsLeft == 1 && spin.step.extraBonus == 0) {
            const std::int64_t reward = Saturate::Multiply(trove.wilds, trove.crystals);
            spin.Pay(reward);
            spin.fields.Set("TotalCrystalsReward", reward);
        }
    }
    spin.fields.Set("TotalWildValue", trove.wilds);
    spin.fields.Set("TotalNumberOfGoldCrystals", trove.crystals);
    spin.round.memory = JsonValueOf(trove);
}

const MachineHooks caravanTroveHooks("CaravanTrove", {.settle = SettleTrove});

}

}
