#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

namespace {

List<int> NumbersIn(const Spin& spin, const char* setting) {
    return Text::Split(spin.machine.plan.settings[setting], '&').Select([](const std::string& text) { return Parse::Int(text).value(); });
}

// The option decides it, not the parameter, which the client could choose freely.
void SellMultiplier(Spin& spin) {
    spin.round.kept.Set("IsHyperBonus", true);
    spin.round.kept.Set("HyperBonusMultiplier", NumbersIn(spin, "HyperSpinMultipliersStr")[spin.option]);
}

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
    const List<int> spins = NumbersIn(spin, "NumOfFreeSpinsStr");
    const int mode = ModeOf(spin, spins);
    Step& step = spin.step;
    step.rows = List<int>::Filled(spin.mode.rows.Count(), NumbersIn(spin, "NumOfSymbolsInReelStr")[mode]);
    step.extraFree = step.extraFree * spins[mode] / spins.First();
    if (spin.round.isBought) step.multiplier = spin.round.kept["HyperBonusMultiplier"].AsInt();
    if (step.win.IsArray())
        for (JsonValue& timesBet : step.win.Items()) timesBet = timesBet.AsDouble() * double(step.multiplier) * spins.First() / spins[mode];
}

void Prepare(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) SellMultiplier(spin);
    else if (spin.mode.name == "Free") PlayInMode(spin);
}

const MachineHooks hooks("TaikoMax", {.prepare = Prepare});

}

}
