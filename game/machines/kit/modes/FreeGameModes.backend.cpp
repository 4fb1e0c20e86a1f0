#include "game/machines/kit/modes/FreeGameModes.backend.h"

#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"

namespace Com::Velquor::Server::FreeGameModes {

namespace {

constexpr const char* ModeIndex = "FreeGameModeIndex";

// A client that has resumed the game no longer sends one.
int ModeOf(Spin& spin, const List<int>& spins) {
    if (spin.round.spinsPlayed == 0) {
        const int mode = spin.parameter.empty() ? 0 : Parse::Int(spin.parameter).value_or(-1);
        if (!spins.HasIndex(mode)) Throw(Format("{0} has no mode \"{1}\"", spin.machine.plan.title, spin.parameter));
        spin.round.kept.Set(ModeIndex, mode);
        spin.round.spinsLeft = spins[mode];
    }
    return spin.round.kept[ModeIndex].AsInt();
}

}

int Play(Spin& spin, const List<int>& spins) {
    const int mode = ModeOf(spin, spins);
    Step& step = spin.step;
    step.extraFree = step.extraFree * spins[mode] / spins.First();
    if (spin.round.isBought) step.multiplier = spin.round.kept["HyperBonusMultiplier"].AsInt();
    if (step.win.IsArray())
        for (JsonValue& timesBet : step.win.Items()) timesBet = timesBet.AsDouble() * double(step.multiplier) * spins.First() / spins[mode];
    return mode;
}

}
