#include "backend/slots/Spin.h"
#include "game/machines/wilds/SkyTalon/SkyTalonSlotDataSTO.h"

namespace Com::Velquor::Server::SkyTalon {

namespace {

using Corvane::SkyTalonFGWildReelWeightVO;
using Corvane::Backend::SkyTalonSlotDataSTO;
using Corvane::Backend::SkyTalonTransferSymbolInfo;

constexpr const char *Bolt = "SKT_Bolt", *Eagle = "SKT_Eagle", *Wild = "SKT_Wild", *DoubleWild = "SKT_Wild2";
constexpr double DoubleChance = 0.2;

// A bolt on a reel wins a respin in which that reel has only wilds. Picks at random which wilds these are, as some multiply wins, and
// returns the reel's strip as the client will show it.
List<SymbolNumber> RevealWildStrip(Spin& spin, SkyTalonSlotDataSTO& record) {
    const auto& sets = spin.machine.plan.reelSets;
    if (spin.IsInBaseGame()) {
        record.BGWildSymbolId = spin.random.Chance(DoubleChance) ? DoubleWild : Wild;
        return List<SymbolNumber>::Filled(sets["SkyTalonWildSet"][0].Count(), spin.Symbol(record.BGWildSymbolId));
    }
    const auto& drawn = *spin.Draw<SkyTalonFGWildReelWeightVO>(&SkyTalonFGWildReelWeightVO::Weight);
    const List<std::string>& wilds = record.FGWildSymbols = {drawn.Reel1, drawn.Reel2, drawn.Reel3};
    const List<std::string> reveals{"SKT_Reveal1", "SKT_Reveal2", "SKT_Reveal3"};
    return sets["SkyTalonFGWildSet"][0].Select([&](SymbolNumber reveal) { return spin.Symbol(wilds[reveals.IndexOf(spin.IdOf(reveal))]); });
}

// Writes into the record which reel is wild in the respin, and which symbols stay for it.
void Announce(SkyTalonSlotDataSTO& record, const SkyTalonSlotDataSTO& announced) {
    record.RespinReelIndex = announced.RespinReelIndex;
    record.StuckSymbolsInfo = announced.StuckSymbolsInfo;
}

void Prepare(Spin& spin) {
    if (!spin.round.again) return;
    auto& record = spin.Record<SkyTalonSlotDataSTO>();
    Announce(record, spin.Memory<SkyTalonSlotDataSTO>());
    record.IsRespin = true;
    Machine::Strips strips = spin.machine.plan.reelSets[spin.step.reelSet];
    strips[record.RespinReelIndex] = RevealWildStrip(spin, record);
    spin.ownStrips = std::make_shared<const Machine::Strips>(std::move(strips));
}

// If the spin has won a respin, tells the client about it: the reel where the bolt has landed turns wild, and the eagles and wilds on the
// other reels stay.
void Settle(Spin& spin) {
    const Face& face = spin.Main().face;
    const List<Cell> bolts = face.CellsOf(spin.Symbol(Bolt));
    if (!spin.step.again || bolts.IsEmpty()) return;
    auto& announced = spin.Memory<SkyTalonSlotDataSTO>();
    announced.RespinReelIndex = bolts[0].col;
    announced.StuckSymbolsInfo.Clear();
    for (const Cell cell : face.Cells())
        if (const std::string& id = spin.IdOf(face[cell]); cell.col != bolts[0].col && (id == Eagle || id == Wild))
            announced.StuckSymbolsInfo.Add(Create<SkyTalonTransferSymbolInfo>(SkyTalonTransferSymbolInfo{id, cell.col, cell.row}));
    Announce(spin.Record<SkyTalonSlotDataSTO>(), announced);
}

const MachineHooks hooks("SkyTalon", {.prepare = Prepare, .settle = Settle});

}

}
