#pragma once
#include "tools/cook/machines/MachineTheme.h"

namespace Com::Velquor::Cook {

// Makes a machine's own versions of the stand-ins in game/slots/themed: text styles, and sprites, which it adds to `art`. Answers the
// fields of the component Livery.
JsonValue CookLivery(Kitchen& kitchen, const MachineFile& machine, const MachineTheme& theme, JsonValue& art);

}
