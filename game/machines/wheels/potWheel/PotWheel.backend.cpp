// For machines with a wheel of two rings, one inside the other. The wheel wins coins or one of three free games, which this file plays. If
// the player has bought the wheel with a multiplier, all that it wins is multiplied.
#include "backend/slots/Prizes.h"
#include "game/machines/wheels/potWheel/PotWheelRecords.h"

namespace Com::Velquor::Server {

namespace {

namespace CellText = Rules::CellText;
using Corvane::Backend::PotWheelSlotDataSTO;

constexpr CellText::Form StuckPots{'~', ','};

const std::string& FeatureOf(const Spin& spin) { return spin.Kept<PotWheelSlotDataSTO>().FeatureType; }

std::int64_t InnerValue(const Spin& spin) {
    return spin.Rows<Corvane::PotWheelWedgesInfoVO>()[spin.Record<PotWheelSlotDataSTO>().InnerWheelWedgeVoId]->Value;
}

void Prepare(Spin& spin) {
    Step& step = spin.step;
    if (spin.kind == Spin::Kind::Purchase) step.pay *= double(spin.boughtTimes);
    const bool isInBaseGame = spin.IsInBaseGame();
    const std::string feature = isInBaseGame ? FromJsonValue<PotWheelSlotDataSTO>(step.keep)->FeatureType : FeatureOf(spin);
    // In the free game of the pots, only the pots pay, so that its total is their sum.
    const bool isForPots = feature == "SwiftPot";
    if (isForPots) {
        step.win = false;
        spin.round.owed = 0;
    }
    if (isInBaseGame) {
        spin.Kept<PotWheelSlotDataSTO>().FeatureWheelWedgeVoId = spin.Record<PotWheelSlotDataSTO>().FeatureWheelWedgeVoId;
        return;
    }
    step.reelSet = spin.machine.plan.title + feature + "Set";
    if (!isForPots) Prizes::TurnWheels(spin, feature + "Multiplier");
    // Only the free game "WildX" can win extra spins.
    if (feature != "WildX" && std::exchange(step.extraFree, 0) > 0) step.scatters.reset();
    if (feature == "SuperWheel" && !step.scatters) step.see.Set(spin.Setting("MaxWheelSymbolId"), JsonValue::Array({0, 5}));
}

void StickPots(Spin& spin, List<Cell> landed) {
    List<Cell> pots = CellText::Read(spin.round.stuck);
    landed.RemoveAll([&](Cell cell) { return pots.Contains(cell); });
    pots.AddRange(landed);
    auto& record = spin.Record<PotWheelSlotDataSTO>();
    record.StickyMap = spin.round.stuck = CellText::Write(pots, StuckPots);
    record.NewStickyMap = CellText::Write(landed, StuckPots);
}

void StartFeature(Spin& spin) {
    if (FeatureOf(spin) == "SuperWheel") spin.Record<PotWheelSlotDataSTO>().CurrentMaxWheelValue = spin.Bet() * spin.boughtTimes;
    if (FeatureOf(spin) != "SwiftPot") return;
    List<Cell> cells = spin.Main().face.Cells();
    spin.random.Shuffle(cells);
    cells.Resize(spin.Number("StartPots"));
    StickPots(spin, cells);
}

void SettlePots(Spin& spin) {
    const Face& face = spin.Main().face;
    StickPots(spin, face.CellsOf(spin.Symbol(spin.Setting("SwiftPotSymbolId"))));
    const int pots = CellText::Read(spin.round.stuck).Count();
    const bool isFull = pots == face.Cells().Count();
    if (isFull) spin.MakeLast();
    if (!spin.IsLast()) return;
    spin.Pay(spin.Bet() * (isFull ? spin.Number("AllPotsPay") : spin.Number("PotPays") * pots) * spin.boughtTimes);
}

void Settle(Spin& spin) {
    if (spin.IsInBaseGame()) return StartFeature(spin);
    if (FeatureOf(spin) == "SwiftPot") return SettlePots(spin);
    const Face& face = spin.Main().face;
    if (FeatureOf(spin) == "WildX") {
        const auto isWild = [&](Cell cell) { return spin.evaluator.Symbol(face[cell]).isWild; };
        const std::int64_t multiplier = InnerValue(spin);
        spin.MultiplyWins([&](const Rules::Win& win) { return win.cells.Any(isWild) ? multiplier : 1; });
    } else {
        const std::int64_t value = spin.Bet() * InnerValue(spin) * spin.boughtTimes;
        spin.Record<PotWheelSlotDataSTO>().CurrentMaxWheelValue = value;
        spin.Pay(value * face.Count(spin.Symbol(spin.Setting("MaxWheelSymbolId"))));
    }
}

const MachineHooks hooks("potWheel", {.prepare = Prepare, .settle = Settle});

}

}
