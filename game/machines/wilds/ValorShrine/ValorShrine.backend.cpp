#include "backend/slots/Prizes.h"
#include "game/machines/wilds/ValorShrine/ValorShrineSlotDataSTO.h"

namespace Com::Velquor::Server::ValorShrine {

namespace {

using Corvane::Backend::ValorShrineSlotDataSTO;

int ReelsInPlay(const Spin& spin) { return ValorShrineSlotDataSTO::ReelsInPlay(spin.mode.rows.Count(), spin.round.sideBet); }

// Changes the spin as the player's side bet asks for. At the lowest level the last reel is covered: fewer lines pay, and the strip behind
// the cover has no symbols that could win free spins.
void ApplyHyperBet(Spin& spin) {
    if (spin.round.sideBet == ValorShrineSlotDataSTO::CoveredLevel) {
        const ModePlan& covered = *spin.machine.FindMode("Covered");
        spin.ownEvaluator = &spin.machine.Evaluator(covered);
        spin.step.reelSet = covered.reelSet;
    }
    if (spin.round.sideBet == ValorShrineSlotDataSTO::MultiplierLevel)
        spin.step.multiplier = spin.random.Pick(spin.Number<List<int>>("Multipliers"));
    spin.Record<ValorShrineSlotDataSTO>().HyperBetMultiplier = spin.step.multiplier;
}

// Places the expanding symbol on as many reels as the step's `own` says. Without `own`, on too few reels to pay.
void PlaceExpandingSymbol(Spin& spin) {
    const std::string& id = spin.Kept<ValorShrineSlotDataSTO>().ExpandingSymbolId;
    Step& step = spin.step;
    if (step.own.IsNull()) return void(step.see.Set(id, JsonValue::Array({0, spin.Number("ExpandingReels") - 1})));
    List<Cell> cells;
    for (int col = 0; col < ReelsInPlay(spin); ++col) cells.Add({col, spin.random.Index(spin.mode.rows[col])});
    spin.random.Shuffle(cells);
    cells.Resize(std::min(step.own.AsInt(), cells.Count()));
    // Asks for reels that show the symbol in exactly these cells.
    step.see.Set(id, cells.Count());
    step.windows.Add().see.Set(id, Rules::CellText::Write(cells));
}

void Prepare(Spin& spin) {
    Prizes::SellSideBet(spin);
    ApplyHyperBet(spin);
    // Three shrines win free spins, and a wild counts as a shrine. So if the step doesn't say how many land, the reels show at most two of
    // both together.
    if (!spin.step.scatters) {
        const int shrines = spin.random.Index(3);
        spin.step.see.Set("VS_BN", JsonValue::Array({0, shrines}));
        spin.step.see.Set("VS_WR", JsonValue::Array({0, 2 - shrines}));
    }
    if (spin.IsInFreeGame()) return PlaceExpandingSymbol(spin);
    if (spin.step.free == 0 || !FromJsonValue<ValorShrineSlotDataSTO>(spin.step.keep)->ExpandingSymbolId.empty()) return;
    const auto ordinary = spin.evaluator.Rules().symbols.Where([](const Rules::SymbolRule& symbol) { return !symbol.isScatter; });
    spin.Kept<ValorShrineSlotDataSTO>().ExpandingSymbolId = spin.random.Pick(ordinary).id;
}

// Pays for the free game's expanding symbol. If enough reels show it, it wins on every line, even if other reels lie between them.
void PayExpandingSymbol(Spin& spin) {
    if (!spin.IsInFreeGame()) return;
    const std::string& id = spin.Record<ValorShrineSlotDataSTO>().ExpandingSymbolId;
    const List<Cell> cells = spin.Main().face.CellsOf(spin.Symbol(id));
    int reels = 0;
    for (int col = 0; col < ReelsInPlay(spin); ++col) reels += cells.Any([&](Cell cell) { return cell.col == col; });
    const Rules::PayRules& rules = spin.Payer().Rules();
    for (const Rules::PayRule& pay : rules.pays)
        if (pay.match == id && pay.count == reels)
            spin.Pay(Saturate::Multiply(pay.amount * rules.lines.Count() * spin.step.multiplier, spin.round.multiplier));
}

const MachineHooks hooks("ValorShrine", {.prepare = Prepare, .settle = PayExpandingSymbol});

}

}
