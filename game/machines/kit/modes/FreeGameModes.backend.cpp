#include "game/machines/kit/modes/FreeGameModes.backend.h"

#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "engine/core/values/NonZero.h"

namespace Com::Velquor::Server::FreeGameModes {

int Play(Spin& spin, int& kept, const List<int>& spins) {
    // Only the first free spin's request names the mode. A client that has resumed the game sends none.
    if (spin.round.spinsPlayed == 0) {
        const int chosen = spin.parameter.empty() ? 0 : Parse::Int(spin.parameter).value_or(-1);
        if (!spins.HasIndex(chosen)) Throw(Format("{0} has no mode \"{1}\"", spin.machine.plan.title, spin.parameter));
        spin.round.spinsLeft = spins[kept = chosen];
    }
    Step& step = spin.step;
    step.extraFree = step.extraFree * spins[kept] / NonZero(spins.First());
    if (step.win.IsArray())
        for (JsonValue& timesBet : step.win.Items()) timesBet = timesBet.AsDouble() * spins.First() / spins[kept];
    return kept;
}

}
