// Coins on the reels can win a turn of a wheel. The wheel either multiplies these coins, or brings cash spins, which are respins that hold
// coins. Three meters count the player's spins: the more he has played, the more cash spins the wheel can bring.
#include "backend/slots/Respins.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSlotDataSTO.h"

namespace Com::Velquor::Server::PalmIsle {

namespace {

using Corvane::PalmIsleWheelInfoVO;
using Corvane::Backend::PalmIsleSlotDataSTO;
using Meters = Corvane::Backend::PalmIsleCashSpinsStateEntry;

// Cash spins are respins in which coins stay where they land. If coins fill the grid, they are paid, and more cash spins are added.
struct CashSpins {
    int Played = 0;
    List<int> Reels; // what the reels showed before the cash spins; they show it again after the last one

    FIELDS(CashSpins, void, Played, Reels)
};

std::int64_t CashInView(const Spin& spin) {
    std::int64_t sum = 0;
    for (const HeldSymbol& orb : spin.round.held) sum = Saturate::Add(sum, orb.value);
    return sum;
}

// Gives the player what the wheel has won: either the sum of the coins on the reels, multiplied, or as many respins as one of the meters
// shows. That meter then starts again.
void TurnWheel(Spin& spin, Meters& meters) {
    auto& record = spin.Record<PalmIsleSlotDataSTO>();
    record.StateForWheel = Create<Meters>(meters);
    const auto& wedge = spin.Rows<PalmIsleWheelInfoVO>()[record.WheelWedgeVoId];
    if (wedge->IsMultiplier) {
        record.CashMultiplier = wedge->Value;
        return spin.Pay(Saturate::Multiply(CashInView(spin), wedge->Value));
    }
    const Meters::Meter& meter = Meters::Meters()[wedge->Value - 1];
    record.CashSpinsLevel = spin.Kept<PalmIsleSlotDataSTO>().CashSpinsLevel = meter.level;
    spin.step.respins = meters.*meter.count;
    meters.Reset(meter);
}

void StartCashSpins(Spin& spin) {
    const Face& face = spin.Main().face;
    spin.Memory<CashSpins>() = {.Reels = face.Cells().Select([&](Cell cell) { return int(face[cell]); })};
    auto &record = spin.Record<PalmIsleSlotDataSTO>(), &kept = spin.Kept<PalmIsleSlotDataSTO>();
    record.TotalNumberOfRespins = kept.TotalNumberOfRespins = spin.step.respins;
    if (!spin.round.isBought) return;
    record.IsHyperBonus = kept.IsHyperBonus = true;
    record.CashSpinsLevel = kept.CashSpinsLevel = kept.HyperBonusMultiplier;
}

// Ends a cash spin, a respin that holds symbols with coins. A full grid pays these coins, times the multiplier of this feature, and brings
// further cash spins. After the last one, the reels show the same symbols as before the feature.
void SettleCashSpin(Spin& spin) {
    auto& [played, reels] = spin.Memory<CashSpins>();
    auto& kept = spin.Kept<PalmIsleSlotDataSTO>();
    if (Respins::FreePlaces(spin).IsEmpty()) {
        spin.Pay(Saturate::Multiply(CashInView(spin), kept.CashSpinsLevel));
        kept.TotalNumberOfRespins += spin.NumbersIn("NumOfExtraRespins").First();
        spin.Record<PalmIsleSlotDataSTO>().TotalNumberOfRespins = kept.TotalNumberOfRespins;
    }
    spin.round.respinsLeft = kept.TotalNumberOfRespins - ++played;
    if (spin.round.respinsLeft > 0) return;
    Face& face = spin.Main().face;
    const List<Cell> cells = face.Cells();
    for (int i = 0; i < cells.Count(); ++i) face[cells[i]] = SymbolNumber(reels[i]);
}

void Prepare(Spin& spin) {
    // If the previous respin has filled the grid, its coins are paid, and this one starts with an empty grid.
    if (spin.kind == Spin::Kind::Respin && Respins::FreePlaces(spin).IsEmpty()) spin.round.held.Clear();
}

void Settle(Spin& spin) {
    if (spin.kind == Spin::Kind::Respin) return SettleCashSpin(spin);
    if (spin.kind == Spin::Kind::Ordinary && spin.IsInBaseGame()) {
        Meters& meters = spin.State<Meters>();
        meters.CountSpin();
        if (spin.Record<PalmIsleSlotDataSTO>().ShouldStartWheel()) TurnWheel(spin, meters);
    }
    if (spin.step.respins > 0) StartCashSpins(spin);
}

const MachineHooks hooks("PalmIsle", {.prepare = Prepare, .settle = Settle});

}

}
