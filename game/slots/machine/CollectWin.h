#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Adds a feature's win to the counter of its currency in the top bar, and returns how many seconds that takes. The coins fly there, except
// in a battle or just before a free game, where the counter only counts up.
float CollectWin(const BaseSlotsMachineView& machine, std::int64_t coins);

}
