#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Brings what a feature has won to the counter of its currency, and answers for how many seconds. The coins fly there, unless they would
// cross a battle or the opening of a free game: then they are only counted.
float CollectWin(const BaseSlotsMachineView& machine, std::int64_t coins);

}
