#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::PepperFiesta {
namespace {

bool IsFree(const Spin& spin) { return spin.mode.name == "Free"; }
int NumberIn(const JsonValue& object, const char* key, int otherwise) { return object.Contains(key) ? object[key].AsInt() : otherwise; }
int Chilis(const Spin& spin) { return NumberIn(spin.round.memory, "chilis", 0); }

int OpenWindows(const Spin& spin) {
    const int opened = spin.Number<List<int>>("Chilis").Count([&](int needed) { return Chilis(spin) >= needed; });
    return spin.NumbersIn("InitialFGWindowsCount").First() + opened;
}

void Prepare(Spin& spin) {
    if (!IsFree(spin)) return;
    spin.extraWindows = OpenWindows(spin) - 1;
    spin.step.multiplier *= NumberIn(spin.round.kept, "HyperBonusMultiplier", 1);
}

void Collect(Spin& spin) {
    if (!IsFree(spin)) return;
    int chilis = Chilis(spin);
    const int bagsForSpin = spin.NumbersIn("ExtraSpinsTriggerPerWindow").First();
    for (const Window& window : spin.windows) {
        chilis += window.face.Count(spin.Symbol("PF_Chili"));
        spin.step.extraFree += window.face.Count(spin.Symbol("PF_Bag")) >= bagsForSpin;
    }
    spin.round.memory.Set("chilis", chilis);
}

void Describe(Spin& spin) {
    spin.fields.Set("CurrentChiliCount", Chilis(spin));
    spin.fields.Set("CurrentWindowCount", OpenWindows(spin));
}

const MachineHooks hooks("PepperFiesta", {.prepare = Prepare, .settle = Collect, .describe = Describe});

}
}
