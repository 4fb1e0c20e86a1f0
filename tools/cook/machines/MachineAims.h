#pragma once
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

// Turns a machine's "aims", which tell the player what to play for, into the first pages of its info screen and the hint over its resting
// reels.
void CookAims(Kitchen& kitchen, const MachineFile& machine, JsonValue& sceneChildren);

}
