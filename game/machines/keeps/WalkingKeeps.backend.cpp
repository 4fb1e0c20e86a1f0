#include "game/machines/keeps/WalkingKeeps.backend.h"

namespace Com::Velquor::Server::PlayOrKeep {

void CountExtraSpins(Spin& spin, CollectionSlotDataSTO& record, std::string_view symbol) {
    if (spin.IsInBaseGame()) return;
    spin.step.extraFree = spin.Main().face.Count(spin.Symbol(symbol));
    record.FreeGameExtraSpinSymbolCount = spin.Memory<int>() += spin.step.extraFree;
}

}
