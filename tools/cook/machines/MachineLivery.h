#pragma once
#include "tools/cook/machines/MachineTheme.h"

namespace Com::Velquor::Cook {

// Makes the machine's own text styles and sprites for the templates in game/slots/themed, which have only placeholders. Adds the sprites to
// `art`. Returns the fields of the component Livery, which replaces the placeholders in the game.
JsonValue CookLivery(Kitchen& kitchen, const MachineFile& machine, const MachineTheme& theme, JsonValue& art);

}
