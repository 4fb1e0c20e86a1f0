#pragma once
#include "tools/cook/machines/MachineTheme.h"

namespace Com::Velquor::Cook {

// Makes the machine's own text styles and sprites, for templates in game/slots/themed that have only placeholders. Adds the sprites to
// `art`, and returns the fields of the component Livery, which puts them in.
JsonValue CookLivery(Kitchen& kitchen, const MachineFile& machine, const MachineTheme& theme, JsonValue& art);

}
