#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// Sets the text of `freeHint`, the sign that tells the player during the free game what he can still hope for, such as more rows.
void TellFreeHint(const BaseSlotsMachineView& machine, std::string_view textId);

}
