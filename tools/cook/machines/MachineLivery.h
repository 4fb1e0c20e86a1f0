#pragma once
#include "tools/cook/machines/MachineTheme.h"

namespace Com::Velquor::Cook {

// Makes what a machine puts in place of the stand-ins of game/slots/themed: sprites, which it adds to `art`, and text styles.
// Gives the fields of the component Livery.
JsonValue CookLivery(Kitchen& kitchen, const MachineFile& machine, const MachineTheme& theme, JsonValue& art);

}
