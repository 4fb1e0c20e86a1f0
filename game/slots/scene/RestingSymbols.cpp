#include "game/slots/SlotMachine.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane {

// Lets the wilds and scatters on resting reels shimmer one after the other. An animator calls ShimmerNext for each.
class RestingSymbols : public Component {
private:
    void ShimmerNext() {
        const auto machine = OwnerSceneObject().GetInParent<BaseSlotsMachineView>();
        if (!machine || !machine->IsAtRest()) return;
        const SymbolViews symbols = ResultSymbols(machine->Reels());
        const SymbolViews special = symbols.Where([](const auto& symbol) { return symbol->PlaysLanding(); });
        // Nothing shimmers while a win is lit, as the win must stay the brightest.
        if (special.IsEmpty() || symbols.Any([](const auto& symbol) { return symbol->IsWinning(); })) return;
        special[turn++ % special.Count()]->Shimmer();
    }

    int turn = 0;

    CALLS(RestingSymbols, ShimmerNext)
    FIELDS(RestingSymbols, Component)
};

COMPONENT(RestingSymbols)

}
