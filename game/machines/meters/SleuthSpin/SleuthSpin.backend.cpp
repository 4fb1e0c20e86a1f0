#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"
#include "engine/core/values/NonZero.h"
#include "game/machines/meters/SleuthSpin/SleuthSpinSlotDataSTO.h"

namespace Com::Velquor::Server::SleuthSpin {

namespace {

using Corvane::SleuthCORValuesWeightVO;
using Corvane::Backend::SleuthSpinSlotDataSTO;
using State = Corvane::Backend::SleuthSpinStateEntry;
using Glass = Corvane::Backend::SleuthSpinCorPosition;
using Glasses = List<Glass>;

constexpr double GlassChance = 0.22, FreeGlassChance = 0.6;

// One of the two free games.
struct Kind {
    std::string trigger, multipliers; // the symbol that wins this free game, and the setting with a multiplier for each reel
    int State::*spins;
    int State::*increment;
};
const Kind First{"SQ_T1", "FS1CorMultipliers", &State::FS1Spins, &State::FS1Increment};
const Kind Second{"SQ_T2", "FS2CorMultipliers", &State::FS2Spins, &State::FS2Increment};

const Kind& KindOf(const Spin& spin) { return spin.Record<SleuthSpinSlotDataSTO>().HFS ? First : Second; }
Ptr<State> StartOf(const Spin& spin) { return FromJsonValue<State>(spin.machine.plan.state.start); }

void ShowKind(const Spin& spin, Face& face) {
    const SymbolNumber trigger = spin.Symbol(KindOf(spin).trigger);
    for (const Cell cell : face.CellsOf(spin.Symbol(First.trigger))) face[cell] = trigger;
}

int DrawValue(const Spin& spin, bool isFree) {
    return spin.Draw<SleuthCORValuesWeightVO>([=](const auto& row) { return row.IsBaseGame != isFree ? row.Weight : 0; })->Value;
}

// Moves the magnifying glasses one reel to the left. Those that have won, or were on the first reel, leave. A new one may enter in a random
// row. The step's `own` can name the row, or be false so that none enters.
void WalkGlasses(Spin& spin, Glasses& glasses, bool isFree) {
    glasses.RemoveAll([](const Glass& glass) { return glass.IsWin || glass.Col == 0; });
    for (Glass& glass : glasses) --glass.Col;
    const JsonValue& wished = spin.step.own;
    if (wished.IsNull() ? spin.random.Chance(isFree ? FreeGlassChance : GlassChance) : wished.IsNumber())
        glasses.Add({.Id = Format("{0}", spin.random.Range(1, 1'000'000'000)),
                     .Value = DrawValue(spin, isFree),
                     .Col = Glass::WaitingCol,
                     .Row = wished.IsNull() ? spin.random.Index(spin.mode.rows[0]) : wished.AsInt()});
}

// Pays for each magnifying glass that lies over a clue symbol.
void PayGlasses(Spin& spin, Glasses& glasses, bool isFree) {
    const Face& face = spin.Main().face;
    const SymbolNumber clue = spin.Symbol("SQ_Clue");
    const List<int> byCol = isFree ? spin.NumbersIn(KindOf(spin).multipliers) : List<int>();
    std::int64_t found = 0;
    for (Glass& glass : glasses) {
        if (glass.Col == Glass::WaitingCol || face[{glass.Col, glass.Row}] != clue) continue;
        glass.IsWin = true;
        found += glass.Value * byCol.At(glass.Col, 1);
    }
    if (found == 0) return;
    const List<int> multipliers = spin.NumbersIn("MultipliersStr");
    const int extra = std::min(face.Count(clue) - spin.Number("FirstClues"), multipliers.Count() - 1);
    const std::int64_t multiplier = isFree || extra < 0 ? 1 : multipliers[extra];
    spin.Record<SleuthSpinSlotDataSTO>().CorMultiplier = multiplier;
    spin.Pay(Saturate::Multiply(found * multiplier, spin.round.multiplier));
}

// Each of the two free games has a trigger symbol of its own. Every few of these symbols on the reels add a spin to the next free game that
// they trigger, up to a limit.
void GatherSpins(Spin& spin, State& state) {
    const Kind& kind = KindOf(spin);
    int &spins = state.*kind.spins, &increment = state.*kind.increment;
    const int most = (*StartOf(spin)).*kind.spins + spin.Number("MostMoreSpins"), steps = NonZero(spin.Number("Steps"));
    const int gathered = increment + spin.Main().face.Count(spin.Symbol(kind.trigger));
    spins = std::min(spins + gathered / steps, most);
    increment = spins == most ? 0 : gathered % steps;
}

void Settle(Spin& spin) {
    auto& record = spin.Record<SleuthSpinSlotDataSTO>();
    if (spin.kind == Spin::Kind::Purchase) {
        auto& kept = spin.Kept<SleuthSpinSlotDataSTO>();
        record.IsHyperBonus = record.HFS = kept.IsHyperBonus = kept.HFS = true;
        return;
    }
    State& state = spin.State<State>();
    const Kind& kind = KindOf(spin);
    const bool isFree = spin.IsInFreeGame();
    Glasses& glasses = isFree ? spin.Memory<Glasses>() : state.CORPosition;
    WalkGlasses(spin, glasses, isFree);
    PayGlasses(spin, glasses, isFree);
    if (isFree) {
        record.FreeGameCor = glasses;
        // The meter that collects free spins starts anew with the first of them. Until then, the client still shows how many the player has
        // won.
        if (spin.round.spinsPlayed == 0 && !spin.round.isBought)
            for (int State::*part : {kind.spins, kind.increment}) state.*part = (*StartOf(spin)).*part;
        return;
    }
    if (spin.step.free == 0) return GatherSpins(spin, state);
    spin.step.free = state.*kind.spins;
    spin.Insist(spin.Kept<SleuthSpinSlotDataSTO>().HFS, record.HFS);
}

const MachineHooks hooks("SleuthSpin", {.show = ShowKind, .settle = Settle});

}

}
