#include "backend/slots/Prizes.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

namespace {

// The first free spin settles the mode for the whole game: a client that has resumed it no longer sends one.
int ModeOf(Spin& spin, const List<int>& spins) {
    if (spin.round.spinsPlayed == 0) {
        const int mode = spin.parameter.empty() ? 0 : Parse::Int(spin.parameter).value_or(-1);
        if (!spins.HasIndex(mode)) Throw(Format("{0} has no mode \"{1}\"", spin.machine.plan.title, spin.parameter));
        spin.round.kept.Set("FreeGameModeIndex", mode);
        spin.round.spinsLeft = spins[mode];
    }
    return spin.round.kept["FreeGameModeIndex"].AsInt();
}

// The outcomes are written for the first mode. One with fewer spins wins that much more with each, so no choice is a bad one.
void PlayInMode(Spin& spin) {
    const List<int> spins = spin.NumbersIn("NumOfFreeSpinsStr");
    const int mode = ModeOf(spin, spins);
    Step& step = spin.step;
    step.rows = List<int>::Filled(spin.mode.rows.Count(), spin.NumbersIn("NumOfSymbolsInReelStr")[mode]);
    step.extraFree = step.extraFree * spins[mode] / spins.First();
    if (spin.round.isBought) step.multiplier = spin.round.kept["HyperBonusMultiplier"].AsInt();
    if (step.win.IsArray())
        for (JsonValue& timesBet : step.win.Items()) timesBet = timesBet.AsDouble() * double(step.multiplier) * spins.First() / spins[mode];
}

void Prepare(Spin& spin) {
    Prizes::SellMultiplier(spin);
    if (spin.kind == Spin::Kind::Purchase) spin.round.kept.Set("IsHyperBonus", true);
    else if (spin.mode.name == "Free") PlayInMode(spin);
}

const MachineHooks hooks("TaikoMax", {.prepare = Prepare});

}

}
