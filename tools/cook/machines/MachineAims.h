#pragma once
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

// Shows what a machine says to aim for: the pages that its "aims" open the info screen with, and the hint over its resting reels.
void CookAims(Kitchen& kitchen, const MachineFile& machine, JsonValue& sceneChildren);

}
