// The three free games of the wheel with two rings. A bought wheel multiplies all that it brings.
#include "backend/slots/Prizes.h"

namespace Com::Velquor::Server {

namespace {

namespace CellText = Rules::CellText;

constexpr CellText::Form StuckPots{'~', ','};

std::string FeatureOf(const Spin& spin) {
    const JsonValue& kept = spin.round.kept;
    return kept.Contains("FeatureType") ? kept["FeatureType"].AsText() : "";
}

std::int64_t BoughtFactor(const Spin& spin) { return spin.round.isBought ? spin.round.kept["HyperBonusMultiplier"].AsInt64() : 1; }

std::int64_t InnerValue(const Spin& spin) {
    const MachinePlan& plan = spin.machine.plan;
    return plan.tables[plan.title + "WedgesInfo"][spin.fields["InnerWheelWedgeVoId"].AsText()]["Value"].AsInt64();
}

void PreparePotWheel(Spin& spin) {
    Step& step = spin.step;
    if (spin.kind == Spin::Kind::Purchase) {
        Prizes::SellMultiplier(spin);
        spin.round.kept.Set("IsHyperBonus", true);
        step.pay *= double(BoughtFactor(spin));
    }
    if (spin.mode.name.empty()) {
        if (!step.wheel.empty()) step.keep.Set("FeatureWheelWedgeVoId", spin.fields["FeatureWheelWedgeVoId"]);
        return;
    }
    const std::string feature = FeatureOf(spin);
    step.reelSet = spin.machine.plan.title + feature + "Set";
    if (feature == "SwiftPot") step.win = false;
    else Prizes::TurnWheels(spin, feature + "Multiplier");
    // Only the wilds' game can be made longer.
    if (feature != "WildX" && std::exchange(step.extraFree, 0) > 0) step.scatters.reset();
    if (feature == "SuperWheel" && !step.scatters) step.see.Set(spin.machine.plan.settings["MaxWheelSymbolId"], JsonValue::Array({0, 5}));
}

void StickPots(Spin& spin, List<Cell> landed) {
    List<Cell> pots = CellText::Read(spin.round.stuck);
    landed.RemoveAll([&](Cell cell) { return pots.Contains(cell); });
    pots.AddRange(landed);
    spin.fields.Set("StickyMap", spin.round.stuck = CellText::Write(pots, StuckPots));
    spin.fields.Set("NewStickyMap", CellText::Write(landed, StuckPots));
}

void StartFeature(Spin& spin) {
    if (FeatureOf(spin) == "SuperWheel") spin.fields.Set("CurrentMaxWheelValue", spin.Bet() * BoughtFactor(spin));
    if (FeatureOf(spin) != "SwiftPot") return;
    List<Cell> cells = spin.Main().face.Cells();
    spin.random.Shuffle(cells);
    cells.Resize(spin.Number("StartPots"));
    StickPots(spin, cells);
}

void SettlePots(Spin& spin) {
    const Face& face = spin.Main().face;
    StickPots(spin, face.CellsOf(spin.Symbol(spin.machine.plan.settings["SwiftPotSymbolId"])));
    const int pots = CellText::Read(spin.round.stuck).Count();
    const bool isFull = pots == face.Cells().Count();
    if (isFull) spin.round.spinsLeft = 1;
    if (spin.round.spinsLeft > 1) return;
    spin.Pay(spin.Bet() * (isFull ? spin.Number("AllPotsPay") : spin.Number("PotPays") * pots) * BoughtFactor(spin));
}

void SettlePotWheel(Spin& spin) {
    if (spin.mode.name.empty()) return StartFeature(spin);
    if (FeatureOf(spin) == "SwiftPot") return SettlePots(spin);
    const Face& face = spin.Main().face;
    if (FeatureOf(spin) == "WildX") {
        const auto isWild = [&](Cell cell) { return spin.evaluator.Symbol(face[cell]).isWild; };
        spin.MultiplyWins([&](const Rules::Win& win) { return win.cells.Any(isWild) ? InnerValue(spin) : 1; });
    } else {
        const std::int64_t value = spin.Bet() * InnerValue(spin) * BoughtFactor(spin);
        spin.fields.Set("CurrentMaxWheelValue", value);
        spin.Pay(value * face.Count(spin.Symbol(spin.machine.plan.settings["MaxWheelSymbolId"])));
    }
    Prizes::MultiplyBoughtWins(spin);
}

const MachineHooks potWheel("potWheel", {.prepare = PreparePotWheel, .settle = SettlePotWheel});

}

}
