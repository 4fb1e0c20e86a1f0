#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Adds a feature's win to the counter of its currency in the top bar. The coins fly there, and the next auto spin waits for them. In a
// battle or just before a free game, the counter only counts up.
void CollectWin(BaseSlotsMachineView& machine, std::int64_t coins);

}
