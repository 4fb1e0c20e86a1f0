#include "game/machines/keeps/WalkingKeeps.backend.h"

namespace Com::Velquor::Server::PlayOrKeep {

void CountExtraSpins(Spin& spin, std::string_view symbol) {
    if (spin.mode.name.empty()) return;
    JsonValue& landed = spin.round.memory;
    spin.step.extraFree = spin.Main().face.Count(spin.Symbol(symbol));
    spin.fields.Set("FreeGameExtraSpinSymbolCount", landed = (landed.IsNull() ? 0 : landed.AsInt()) + spin.step.extraFree);
}

}
