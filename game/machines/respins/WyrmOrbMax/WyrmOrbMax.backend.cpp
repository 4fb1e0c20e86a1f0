#include "game/machines/kit/modes/FreeGameModes.backend.h"
#include "game/machines/kit/stops/StopPicks.backend.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxFreeGameModesVO.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxSlotDataSTO.h"

namespace Com::Velquor::Server::WyrmOrbMax {

namespace {

using Corvane::WyrmOrbMaxFreeGameModesVO;
using Corvane::Backend::WyrmOrbMaxSlotDataSTO;

constexpr double WildWinChance = 0.35;

const WyrmOrbMaxFreeGameModesVO& ModeAt(const Spin& spin, int index) {
    return *spin.Rows<WyrmOrbMaxFreeGameModesVO>().Entries()[index].value;
}

SymbolNumber Wild(const Spin& spin) {
    if (!spin.IsInFreeGame()) return spin.Symbol("WOM_Wild");
    return spin.Symbol(ModeAt(spin, spin.Kept<WyrmOrbMaxSlotDataSTO>().FreeGameModeIndex).WildSymbol);
}

// Decides at random whether this spin has wilds that multiply its wins. The backend then looks for smaller wins on the reels, so that the
// spin as a whole wins what its step asks for.
void CastWild(Spin& spin, const List<int>& multipliers) {
    Step& step = spin.step;
    const std::string wild = spin.IdOf(Wild(spin));
    if (step.win == false || step.see.Contains(wild)) return;
    const int multiplier = step.win.IsArray() && spin.random.Chance(WildWinChance) ? spin.random.Pick(multipliers) : 1;
    step.see.Set(wild, multiplier > 1 ? JsonValue::Array({1, 4}) : JsonValue(0));
    step.multiplier *= multiplier;
}

void Prepare(Spin& spin) {
    StopPicks::Take(spin, spin.Number("Stops"));
    if (spin.kind != Spin::Kind::Ordinary) return;
    if (!spin.IsInFreeGame()) return CastWild(spin, spin.Number<List<int>>("Multipliers"));
    List<int> spins;
    for (const auto& [id, row] : spin.Rows<WyrmOrbMaxFreeGameModesVO>()) spins.Add(row->NumberOfSpins);
    const auto& mode = ModeAt(spin, FreeGameModes::Play(spin, spin.Kept<WyrmOrbMaxSlotDataSTO>().FreeGameModeIndex, spins));
    CastWild(spin, {mode.MultiplierVal1, mode.MultiplierVal2, mode.MultiplierVal3});
}

void ShowWild(const Spin& spin, Face& face) {
    if (!spin.IsInFreeGame()) return;
    const SymbolNumber placeholder = spin.Symbol("WOM_DD"), wild = Wild(spin);
    for (const Cell cell : face.CellsOf(placeholder)) face[cell] = wild;
}

void Settle(Spin& spin) {
    RoundState& round = spin.round;
    auto& record = spin.Record<WyrmOrbMaxSlotDataSTO>();
    if (spin.kind != Spin::Kind::Respin) {
        const bool counts = spin.step.multiplier > 1 && spin.record.MatchesWins > 0;
        spin.Insist<std::int64_t>(record.WildMultiplier, counts ? spin.step.multiplier : 0);
        return;
    }
    record.RespinStops = StopPicks::Settle(spin, spin.Number("StopFactor"))[0];
    if (round.respinsLeft > 0) return;
    // The client adds up the orbs' values in the last reply. So these must include the multipliers of the cells that the player has picked.
    for (HeldSymbol& orb : round.held) orb.value = Saturate::Multiply(orb.value, std::exchange(orb.multiplier, 1));
    for (const auto& [jackpot, orbs] : spin.Number<Dictionary<std::string, int>>("Orbs"))
        if (orbs == round.held.Count()) spin.WinJackpot(jackpot);
}

const MachineHooks hooks("WyrmOrbMax", {.prepare = Prepare, .show = ShowWild, .settle = Settle});

}

}
