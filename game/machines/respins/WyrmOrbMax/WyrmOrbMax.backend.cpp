#include "backend/slots/Prizes.h"
#include "game/machines/kit/modes/FreeGameModes.backend.h"
#include "game/machines/kit/stops/StopPicks.backend.h"

namespace Com::Velquor::Server::WyrmOrbMax {

namespace {

constexpr double WildWinChance = 0.35;

const auto& WyrmModes(const Spin& spin) { return spin.machine.plan.tables["WyrmOrbMaxFreeGameModes"].Members(); }

// The free game's wild is that of its mode.
SymbolNumber WyrmWild(const Spin& spin) {
    if (spin.mode.name != "Free") return spin.Symbol("WOM_Wild");
    return spin.Symbol(WyrmModes(spin)[std::as_const(spin.round.kept)["FreeGameModeIndex"].AsInt()].value["WildSymbol"].AsText());
}

// A wild on the reels multiplies all wins of its spin. The outcome says what is won in the end, and other wins come without a wild.
void CastWyrmWild(Spin& spin, const List<int>& multipliers) {
    Step& step = spin.step;
    const std::string wild = spin.IdOf(WyrmWild(spin));
    if (step.win == false || step.see.Contains(wild)) return;
    const int multiplier = step.win.IsArray() && spin.random.Chance(WildWinChance) ? spin.random.Pick(multipliers) : 1;
    step.see.Set(wild, multiplier > 1 ? JsonValue::Array({1, 4}) : JsonValue(0));
    step.multiplier *= multiplier;
}

void PrepareWyrm(Spin& spin) {
    Prizes::SellMultiplier(spin);
    StopPicks::Take(spin, spin.Number("Stops"));
    if (spin.kind != Spin::Kind::Ordinary) return;
    if (spin.mode.name != "Free") return CastWyrmWild(spin, spin.Number<List<int>>("Multipliers"));
    List<int> spins;
    for (const auto& [id, row] : WyrmModes(spin)) spins.Add(row["NumberOfSpins"].AsInt());
    const JsonValue& mode = WyrmModes(spin)[FreeGameModes::Play(spin, spins)].value;
    CastWyrmWild(spin, {mode["MultiplierVal1"].AsInt(), mode["MultiplierVal2"].AsInt(), mode["MultiplierVal3"].AsInt()});
}

void ShowWyrmWild(const Spin& spin, Face& face) {
    if (spin.mode.name != "Free") return;
    const SymbolNumber placeholder = spin.Symbol("WOM_DD"), wild = WyrmWild(spin);
    for (const Cell cell : face.CellsOf(placeholder)) face[cell] = wild;
}

void SettleWyrm(Spin& spin) {
    Round& round = spin.round;
    if (spin.kind != Spin::Kind::Respin) {
        spin.fields.Set("WildMultiplier", spin.step.multiplier > 1 && spin.record.MatchesWins > 0 ? spin.step.multiplier : 0);
        return;
    }
    StopPicks::Settle(spin, spin.Number("StopFactor"));
    if (round.respinsLeft > 0) return;
    // The client collects what the last reply says, as it stands.
    for (HeldSymbol& orb : round.held) orb.value = Saturate::Multiply(orb.value, std::exchange(orb.multiplier, 1));
    const int missing = spin.Main().face.Cells().Count() - round.held.Count();
    if (missing < 2) spin.WinJackpot(missing == 0 ? "Platinum" : "Gold");
}

const MachineHooks wyrmOrbMaxHooks("WyrmOrbMax", {.prepare = PrepareWyrm, .show = ShowWyrmWild, .settle = SettleWyrm});

}

}
