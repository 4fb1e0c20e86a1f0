#include "backend/slots/Spin.h"
#include "game/machines/classic/PepperFiesta/PepperFiestaSlotDataSTO.h"

namespace Com::Velquor::Server::PepperFiesta {
namespace {

// How many chilis the free game has collected.
int& Chilis(Spin& spin) { return spin.Memory<int>(); }

// How many windows are open when the free game has collected `chilis`.
int OpenWindows(const Spin& spin, int chilis) {
    const int opened = spin.Number<List<int>>("Chilis").Count([=](int needed) { return chilis >= needed; });
    return spin.NumbersIn("InitialFGWindowsCount").First() + opened;
}

void Prepare(Spin& spin) {
    if (!spin.IsInFreeGame()) return;
    spin.extraWindows = OpenWindows(spin, Chilis(spin)) - 1;
}

void Collect(Spin& spin) {
    if (!spin.IsInFreeGame()) return;
    const int bagsForSpin = spin.NumbersIn("ExtraSpinsTriggerPerWindow").First();
    for (const Window& window : spin.windows) {
        Chilis(spin) += window.face.Count(spin.Symbol("PF_Chili"));
        spin.step.extraFree += window.face.Count(spin.Symbol("PF_Bag")) >= bagsForSpin;
    }
}

void Describe(Spin& spin) {
    auto& record = spin.Record<Corvane::Backend::PepperFiestaSlotDataSTO>();
    record.CurrentChiliCount = Chilis(spin);
    record.CurrentWindowCount = OpenWindows(spin, record.CurrentChiliCount);
}

const MachineHooks hooks("PepperFiesta", {.prepare = Prepare, .settle = Collect, .describe = Describe});

}
}
